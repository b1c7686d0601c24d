// One packet of damage or healing. Hooks change its amount on the way; afterwards it holds what was applied.
#pragma once
#include "names.h"

class cRuleObject;

struct cDamageData {
    const cRuleObject* Source;                           // null where a card names a hero, a slot or a definition
    int Amount;
    eDamageTypes Type;
    int Piercing = 0;                                    // above 0, ARMOR does not help
    int ExtraDamage = 0;                                 // beyond the creature's health
};

// What the screen shows of it; healing has a negative amount.
struct cShownDamage {
    int Amount;
    eDamageTypes Type;
};
