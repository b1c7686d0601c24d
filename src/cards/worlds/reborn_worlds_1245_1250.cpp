#include "shapes.h"

namespace {

// Everybody changes a random card for a new one, every turn.
RULE_CLASS(cWorldInst1245, cTurnWorld) {
    void Act(eTeam starting) override {
        for (eTeam team : {starting, otherTeam(starting)})
            if (!Battle().Player(team).Hand.empty()) DiscardRandom(team);
        for (eTeam team : {starting, otherTeam(starting)}) Draw(1, team);
        NotifyUsedTurnEffect();
    }
};

// Nobody defends, and everybody attacks harder.
RULE_CLASS(cWorldInst1248, cWorldInst) {
    bool Condition_CanCreatureDefend(const cCreatureSlotInst&) const override { return false; }
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override { return name == ATTACK && creature.IsAlive ? 1 : 0; }
    void Effect_ThisEnter() override { for (cCreatureInst* creature : Living(eTeam::None)) creature->SetToDefend = false; }
};

// Gear rests.
RULE_CLASS(cWorldInst1250, cWorldInst) {
    bool Condition_CanPlayAnotherCard(const cCardDef& card, eTeam) const override { return card.CardType != eCardType::GEAR; }
    bool Condition_CanStartTurnEffectsHappen(const cCardDef& card, eTeam) const override { return card.CardType != eCardType::GEAR; }
};

}
CLASS_TABLE(reborn_worlds_1245_1250)
