#pragma once
#include "frame/cQuorvansKivoFactory.h"

struct cHeroDef;

// What there is to know of a hero, on a sheet with three tabs.
class cmpHeroTabs : public cKivoComponent {
public:
    enum eTab { TAB_INDEX_ABILITIES, TAB_INDEX_STATS, TAB_INDEX_STARS, TABS };
    cmpHeroTabs();
    std::string_view ClassName() const override { return "cmpHeroTabs"; }
    void ShowHero(const cHeroDef& hero);                // on the tab that is chosen

private:
    void CreateButton(int tab);
    void SelectTab(int tab);
    ui::Ref<cKivoContainer> MakeContent(int tab) const;
    void AddAbilities(cKivoContainer&) const;
    void AddList(cKivoContainer&, double x, ui::Ref<cKivoContainer> rows) const;
    ui::Ref<cKivoContainer> Statistics() const;
    ui::Ref<cKivoContainer> Triumphs() const;

    cQuorvansKivoFactory mUiFactory{*this};
    const ui::Ref<cKivoContainer> mSheet;
    const cHeroDef* mHero = nullptr;
    int mSelectedTabIndex = TAB_INDEX_ABILITIES;
    std::array<ui::Ref<cKivoContainer>, TABS> mTabButtons;
    std::array<ui::Ref<cKivoImage>, TABS> mTabImages;
    ui::Ref<cKivoContainer> mCurrentTab;
};
