// The store's offers of the moment. They come from the server, with the login and whenever one has run out.
#pragma once
#include "json.h"
#include <vector>

struct cFeaturedPackDef {
    explicit cFeaturedPackDef(const cJson& object);
    int PackDefId = 0, Price1 = 0, Price2 = 0;
};

struct cFeaturedCardOffer {
    explicit cFeaturedCardOffer(const cJson& object);
    int CardId = 0;
    int Index = 0;                                      // names the offer in purchase identifiers
    int Price2 = 0;                                     // gems
};

struct cLimitedSaleDef {
    explicit cLimitedSaleDef(const cJson& object);
    double ExpiryDateUtc = 0;
    std::vector<cFeaturedCardOffer> Cards;              // by rarity, then by card
};
