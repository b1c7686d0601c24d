// What the store sells of a set: packs, several packs together, and the two price tables they share.
#pragma once
#include "json.h"
#include <string>
#include <vector>

// Coins (1) and gems (2). There is one table for the newest launched set and one for all others.
struct cPackPriceDef {
    explicit cPackPriceDef(const cJson& object);
    int PackPrice1 = 0, PackPrice2 = 0, MultipackPrice1 = 0, MultipackPrice2 = 0, BoxPrice1 = 0, BoxPrice2 = 0;
};

// Prices depend on which set is the newest, so they are worked out at every question; -1 is not for sale.
struct cPackDef {
    explicit cPackDef(const cJson& object);
    int Price1() const;                                 // coins
    int Price2() const;                                 // gems
    int NumCards() const { return int(CardChances.size() + PredefinedCards.size()); }

    int DefId = 0, ExpansionId = 0;
    int PackIndex = 0;                                  // within its set, in older purchase identifiers
    std::string Image;
    std::vector<int> PredefinedCards;                   // in every such pack
    std::vector<std::vector<int>> CardChances;          // a weight by rarity for each random card
    int DisplayRows = 0, DisplayCols = 0;
    std::uint32_t BannerColour = 0;                     // 0xRRGGBB
    bool UseFixedPrice = false;
    cJson ExpansionsToPullFrom, QuorvansAllowed;        // the server draws the cards, and what crafting gets
    int DropStoneChance = 0, DropEssenceChance = 0, DropEssenceMinAmount = 0, DropEssenceMaxAmount = 0;
    cJson DropStoneIds, DropEssenceIds;

private:
    int mPrice1 = 0, mPrice2 = 0;
};

struct cMultipackDef {
    explicit cMultipackDef(const cJson& object);
    int Price1() const;
    int Price2() const;

    int DefId = 0, ExpansionId = 0;
    bool Enabled = false, UseFixedPrice = false, IsBox = false;
    std::string Image;
    std::vector<int> PackDefIds;                        // one entry a pack, in the order of opening

private:
    int mPrice1 = 0, mPrice2 = 0;
};
