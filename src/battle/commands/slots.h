// Damage to creatures, and what enters, moves through and leaves their slots.
//
// Both peers of a live battle must draw the same random numbers and take the same instance ids, so the order of steps
// in these commands is a rule of the game.
#pragma once
#include "commands/queries.h"

struct cCommandSlotDamageTarget {
    const cRuleObject* Source;
    int Amount;
    eDamageTypes DamageType;
    cTargets Targets;
    int RandomMaxDamage = -1;                            // above the amount: each hit draws its own in between
    bool Piercing = false;
    int TargetsHit = 0;                                  // afterwards; a DESTROY counts only where it may destroy
    void Execute(cCardBattle& battle);
private:
    void Hit(cCreatureSlotInst& slot, int amount);
    int DrawAmount() const;
};

struct cCommandSlotPutCreatureInSlot {                   // replaces what stands there, without a death
    int CreatureDefId;                                   // -1: the card of the creature that stands there
    cSlotPos At;                                         // no side, or a slot of -1: a random one with an empty slot
    int ReassembleValue = -1;                            // above 0: its attack and health
    bool Alive = true, RunEnterEffect = false;
    int ForcedManaCost = -1;
    bool CorpsesAreEmpty = false;                        // for the choice of a slot
    void Execute(cCardBattle& battle);
};

struct cCommandSlotSwapCreature {                        // what the two slots hold changes places
    cSlotPos Origin, Destination;                        // a slot of -1: one with another number; no side: a random one
    bool GiveSummoningSickness = true;                   // to the creature that comes from the origin
    void Execute(cCardBattle& battle);
};

struct cCommandSlotCopyCreature {
    const cCreatureInst& Creature;
    cSlotPos At;                                         // a slot of -1: a random empty one
    bool RunEnterEffect = false, InPlay = true, Notify = false;
    std::vector<std::string> ExtraSubtypes = {};
    void Execute(cCardBattle& battle);
};

struct cCommandSlotAddCreature {                         // into each slot of the area that holds nothing, with entry effects
    int CreatureDefId;
    cTargets Targets;
    void Execute(cCardBattle& battle);
};

struct cCommandCreatureTurnInto {                        // a living creature becomes another card's, as new
    cSlotPos At;
    int CreatureDefId;
    void Execute(cCardBattle& battle);
};

struct cCommandPolymorphCreature {                       // until its stacks have worn off
    cSlotPos At;
    int Stacks;
    const cRuleObject* Source;
    void Execute(cCardBattle& battle);
};

struct cCommandSlotCorpseDestroy {                       // ALL, TEAM, SINGLETARGET or RANDOMALL
    cTargets Targets;
    int Execute(cCardBattle& battle) const;              // the number of corpses removed
};

struct cCommandSlotReturnCreatureToHand {                // the slot is empty afterwards, also when the faction keeps the card out
    cSlotPos At;
    eTeam HandOf;
    cQuorvans ExcludedQuorvans = 0;
    void Execute(cCardBattle& battle) const;
};

struct cCommandSlotRemoveCreature {                      // creatures and corpses, without a death
    cTargets Targets;
    bool Banish = false;
    void Execute(cCardBattle& battle) const;
};

struct cCommandPlayerMoveCreatureToDeck {                // of the side where it stands
    eDeckPosition Position;
    cTargets Targets;
    int TargetsHit = 0;                                  // afterwards
    void Execute(cCardBattle& battle);
};
