#pragma once
#include "frame/scenedataBase.h"
#include <memory>

struct scenedataStore : scenedataBase {
    static constexpr int TAB_INDEX_CARDS = 1, TAB_INDEX_PRESALE = 5, CARD_TAB_INDEX_PACKS = 2;
    scenedataStore() : scenedataBase(true, true) {}
    static std::shared_ptr<scenedataStore> Packs() {    // opens where packs are sold
        auto data = std::make_shared<scenedataStore>();
        data->SelectedTabIndex = TAB_INDEX_CARDS;
        data->CardTabIndex = CARD_TAB_INDEX_PACKS;
        return data;
    }
    int SelectedTabIndex = -1;                          // -1: the store chooses
    int CardTabIndex = -1;                              // the page of the cards tab, likewise
};
