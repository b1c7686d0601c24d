#pragma once
#include "frame/cQuorvansKivoFactory.h"
#include "smartfox/crafting/craftingRecords.h"

// A window onto two sheets: how to craft, and below it which cards the recipe may lead to.
class cmpCraftingPanel : public cKivoContainer {
public:
    explicit cmpCraftingPanel(int minEssence);
    std::string_view ClassName() const override { return "cmpCraftingPanel"; }
    void CleanUp() override;
    void ShowInstructions(bool atOnce = false);
    void ShowSearching();                               // until the cards are known
    void ShowOptions(const std::vector<cCraftingOption>&);
    void RemoveOptions();

private:
    void CreateInstructions(int minEssence);
    void CreatePossibleCards();
    void CreateSearching();
    void CreateList(const std::vector<cCraftingOption>&);
    void SlideTo(double y, std::function<void()> then);
    void ForgetCards();

    cQuorvansKivoFactory mUiFactory{*this};
    ui::Ref<cKivoContainer> mSheets, mPossibleCards, mSearching, mOptions;
    ui::Ref<cKivoLabel> mHeader;
    ui::Ref<cKivoSwf> mSearchingSwf;
    std::optional<ui::Tween<cKivoContainer>> mSlide;
    bool mShowingInstructions = true;
};
