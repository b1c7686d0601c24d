// Changes to heroes: health, mana and the charges of their abilities.
#pragma once
#include "cCardBattle.h"

struct cCommandHeroDamage {                              // spares a dead hero
    const cRuleObject* Source;
    int Amount;
    eDamageTypes DamageType;
    eTeam Team;                                          // None: a random one
    void Execute(cCardBattle& battle);
};

struct cCommandHeroHeal {
    int Amount;
    eTeam Team;
    void Execute(cCardBattle& battle) const;
};

struct cCommandHeroModifyMana {
    int Amount;
    eTeam Team;
    bool Set = false;                                    // to exactly this amount
    void Execute(cCardBattle& battle) const;
};

struct cCommandHeroModifyCharges {
    eTeam Team;
    int Amount;
    int AbilityIndex = -1;                               // -1: every charged ability, or a random one that can still move
    bool Random = false;
    int Execute(cCardBattle& battle) const;              // the change that was made
};
