#include "shapes.h"

namespace {

// Weakens the opposite creature when it dies.
RULE_CLASS(cCreatureInst9, cCreatureInst) {
    void Effect_ThisDeath() override { Give({{WEAKENED, 1}}, Opposed()); }
};

// Fetches a card of a kind from its deck.
RULE_CLASS(cCreatureInst200, cCreatureInst) {
    void Effect_ThisEnter() override {
        manager().Execute(cCommandPlayerSearchDeckForCard{.Team = Own(), .Search = {.Types = Kinds("CardType"),
            .Quorvans = Factions("Quorvan"), .Subtypes = {Text("SubType")}, .ExcludeDefId = DefId}});
        NotifyUsedTurnEffect();
    }
};

// Dies once it has hurt the enemy hero.
RULE_CLASS(cCreatureInst201, cCreatureInst) {
    void Effect_ThisCreatureDealtBattleDamageToHero(cHeroInst&, cDamageData& damage) override {
        if (damage.Amount > 0) HitSlots(0, DESTROY, Here());
    }
};

// Changes what the cards of one faction cost its side.
RULE_CLASS(cCreatureInst202, cCreatureInst) {
    const eQuorvans mQuorvan = Faction("Quorvan");
    const int mAmount = Int("Amount");
    int Modifier_CardCost(const cCardDef& card, eTeam team) const override {
        return IsAlive && team == Own() && card.Quorvan == mQuorvan ? mAmount : 0;
    }
};

// Grows with each elemental spell of its side.
RULE_CLASS(cCreatureInst203, cCreatureInst) {
    void Trigger_PlayerPlayedCard(const cCardDef& card, eTeam team) override {
        if (IsAlive && team == Own() && card.CardType == eCardType::SPELL && card.Quorvan == ELEMENTAL) Give({{ATTACKUP, 1}}, Here());
    }
};

RULE_CLASS(cCreatureInst204, cChrysalis) {};
RULE_CLASS(cCreatureInst206, cChrysalis) {};

// Brings its hero a charge on entering, and another when it dies.
RULE_CLASS(cCreatureInst205, cCreatureInst) {
    void Effect_ThisEnter() override {
        AddRandomCharge(1, Own());
        NotifyUsedTurnEffect();
    }
    void Effect_ThisDeath() override { AddRandomCharge(1, Own()); }
};

// Poisons everybody around it when it attacks, friends too.
RULE_CLASS(cCreatureInst208, cCreatureInst) {
    cCreatureInst208() { HasOnAttackTrigger = true; }
    void Trigger_CreatureAttacking(cCreatureInst& creature, cSlotPos) override {
        if (!IsMe(creature)) return;
        Give({{POISONED, 1}}, {ADJACENT, Here()});
        Give({{POISONED, 1}}, {OPPOSITE, Here()});
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst209, cNeighbourLender) { cCreatureInst209() : cNeighbourLender(false) {} };

// Takes attack from the opposite creature. Its own gain is whole even when the other had less.
struct cAttackThief : cCreatureInst {
    const int mAmount = Int("Amount");
    cAttackThief() { AlwaysPlayOpposed = true; }
    void Effect_ThisEnter() override { TakeAttack(); }
protected:
    void TakeAttack() {
        if (!LivingAt(Opposed()) || StatAt(Opposed(), ATTACK) <= 0) return;
        Give({{ATTACK, -mAmount}}, Opposed());
        Give({{ATTACK, mAmount}}, Here());
    }
};
RULE_CLASS(cCreatureInst210, cAttackThief) {};
RULE_CLASS(cCreatureInst212, cAttackThief) {
    void Effect_ThisStartTurn(eTeam team, double) override { if (MyTurn(team)) TakeAttack(); }
};

// Turns the opposite creature's attack and health around.
RULE_CLASS(cCreatureInst211, cCreatureInst) {
    void Effect_ThisEnter() override {
        if (!LivingAt(Opposed())) return;
        manager().Execute(cCommandCreatureSwitchAttackAndHealth{.Targets = Opposed(), .Source = this});
        NotifyUsedTurnEffect();
    }
};

// Grows every turn.
RULE_CLASS(cCreatureInst213, cCreatureInst) {
    const int mAttackBonus = Int("AttackBonus");
    void Effect_ThisStartTurn(eTeam team, double) override { if (MyTurn(team)) Give({{ATTACKUP, mAttackBonus}}, Here()); }
};

// Has 1 more attack for each companion.
RULE_CLASS(cCreatureInst214, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        if (name != ATTACK || creature.Here() != Here()) return 0;
        return Count(Own()) - (LivingAt(Here()) ? 1 : 0);
    }
};

// Grows whenever its hero is healed.
RULE_CLASS(cCreatureInst215, cCreatureInst) {
    const int mAttack = Int("Attack");
    void Trigger_HeroWasHealed(cHeroInst& hero, cDamageData& heal) override {
        if (IsAlive && hero.Team == Own() && heal.Amount > 0) Give({{ATTACKUP, mAttack}}, Here());
    }
};

// Wastes away, and comes back the stronger the longer it took.
RULE_CLASS(cCreatureInst216, cCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double) override {
        if (!MyTurn(team)) return;
        Give({{REASSEMBLE, 1}}, Here());
        LoseHealth(1, Here());
    }
};

// Comes back from the dead once, at the cost of its hero's health: as DUST it leaves no corpse the second time.
RULE_CLASS(cCreatureInst217, cCreatureInst) {
    void Effect_ThisEndTurn(eTeam team, double) override {
        if (team != Own() || IsAlive) return;
        Summon(-1, Here());
        Give({{DUST, 1}}, Here());
        HitHero(2, UNAVOIDABLE, Own());
    }
};

// Hurts its own hero on entering.
RULE_CLASS(cCreatureInst218, cCreatureInst) {
    const int mDamage = Int("Damage");
    void Effect_ThisEnter() override {
        HitHero(mDamage, MAGICAL, Own());
        NotifyUsedTurnEffect();
    }
};

// Its neighbours have more health, mystical ones most of all.
RULE_CLASS(cCreatureInst219, cCreatureInst) {
    cCreatureInst219() { mShouldFavourMiddle = true; }
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        if (!IsAlive || name != HEALTH || !IsCreatureAdjacent(creature)) return 0;
        return creature.Quorvan == MYSTICAL ? 2 : 1;
    }
};

// Lays something on all enemies.
RULE_CLASS(cCreatureInst220, cCreatureInst) {
    const eAbilities mAbility = Name("Ability");
    const int mAmount = Int("Amount");
    void Effect_ThisEnter() override { Give({{mAbility, mAmount}}, {TEAM, Enemy()}); }
};

}
CLASS_TABLE(creatures_9_220)
