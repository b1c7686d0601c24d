#include "shapes.h"

namespace {

RULE_CLASS(cWorldInst146, cTurnWorld) {
    void Act(eTeam starting) override {
        Draw(Int("Draw"), starting);
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cWorldInst147, cTurnWorld) {
    void Act(eTeam starting) override {
        AddMana(Int("Mana"), starting);
        NotifyUsedTurnEffect();
    }
};

// Hurts everybody, heroes first.
RULE_CLASS(cWorldInst148, cTurnWorld) {
    void Act(eTeam) override {
        const int damage = Int("Damage");
        for (eTeam team : TEAMS) HitHero(damage, PHYSICAL, team);
        HitSlots(damage, PHYSICAL, {ALL});
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cWorldInst149, cWorldInst) {
    int Modifier_ExtraCorpseTurns() const override { return Int("Turns"); }
};

// Nobody plays cards of one kind.
RULE_CLASS(cWorldInst150, cWorldInst) {
    bool Condition_CanPlayAnotherCard(const cCardDef& card, eTeam) const override { return card.CardType != eCardType::CREATURE; }
};
RULE_CLASS(cWorldInst319, cWorldInst) {
    bool Condition_CanPlayAnotherCard(const cCardDef& card, eTeam) const override { return card.CardType != eCardType::SPELL; }
};

RULE_CLASS(cWorldInst316, cWorldInst) {
    bool Condition_CanGearBeDestroyed(const cGearInst&) const override { return false; }
};

RULE_CLASS(cWorldInst317, cWorldInst) {
    bool Condition_CanHeroGainCharges(eTeam) const override { return false; }
};

// Creatures enter without their keywords.
RULE_CLASS(cWorldInst318, cWorldInst) {
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos) override {
        for (eAbilities name : ALL_POSITIVE_ABILITIES) {
            const int value = creature.AbilityValue(name);
            if (value <= 0) continue;
            creature.AddBuff({name, -value});
            creature.CalculateSummoningSickness();
        }
    }
};

RULE_CLASS(cWorldInst320, cWorldInst) {
    bool Condition_CanHeroDie(const cHeroInst&) const override { return false; }
};

RULE_CLASS(cWorldInst330, cTurnWorld) {
    void Act(eTeam starting) override {
        AddMana(-1, starting);
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cWorldInst331, cWorldInst) {
    int Modifier_CreatureAbility(const cCreatureInst&, eAbilities name) const override { return name == RESIST || name == ARMOR ? -99 : 0; }
};

RULE_CLASS(cWorldInst332, cWorldInst) {
    int Modifier_CardCost(const cCardDef& card, eTeam) const override { return card.CardType == eCardType::GEAR ? -1 : 1; }
};

// At the end of each turn, the other side discards a card.
RULE_CLASS(cWorldInst333, cWorldInst) {
    void Effect_ThisEndTurn(eTeam team, double) override {
        if (Battle().Player(otherTeam(team)).Hand.empty()) return;
        DiscardRandom(otherTeam(team));
        NotifyUsedTurnEffect();
    }
};

// What heals one hero hurts the other.
RULE_CLASS(cWorldInst334, cWorldInst) {
    void Trigger_HeroWasHealed(cHeroInst& hero, cDamageData& heal) override { HitHero(heal.Amount, UNAVOIDABLE, otherTeam(hero.Team)); }
};

// Humans become beasts, and beasts attack harder.
RULE_CLASS(cWorldInst424, cWorldInst) {
    void Effect_ThisEnter() override {
        for (cCreatureInst* human : Living(eTeam::None, [](const cCreatureInst& each) { return each.HasSubtype("human"); })) {
            human->Quorvan = NONE;
            human->RemoveAllSubtype();
            human->AddSubtype("beast");
            human->NotifyUsedTurnEffect();
        }
    }
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        return name == ATTACK && creature.IsAlive && creature.HasSubtype("beast") ? 1 : 0;
    }
};

}
CLASS_TABLE(worlds_146_424)
