/*
 * Tells the collection scene whether to open as the browser, the default, or the market.
 */
#pragma once
#include "frame/scenedataBase.h"

struct scenedataCollection : scenedataBase {
    explicit scenedataCollection(bool isShopMode = false) : scenedataBase(true, true, true, false), IsShopMode(isShopMode) {}
    bool IsShopMode;                                    // the market of single cards
};
