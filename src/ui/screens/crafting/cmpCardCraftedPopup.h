#pragma once
#include "frame/cmpPopup.h"

struct cCraftingData;
class cmpSocialCheckBoxPostToWall;

// The card that has come of a recipe, and what its maker has learned.
class cmpCardCraftedPopup : public cmpPopup {
public:
    cmpCardCraftedPopup(int cardDefId, int xpGained, const cCraftingData& crafting);
    std::string_view ClassName() const override { return "cmpCardCraftedPopup"; }

private:
    void CreateCraftingBar(const cCraftingData& crafting);
    void Close(bool postsToWall);
    const ui::Ref<cKivoImage> mPanel;
    ui::Ref<cmpSocialCheckBoxPostToWall> mPostToWall;   // only where friends can be told
};
