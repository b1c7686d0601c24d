#pragma once
#include "cmpSocialCheckBoxPostToWall.h"
#include "frame/cmpPopup.h"

struct cSocialUnlockPopupData {
    std::string TitleText;
    ui::Ref<cKivoComponent> ImageComponent;             // may be none
    std::string HeaderText, MessageText;
    bool CloseButton = true;
    std::function<void()> ClosedCB = nullptr;
    std::string WallpostType = "";                      // none: there is nothing to share
    cmpSocialCheckBoxPostToWall::cReplacements WallpostReplacements{};          // in the text of the post
};

// News that are told in the words of their type: "join_guild", "create_guild" or "join_ladder". The picture stands on a burst.
cSocialUnlockPopupData socialNews(const std::string& wallpostType, const std::string& pictureName, cmpSocialCheckBoxPostToWall::cReplacements);
ui::Ref<cKivoImage> pictureOnBurst(const std::string& name, double scale = 1, std::vector<ui::Filter> filters = {});

// Announces what the player has just earned. Where the portal has walls, he can share it there.
class cmpSocialUnlockPopup : public cmpPopup {
public:
    explicit cmpSocialUnlockPopup(cSocialUnlockPopupData data);
    std::string_view ClassName() const override { return "cmpSocialUnlockPopup"; }
    void ReloadCard();                                  // its art may have come late

private:
    void CreateContent();
    void Close(bool post);

    const cSocialUnlockPopupData mData;
    const ui::Ref<cKivoImage> mBackground;
    cQuorvansKivoFactory mPanelFactory;                 // of what stands on it
    ui::Ref<cmpSocialCheckBoxPostToWall> mPostToWall;   // none where nothing can be shared
};
