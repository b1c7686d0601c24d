#pragma once
#include "frame/cDropDownMenu.h"
#include "cKivoTextInput.h"
#include "rdrOwnedHero.h"

// The heroes who could lead a deck. It takes the place of the cards at the foot of the editor.
class cmpHeroSelector : public cKivoContainer {
public:
    cmpHeroSelector(std::shared_ptr<const cDeckDef> deck, std::function<void(int heroId)> heroChosenCB);
    std::string_view ClassName() const override { return "cmpHeroSelector"; }
    void CleanUp() override;
    void Filter() { mAvailableHeroesGrid->ApplyFilterAndSortFunctions(true); }

private:
    void CreateHeroes(std::shared_ptr<const cDeckDef> deck);
    void CreateQuorvanDropDown();
    void CreateSearchBox();
    bool HeroSelectFilter(const rOwnedHeroData& row) const;

    cQuorvansKivoFactory mUiFactory{*this};
    std::function<void(int heroId)> mHeroChosenCB;
    ui::Ref<cKivoSwapGrid> mAvailableHeroesGrid;
    ui::Ref<cDropDownMenu> mHeroQuorvanDropDown;
    ui::Ref<cKivoTextInput> mHeroTextSearchBox;
    eQuorvans mHeroQuorvanFilter = NO_QUORVAN;          // for all
};
