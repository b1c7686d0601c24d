#pragma once
#include "frame/cQuorvansKivoFactory.h"

struct cHeroDef;

// Who leads the deck: his name, his abilities on a scroll that rolls down, and his card where the pointer rests on him.
class cmpHeroPanel : public cKivoContainer {
public:
    // Called by the button beside the name, which first opens the choice of heroes, then closes it.
    cmpHeroPanel(std::function<void()> changeHeroCB, std::function<void()> cancelCB);
    std::string_view ClassName() const override { return "cmpHeroPanel"; }
    void ShowHero(int heroId);                          // with his scroll rolled up
    void SetIsChoosing(bool);
    void SetChangeEnabled(bool enabled) { mHeroSelectButton->SetEnabled(enabled); }
    void SetAbilitiesEnabled(bool);

private:
    void CreateAbilityTabButton();
    ui::Ref<cKivoImage> CreateNameButton(const char* textKey, const char* name, std::function<void()> clicked);
    void OpenAbilityScroll();
    void CloseAbilityScroll();
    void AddAbility(const cHeroDef& hero, int ability, double top);

    int mHeroId = 0;
    cQuorvansKivoFactory mUiFactory{*this};
    ui::Ref<cKivoRectangle> mHeroTooltipArea;
    ui::Ref<cKivoContainer> mHeroAbilityTabButton, mHeroAbilityScroll;  // the scroll while it is open
    ui::Ref<cKivoImage> mHeroSelectButton, mHeroSelectCancelButton;
    ui::Ref<cKivoThreeSliceImage> mHeroBanner;
    ui::Ref<cKivoLabel> mHeroName;
};
