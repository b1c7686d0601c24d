#pragma once
#include "frame/cmpPopup.h"

// A hero joins the player, and brings cards.
class cmpHeroUnlockPopup : public cmpPopup {
public:
    cmpHeroUnlockPopup(int heroDefId, std::vector<int> cardDefIds);
    std::string_view ClassName() const override { return "cmpHeroUnlockPopup"; }

private:
    void CreatePortrait(const std::string& imageName);
    void CreateCardArea();
    void ShowCards();
    void CloseClickedCB();

    const std::vector<int> mCardDefIds;
    const ui::Ref<cKivoContainer> mPopupContainer, mCardContainer;
};
