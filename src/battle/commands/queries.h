// Questions about the current battle that take more than a look: what stands where is read from the battle itself.
#pragma once
#include "cCardBattle.h"

// Where an area lies, whatever the slots hold, and which of them hold a living creature that is meant. A random area
// gives all its candidates; the command draws. ALLOTHER and RANDOMOTHERCREATURE leave out the source, which must then be
// a creature.
std::vector<cCreatureSlotInst*> GetCreatureTargetsArray(cCardBattle& battle, const cTargets& targets, const cRuleObject* source = nullptr);
std::vector<cCreatureSlotInst*> FilterCreatureArray(std::vector<cCreatureSlotInst*> slots, const cTargets& targets);
// Both at once.
std::vector<cCreatureSlotInst*> GetLivingTargets(cCardBattle& battle, const cTargets& targets, const cRuleObject* source = nullptr);
void logNoHit(const cCardBattle& battle, const cRuleObject* source);

struct cCommandCanPlayCard {
    enum eResult {
        RESULT_SUCCESS, RESULT_FAILED_CANT_CAST, RESULT_FAILED_OUT_OF_MANA, RESULT_FAILED_NO_OPEN_SLOTS,
        RESULT_FAILED_NO_CREATURES, RESULT_FAILED_LEGENDARY
    };
    const cCardDef& Card;
    eTeam Team;
    eResult Result = RESULT_SUCCESS;                     // why not; for the screen
    bool Execute(cCardBattle& battle);
};
struct cCommandCanPlayLegendary {                        // there is one of each legendary creature and gear on a side
    const cCardDef& Card;
    eTeam Team;
    bool Execute(cCardBattle& battle) const;
};
struct cCommandCanCreatureAttack {                       // the slot must hold a creature
    const cCreatureSlotInst& Slot;
    bool Execute(cCardBattle& battle) const;
};
struct cCommandGetCreatureModifier {                     // what everything on the board adds to a keyword or stat
    const cCreatureInst& Creature;
    eAbilities Name;
    int Execute(cCardBattle& battle) const;
};

bool isOpenFor(const cCardDef& creature, const cCreatureSlotInst& slot);         // some creatures may be played over a corpse
std::vector<eAbilities> GetPositiveAbilities(const cCreatureInst& creature);    // those that it has
// Those that a random gift may pick: no yes-or-no keyword that it has already. Some cards leave out the last one of all.
std::vector<eAbilities> GetAbilitiesToGain(const cCreatureInst& creature, bool withCorpsecraft = true);
