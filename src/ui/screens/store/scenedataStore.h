#pragma once
#include "frame/scenedataBase.h"

struct scenedataStore : scenedataBase {
    static constexpr int TAB_INDEX_CARDS = 1, TAB_INDEX_PRESALE = 5, CARD_TAB_INDEX_PACKS = 2;
    scenedataStore() : scenedataBase(true, true) {}
    int SelectedTabIndex = -1;                          // -1: the store chooses
    int CardTabIndex = -1;                              // the page of the cards tab, likewise
};
