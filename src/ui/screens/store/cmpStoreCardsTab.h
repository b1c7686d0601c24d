#pragma once
#include "cmpStoreTabs.h"
#include "rdrExpansion.h"

// The store's cards: packs, single ones, and those that must be earned first. The market is a screen of its own.
class cmpStoreCardsTab : public cmpStorePage {
public:
    explicit cmpStoreCardsTab(int firstTab = -1);
    std::string_view ClassName() const override { return "cmpStoreCardsTab"; }
    int CurrentTabIndex() const { return mTabs->Selected(); }
    cmpStorePage* GetGuildCardTab() const;              // null before it has been chosen
    void StartPurchaseSilverPackSequence(const cTutorialPack& pack);

private:
    void Shown() override;
    void SelectTab(int tabIndex);
    static ui::Ref<cmpStorePage> CreatePage(int tabIndex);

    const int mFirstTab;
    ui::Ref<cmpStoreTabs> mTabs;
};
