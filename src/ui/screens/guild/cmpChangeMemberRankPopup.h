#pragma once
#include "frame/cmpPopup.h"
#include "smartfox/guild/cGuild.h"

// A member's rank: whoever stands above him may change it or remove him, all others can read it.
class cmpChangeMemberRankPopup : public cmpPopup {
public:
    static constexpr int KICK = -1;
    // Once it is saved and closed, it calls back with a rank or `KICK`.
    cmpChangeMemberRankPopup(const cGuildPlayerSlot& member, std::function<void(int choice)> guildStatusChangedCB);
    std::string_view ClassName() const override { return "cmpChangeMemberRankPopup"; }

private:
    void CreateRow(int place, int value, const std::string& title, const std::string& description, bool isOffered);
    void RankBoxClicked(int value, const cKivoComponent& box);
    void Close(bool saves);

    int mSelectedGuildStatus;
    std::function<void(int)> mGuildStatusChangedCB;
    ui::Ref<cKivoImage> mBgImage, mCheckImage;
};
