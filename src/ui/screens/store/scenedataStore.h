#pragma once
#include "frame/scenedataBase.h"
#include <memory>

struct scenedataStore : scenedataBase {
    static constexpr int TAB_INDEX_FEATURED = 0, TAB_INDEX_CARDS = 1, TAB_INDEX_HEROES = 2, TAB_INDEX_STARTER = 3, TAB_INDEX_GEMS = 4,
        TAB_INDEX_PRESALE = 5;
    static constexpr int CARD_TAB_INDEX_SINGLES = 1, CARD_TAB_INDEX_PACKS = 2, CARD_TAB_INDEX_REWARDS = 3, CARD_TAB_INDEX_GUILD = 4,
        CARD_TAB_INDEX_MARKET = 5;

    explicit scenedataStore(int selectedTabIndex = -1) : scenedataBase(true, true, false, false), SelectedTabIndex(selectedTabIndex) {}
    static std::shared_ptr<scenedataStore> Cards(int page) {
        auto data = std::make_shared<scenedataStore>(TAB_INDEX_CARDS);
        data->CardTabIndex = page;
        return data;
    }
    static std::shared_ptr<scenedataStore> Packs() { return Cards(CARD_TAB_INDEX_PACKS); }
    static std::shared_ptr<scenedataStore> Heroes(int hero = -1) {
        auto data = std::make_shared<scenedataStore>(TAB_INDEX_HEROES);
        data->HeroDefId = hero;
        return data;
    }

    int SelectedTabIndex;                               // -1: the store chooses
    int CardTabIndex = -1;                              // the page of the cards tab, likewise
    int HeroDefId = -1;                                 // whom the heroes tab shows first
    int ReturnToHeroDefId = 0;                          // whom it shows each time that it is chosen; 0: who was there before
};
