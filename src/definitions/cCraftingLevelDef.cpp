#include "cCraftingLevelDef.h"
#include "cRecordReader.h"
#include "json.h"

cStoneDef::cStoneDef(const cJson& object) { cRecordReader(object, "cStoneDef").Need("DefId", DefId); }

cEssenceDef::cEssenceDef(const cJson& object) {
    cRecordReader(object, "cEssenceDef").Need("DefId", DefId).Need("Quorvan", Quorvan);
}

cCraftingLevelDef::cCraftingLevelDef(const cJson& object) {
    cRecordReader(object, "cCraftingLevelDef")
        .Need("Level", Level)
        .Need("XPNeededToLevelUp", XPNeededToLevelUp)
        .Need("MaxEssence", MaxEssence);
}
