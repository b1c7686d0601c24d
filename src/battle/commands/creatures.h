// Changes to creatures where they stand.
#pragma once
#include "commands/queries.h"

// Called for each creature that is reached, at the moment of its turn; it may read, draw and change its card's state.
using cBuffMaker = std::function<std::vector<cAbilityBuffInst>(cCreatureInst&)>;

struct cCommandCreatureAddBuff {
    cBuffMaker MakeBuffs;
    cTargets Targets;
    const cRuleObject* Source = nullptr;
    void Execute(cCardBattle& battle) const;
};

struct cCommandCreatureRemoveAbilities {                 // by buffs that cancel them for good
    eAbilities Ability;                                  // NO_ABILITY: random positive ones
    cTargets Targets;
    int Count = 1;                                       // of random ones, for each creature
    const cRuleObject* Source = nullptr;
    std::vector<cAbilityBuffInst> Execute(cCardBattle& battle) const;   // the buffs of the last creature reached
};

struct cCommandCreatureStealAbility {
    cSlotPos From;                                       // a slot of -1: a random creature of that side, or of both, that has any
    cSlotPos To;                                         // must hold a creature
    int Count = 1;                                       // -1: all
    int Execute(cCardBattle& battle) const;              // the number of abilities that moved
};

struct cCommandCreatureLosesHealth {                     // for good; what would kill becomes UNAVOIDABLE damage
    const cRuleObject* Source;
    int Amount;
    cSlotPos At;
    void Execute(cCardBattle& battle) const;
};

struct cCommandCreatureSwitchAttackAndHealth {
    cTargets Targets;
    const cRuleObject* Source = nullptr;
    void Execute(cCardBattle& battle) const;
};

struct cCommandCreatureCheckKilledCreature {             // after a fight that a card has staged: whoever killed the other hears of it
    cCreatureInst &Instigator, &Target;
    bool CheckInstigator = true, CheckTarget = true;
    void Execute(cCardBattle& battle) const;
};

struct cCommandCreatureRemoveStatusEffects {             // whole kinds, chosen at random; runs the state check afterwards
    int Count;                                           // of kinds, for each creature; -1: all
    std::uint64_t Names;                                 // a set of eAbilities
    cTargets Targets;
    int Execute(cCardBattle& battle) const;              // the number of kinds removed
};

struct cCommandCreatureHeal {
    int Amount;                                          // -1: what each one lacks
    cTargets Targets;
    const cRuleObject* Source = nullptr;
    void Execute(cCardBattle& battle) const;
};
