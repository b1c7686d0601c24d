#include "ai/cAiBattleComparator.h"

namespace {

constexpr int SENDS_ATTACKERS_HOME = 1003;               // the creature that returns whoever attacks into its slot
constexpr int HURTS_ATTACKERS = 1046;                    // the world card that deals 1 damage to every attacker

// The creature fell in its attack, and the foe that it faced still stands: could it have blocked that foe instead?
bool couldBlock(const cCreatureInst& own, const cCreatureInst& foe) {
    if (foe.CreatureDef.DefId == SENDS_ATTACKERS_HOME) return true;
    if (foe.AbilityValue(UNBLOCKABLE) > 0) return false;
    if (foe.AbilityValue(FLYING) > 0) return own.AbilityValue(FLYING) > 0 || own.AbilityValue(RANGED) > 0;
    return own.AbilityValue(FLYING) <= 0 || foe.AbilityValue(RANGED) > 0;
}

} // namespace

cAiBattleComparator::cAiBattleComparator(const cCardBattle& beforeAttacks, const cCardBattle& afterTurn) {
    const eTeam team = beforeAttacks.CurrentAttackingTeam;
    const cWorldInst* const world = beforeAttacks.World();
    for (const cCreatureSlotInst& slot : beforeAttacks.CreatureSlotMgr.GetTeamSlots(team)) {
        if (!slot.HasLiving() || slot.Creature()->SetToDefend) continue;
        const cCreatureInst& own = *slot.Creature();
        const cCreatureInst* const foe = beforeAttacks.CreatureSlotMgr.GetOppositeSlot(slot.At).Creature();
        const bool hasFallen = !afterTurn.Slot(slot.At).HasLiving() && afterTurn.CreatureSlotMgr.GetOppositeSlot(slot.At).HasLiving();
        const bool wouldBeHurt = world && world->WorldDef.DefId == HURTS_ATTACKERS && own.Health == 1 && own.AbilityValue(ARMOR) <= 0;
        if (((hasFallen && foe && couldBlock(own, *foe)) || wouldBeHurt) && own.AbilityValue(IMMOLATE) <= 0)
            WhichCreatureSlotsShouldDefend.push_back(slot.At.Slot);
    }
}
