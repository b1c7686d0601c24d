#pragma once
#include "frame/cmpPopup.h"
#include "popups/cmpSocialCheckBoxPostToWall.h"

// A hero joins the player, and brings cards.
class cmpHeroUnlockPopup : public cmpPopup {
public:
    cmpHeroUnlockPopup(int heroDefId, std::vector<int> cardDefIds);
    std::string_view ClassName() const override { return "cmpHeroUnlockPopup"; }

private:
    void CreatePortrait(const std::string& imageName);
    void CreateCardArea(int heroDefId);
    void ShowCards();
    void CloseClickedCB(bool posts);

    const std::vector<int> mCardDefIds;
    const ui::Ref<cKivoContainer> mPopupContainer, mCardContainer;
    ui::Ref<cmpSocialCheckBoxPostToWall> mShareCheckbox;            // none where the portal has no walls
};
