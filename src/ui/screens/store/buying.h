// How the store's pages sell.
#pragma once
#include "cStoreMgr.h"
#include "frame/cmpSmallMessagePopup.h"

struct cBundleDef;

// At once, if the player can pay. The sound is that of the till. Offers that may have ended want to hear of it: then a refusal
// by the server is no error.
void buy(const std::string& item, int sound, cStoreMgr::cResultCB done, bool throwErrorOnFail = true);
void showPriceChanged();                                // in place of a purchase
void showOfferOver();                                   // likewise
// Gems are dear, so the player is asked first, by a popup with the price as its only button. Who lacks them is led on to
// where they are sold.
void askAndBuy(cSmallMessagePopupData question, int gems, const std::string& item, int sound, cStoreMgr::cResultCB done, bool throwErrorOnFail = true);
void buyForMoney(const std::string& item, std::function<void(const cJson& data)> bought);

void showThanks(const char* titleKey, const char* messageKey, const std::string& icon = "popup_icon_save_deck", double iconScale = 1);    // or later
void showWaitingPopups();                               // that the purchase has brought
void countOpenedPacks(const std::vector<int>& packs);   // in the player's records; and crafting asks for what lay in them
bool makeLimitedEdition(const std::vector<int>& cards); // those that the player has; whether there was any to change

void askAndBuyBundle(const cBundleDef& bundle, cStoreMgr::cResultCB done);     // its cards, for gems
void thankForBundle(const cBundleDef& bundle);          // for gems or coins, and names the cards
void ownBundle(const cBundleDef& bundle);               // keeps it, with all its cards in their limited edition, if it has one
void keepPurchase(const std::string& item);             // in the player's records, and what it leads to

void goToMarket();
