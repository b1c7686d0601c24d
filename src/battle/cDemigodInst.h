// Creatures with a tribute to pay, which their card classes pay from their hooks.
#pragma once
#include "cCreatureInst.h"

struct cTributeInst : cCreatureInst {
    int TributeLeft = Int("Tribute");
    int Tribute() const override { return TributeLeft; }
    bool PayTribute(int amount = 1);                     // true for the payment that completes it; always flashes the card
    std::string toString() const override;
    void CopyOwnState(const cBattleObjects& from) override { TributeLeft = static_cast<const cTributeInst&>(from).TributeLeft; }
};

using cCounterCreatureInst = cTributeInst;               // only counts

// A demigod awakens with new attack and health once its tribute is paid. Until then it does not attack; alive it
// cannot be targeted, nothing but itself destroys it, and it leaves no corpse.
struct cDemigodInst : cTributeInst {
    int AwakenHealth = Int("AwakenHealth"), AwakenAttack = Int("AwakenAttack");
    bool IsDemigod() const override { return true; }
    int Attack() const override { return (IsTributePaid() ? AwakenAttack : CreatureDef.Attack) + AttackModifier; }
    int MaxHealth() const override { return (IsTributePaid() ? AwakenHealth : CreatureDef.Health) + MaxHealthModifier; }
    bool Condition_CanCreatureBeTargeted(const cCreatureSlotInst& slot, const cRuleObject*) const override {
        return !(IsAlive && Holds(slot));
    }
};
