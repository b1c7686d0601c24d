#pragma once
#include "frame/cmpPopup.h"

// How the player's deck has fared while he was away, and the honour for it.
class cmpGuildDefenceRewardPopup : public cmpPopup {
public:
    cmpGuildDefenceRewardPopup(int wins, int battles, int honour);
    std::string_view ClassName() const override { return "cmpGuildDefenceRewardPopup"; }

private:
    void Close();
    ui::Ref<cKivoImage> mBgImage;
};
