#include "shapes.h"

namespace {

RULE_CLASS(cGearInst71, cTurnGear) {
    void Act() override {
        manager().Execute(cCommandCreatureRemoveAbilities{.Ability = FLYING, .Targets = {RANDOMFROMTEAM, Enemy(), ALL_QUORVANS, std::not_fn(isGrounded)}, .Source = this});
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cGearInst72, cTurnGear) {
    void Act() override {
        HitHero(Int("Damage"), PHYSICAL, Enemy());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cGearInst73, cShieldGear<MAGICAL, false>) {};
RULE_CLASS(cGearInst85, cShieldGear<PHYSICAL>) {
    const eAbilities mAbility = Name("Ability");
    const int mAmount = Int("Amount");
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override { return name == mAbility && creature.Team == Own() ? mAmount : 0; }
};
RULE_CLASS(cGearInst160, cShieldGear<PHYSICAL>) {};

// A trap for the dark, on either side. It works once.
RULE_CLASS(cGearInst74, cTurnGear) {
    void Act() override {
        if (Count(eTeam::None, setOf({DARK})) == 0) return;
        HitSlots(Int("Damage"), MAGICAL, {RANDOMALL, eTeam::None, setOf({DARK})});
        DestroyMyself();
        NotifyUsedTurnEffect();
    }
};

// Change what their side's cards cost.
RULE_CLASS(cGearInst75, cGearInst) {
    const cCardTypes mTypes = Kinds("Type");
    const int mCostModifier = Int("CostModifier");
    int Modifier_CardCost(const cCardDef& card, eTeam team) const override { return team == Own() && contains(mTypes, card.CardType) ? mCostModifier : 0; }
};
RULE_CLASS(cGearInst76, cGearInst) {
    const eQuorvans mQuorvan = Faction("Quorvan");
    const int mCostModifier = Int("CostModifier");
    int Modifier_CardCost(const cCardDef& card, eTeam team) const override { return team == Own() && card.Quorvan == mQuorvan ? mCostModifier : 0; }
    void Effect_ThisEnter() override {
        HitHero(1, UNAVOIDABLE, Own());
        NotifyUsedTurnEffect();
    }
};
RULE_CLASS(cGearInst161, cGearInst) {
    const int mCostModifier = Int("CostModifier");
    int Modifier_CardCost(const cCardDef&, eTeam team) const override { return team == Own() ? mCostModifier : 0; }
};
// Finds a world card in the deck, too.
RULE_CLASS(cGearInst162, cGearInst) {
    int Modifier_CardCost(const cCardDef& card, eTeam team) const override { return team == Own() && card.CardType == eCardType::WORLD ? -1 : 0; }
    void Effect_ThisEnter() override {
        manager().Execute(cCommandPlayerSearchDeckForCard{Own(), {.Types = setOf({eCardType::WORLD})}});
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cGearInst77, cTurnGear) {
    void Act() override {
        HealHero(Int("Amount"), Own());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cGearInst78, cTurnGear) {
    void Act() override {
        AddMana(Int("Amount"), Own());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cGearInst79, cGearInst) {
    const eAbilities mAbility = Name("Ability");
    const int mAmount = Int("Amount"), mHealth = Int("Health");
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        return creature.Team != Own() ? 0 : name == mAbility ? mAmount : name == HEALTH ? mHealth : 0;
    }
};

// The first three cards that its side draws in a turn each hit an enemy, creature or hero.
RULE_CLASS(cGearInst80, cGearInst) {
    void Trigger_PlayerCardDrawn(eTeam team) override {
        if (team == Own() && ++mCardsDrawnThisTurn < 4) hitSomebody(*this, Int("Damage"), PHYSICAL);
    }
    void Effect_ThisEndTurn(eTeam, double) override { mCardsDrawnThisTurn = 0; }
    void CopyOwnState(const cBattleObjects& from) override { mCardsDrawnThisTurn = static_cast<const cGearInst80&>(from).mCardsDrawnThisTurn; }
    int mCardsDrawnThisTurn = 0;
};

// Whoever strikes its hero is struck back.
RULE_CLASS(cGearInst81, cGearInst) {
    void Trigger_CreatureDealtBattleDamageToHero(cCreatureInst& attacker, cHeroInst& hero, cDamageData&) override {
        if (hero.Team == Own()) HitSlots(Int("Damage"), PHYSICAL, attacker.Here());
    }
};

RULE_CLASS(cGearInst82, cGearInst) {
    const int mAttack = Int("Attack");
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override { return name == ATTACK && creature.Team == Own() ? mAttack : 0; }
};

RULE_CLASS(cGearInst83, cGearInst) {
    void Trigger_PlayerPlayedCard(const cCardDef& card, eTeam team) override {
        if (team == Own() && card.Quorvan == ELEMENTAL) HitHero(Int("Damage"), MAGICAL, Enemy());
    }
};

// Hits harder while its hero is behind.
RULE_CLASS(cGearInst84, cTurnGear) {
    void Act() override {
        HitHero(Battle().Hero(Own()).Health < Battle().Hero(Enemy()).Health ? 2 : 1, PHYSICAL, Enemy());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cGearInst163, cTurnGear) {
    void Act() override {
        AddRandomCharge(Int("Amount"), Own());
        NotifyUsedTurnEffect();
    }
};

}
CLASS_TABLE(gear_71_163)
