#pragma once
#include "cmpHeroTabs.h"
#include "frame/cmpFadeImage.h"
#include "frame/sceneBase.h"
#include "rdrHeroSelector.h"
#include "scenedataHeroes.h"

class cBoxLabel;

// One hero at a time, with all that the player has achieved with him. Below stand the player's own heroes and the guests.
class sceneHeroes : public sceneBase {
public:
    explicit sceneHeroes(std::shared_ptr<scenedataHeroes> data);
    std::string_view ClassName() const override { return "sceneHeroes"; }
    void CleanUp() override;

private:
    void CreateDetails();
    void CreateHeroSelector();
    void CreateOwnHeroesGrid();
    void CreateRotatingHeroDisplay();
    void CreateRotatingHeroesGrid();
    void Update();
    void HeroClickedCB(const cComponentData& clicked);
    void ShowHelpOnFirstVisit();

    const cHeroDef* mSelectedHero;
    ui::Ref<cmpFadeImage> mBackground;
    ui::Ref<cmpHeroTabs> mTabs;
    ui::Ref<cKivoThreeSliceImage> mNameBanner;
    ui::Ref<cBoxLabel> mName, mFaction, mHealth, mMana, mStars, mOwnedCount;
    ui::Ref<cKivoContainer> mRotatingPanel;
    ui::Ref<cKivoHGrid> mOwnHeroesGrid, mRotatingHeroesGrid;
    ui::Weak<rdrHeroSelector> mSelectedRenderer;
    cListener mHeroesRotated;
};
