// Crafting turns a stone and essences into a card that the server draws.
#pragma once
#include "json.h"
#include "names.h"

struct cStoneDef {
    explicit cStoneDef(const cJson& object);
    int DefId = 0;
};

struct cEssenceDef {
    explicit cEssenceDef(const cJson& object);
    int DefId = 0;
    eQuorvans Quorvan = NONE;
};

struct cCraftingLevelDef {
    explicit cCraftingLevelDef(const cJson& object);
    int Level = 0;
    int XPNeededToLevelUp = 0;                          // within this level
    int MaxEssence = 0;                                 // of all factions together, in one crafting
};
