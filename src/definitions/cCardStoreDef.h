// Prices of single cards: in the promo and guild stores, of the featured one, and by rarity.
#pragma once
#include "json.h"
#include "names.h"
#include <string>

struct cCardStoreDef {
    explicit cCardStoreDef(const cJson& object);
    std::string GetUnlockDescription() const;           // what unlocks the card, empty for no condition
    static int GetModeIndexFromString(std::string_view mode);

    int CardDefId = 0;
    bool Enabled = false;                               // else neither unlocked nor offered
    int Price1 = 0, PriceHonour = 0, Price2 = 0;
    std::string UnlockFunction;                         // "Name(a, b)", empty for none
};

struct cStoreSpecialCardCost {
    explicit cStoreSpecialCardCost(const cJson& object);
    eRarities Rarity = eRarities::COMMON;
    int Price1 = 0, Price2 = 0;
};

struct cCardCostDef {
    explicit cCardCostDef(const cJson& object);
    int PurchasePremium = 0;                            // gems for one card
    int SellCoins = 0;                                  // cards are not bought back: always 0
    int FoilCost = 0;                                   // gems
};
