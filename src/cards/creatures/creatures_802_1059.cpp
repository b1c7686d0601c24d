#include "shapes.h"

namespace {

RULE_CLASS(cCreatureInst802, cCreatureInst) {
    bool Condition_CanCreatureAttack(const cCreatureSlotInst& slot) const override { return !Holds(slot); }
};

// Throws something at the opposite creature as it attacks. It does not always hit.
RULE_CLASS(cCreatureInst806, cCreatureInst) {
    void Trigger_CreatureAttacking(cCreatureInst& creature, cSlotPos) override {
        if (!IsAlive || !IsMe(creature)) return;
        const int damage{Random(0, 1)};
        HitSlots(damage, PHYSICAL, Opposed());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst807, cCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double) override {
        if (!MyTurn(team)) return;
        Give({{SPLASH, 1, 1}}, {RANDOMFROMTEAM, Own()});
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst808, cCreatureInst) {
    void Trigger_HeroWasDealtDamage(cHeroInst& hero, cDamageData& damage) override {
        if (IsAlive && hero.Team != Own() && isFrom(damage, *this)) GiveTo(*this, {{ATTACK, 1}});
    }
};

// Burns the oldest discarded spell of its side to hurry.
RULE_CLASS(cCreatureInst809, cCreatureInst) {
    void Effect_ThisEnter() override {
        const cCommandPlayerSearchDiscardForCard oldestSpell{.Team = Own(), .Types = setOf({eCardType::SPELL}), .Banish = true, .Limit = 1};
        if (!manager().Execute(oldestSpell).empty()) GiveTo(*this, {{HASTE, 1}});
    }
};

RULE_CLASS(cCreatureInst810, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        return name == ATTACK && IsAlive && IsMe(creature) ? Count(Own(), "human") : 0;
    }
};

// Its blows against the enemy hero draw a card.
RULE_CLASS(cCreatureInst811, cCreatureInst) {
    void Trigger_HeroWasDealtDamage(cHeroInst& hero, cDamageData& damage) override {
        if (!IsAlive || hero.Team == Own() || !isFrom(damage, *this)) return;
        Draw(1, Own());
        NotifyUsedTurnEffect();
    }
};

// Another creature steps out of it when it dies.
RULE_CLASS(cCreatureInst1006, cCreatureInst) {
    const int mCreatureDefId = Int("CreatureID");
    void CreateCorpse(int) override { Summon(mCreatureDefId, Here(), true); }
};

RULE_CLASS(cCreatureInst1007, cCreatureInst) {
    const int mAbilities = Int("Abilities");
    void Effect_ThisEnter() override { for (int i = 0; i < mAbilities; ++i) giveRandomKeyword(*this, Here()); }
};

// At the start of each turn, the side that waits finds a card that costs as much as the turn's number.
RULE_CLASS(cCreatureInst1008, cCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double turn) override {
        if (!IsAlive) return;
        manager().Execute(cCommandPlayerSearchDeckForCard{otherTeam(team), {.SpecificManaCost = int(turn)}});
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst1059, cThickSkin<1>) {};

}
CLASS_TABLE(creatures_802_1059)
