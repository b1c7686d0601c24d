#include "shapes.h"

namespace {

// No harm stays on anybody, and the dead vanish.
RULE_CLASS(cWorldInst1044, cWorldInst) {
    bool Condition_CanLeaveCorpse() const override { return false; }
    int Modifier_CreatureAbility(const cCreatureInst&, eAbilities name) const override { return name == PURESOUL ? 1 : 0; }
};

RULE_CLASS(cWorldInst1045, cWorldInst) {
    void Effect_ThisEndTurn(eTeam team, double) override {
        HealHero(2, team);
        NotifyUsedTurnEffect();
    }
};

// Whoever attacks pays for it.
RULE_CLASS(cWorldInst1046, cWorldInst) {
    void Trigger_CreatureAttacking(cCreatureInst&, cSlotPos at) override { HitSlots(1, PHYSICAL, at); }
};

// No other world can replace it.
RULE_CLASS(cWorldInst1101, cWorldInst) {
    bool Condition_CanPlayAnotherCard(const cCardDef& card, eTeam) const override { return card.CardType != eCardType::WORLD; }
};

}
CLASS_TABLE(ascend_descent_worlds_1044_1101)
