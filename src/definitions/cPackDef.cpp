/*
 * Fills pack, multipack and price table records from JSON and answers what a pack costs. The
 * constructors only store fields. The price methods then return either the record's own price or
 * one from a table that the game data picks for the pack at the time of the call. They therefore
 * need cGlobals::GameData to be in place, which the constructors themselves do not use.
 */
#include "cPackDef.h"
#include "cDefDataMgr.h"
#include "cGlobals.h"
#include "cRecordReader.h"
#include "json.h"

cPackPriceDef::cPackPriceDef(const cJson& object) {
    cRecordReader(object, "cPackPriceDef")
        .Need("PackPrice1", PackPrice1)
        .Need("PackPrice2", PackPrice2)
        .Need("MultipackPrice1", MultipackPrice1)
        .Need("MultipackPrice2", MultipackPrice2)
        .Need("BoxPrice1", BoxPrice1)
        .Need("BoxPrice2", BoxPrice2);
}

cPackDef::cPackDef(const cJson& object) {
    // NeedParsed fills only an int, so the colour goes through this local before it becomes
    // unsigned: "0x00FF80" arrives as 65408.
    int colour = 0;
    cRecordReader(object, "cPackDef")
        .NeedParsed("DefId", DefId)
        .Need("Image", Image)
        .Need("Price1", mPrice1)
        .Need("Price2", mPrice2)
        .Need("PredefinedCards", PredefinedCards)
        .Need("CardChances", CardChances)
        .Need("DisplayRows", DisplayRows)
        .Need("DisplayCols", DisplayCols)
        .NeedParsed("BannerColour", colour)
        .Need("ExpansionId", ExpansionId)
        .Need("PackIndex", PackIndex)
        .Need("ExpansionsToPullFrom", ExpansionsToPullFrom)
        .Need("Quorvans", QuorvansAllowed)
        .Need("UseFixedPrice", UseFixedPrice)
        .May("DropStoneChance", DropStoneChance)
        .May("DropStoneIds", DropStoneIds)
        .May("DropEssenceChance", DropEssenceChance)
        .May("DropEssenceIds", DropEssenceIds)
        .May("DropEssenceMinAmount", DropEssenceMinAmount)
        .May("DropEssenceMaxAmount", DropEssenceMaxAmount);
    BannerColour = std::uint32_t(colour);
}

// mPrice1 and mPrice2 are required in the record even when UseFixedPrice is false, but then they
// are not used here.
int cPackDef::Price1() const { return UseFixedPrice ? mPrice1 : cGlobals::GameData->GetPackPriceDef(*this).PackPrice1; }
int cPackDef::Price2() const { return UseFixedPrice ? mPrice2 : cGlobals::GameData->GetPackPriceDef(*this).PackPrice2; }

cMultipackDef::cMultipackDef(const cJson& object) {
    cRecordReader(object, "cMultipackDef")
        .Need("DefId", DefId)
        .Need("Enabled", Enabled)
        .Need("Image", Image)
        .Need("PackDefIds", PackDefIds)
        .Need("ExpansionId", ExpansionId)
        .Need("Price1", mPrice1)
        .Need("Price2", mPrice2)
        .Need("UseFixedPrice", UseFixedPrice)
        .Need("IsBox", IsBox);
}

int cMultipackDef::Price1() const {
    if (UseFixedPrice) return mPrice1;
    const cPackPriceDef& prices = cGlobals::GameData->GetMultiPackPriceDef(*this);
    // The multipack table row serves both kinds, and IsBox chooses the column; a fixed price has
    // already returned above and ignores IsBox.
    return IsBox ? prices.BoxPrice1 : prices.MultipackPrice1;
}
int cMultipackDef::Price2() const {
    if (UseFixedPrice) return mPrice2;
    const cPackPriceDef& prices = cGlobals::GameData->GetMultiPackPriceDef(*this);
    return IsBox ? prices.BoxPrice2 : prices.MultipackPrice2;
}
