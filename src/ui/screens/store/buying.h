// How the store's pages sell for coins, gems and honour.
#pragma once
#include "cStoreMgr.h"
#include "frame/cmpSmallMessagePopup.h"

// At once, if the player can pay. The sound is that of the till.
void buy(const std::string& item, int sound, cStoreMgr::cResultCB done);
void showPriceChanged();                                // in place of a purchase
// Gems are dear, so the player is asked first, by a popup with the price as its only button. Who lacks them is led on to
// where they are sold.
void askAndBuy(cSmallMessagePopupData question, int gems, const std::string& item, int sound, cStoreMgr::cResultCB done);
