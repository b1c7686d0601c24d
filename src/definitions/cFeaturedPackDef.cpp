/*
 * Reads the store's featured packs, its card offers and the limited sale, whose cards it also
 * sorts.
 */
#include "cFeaturedPackDef.h"
#include "cDefDataMgr.h"
#include "cGlobals.h"
#include "cRecordReader.h"
#include "json.h"
#include <algorithm>

cFeaturedPackDef::cFeaturedPackDef(const cJson& object) {
    cRecordReader(object, "cFeaturedPackDef").Need("PackDefId", PackDefId).Need("Price1", Price1).Need("Price2", Price2);
}

cFeaturedCardOffer::cFeaturedCardOffer(const cJson& object) {
    cRecordReader(object, "cFeaturedCardOffer").May("CardId", CardId).May("Index", Index).May("Price2", Price2);
}

cLimitedSaleDef::cLimitedSaleDef(const cJson& object) {
    cRecordReader(object, "cLimitedCardSaleDef").Need("ExpiryDateUtc", ExpiryDateUtc).Need("Cards", Cards);
    // The rarity comes from the card definitions, so GameData must hold them before a sale is
    // read. Two offers of the same card keep the order in which they came.
    std::ranges::stable_sort(Cards, {}, [](const cFeaturedCardOffer& offer) {
        return std::pair(cGlobals::GameData->GetCardDef(offer.CardId).Rarity, offer.CardId);
    });
}
