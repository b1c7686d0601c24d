/*
 * More creature rules, mostly effects on entering, with some at the start of a turn and some
 * modifiers for abilities or card costs. Behaviour shared by several creatures sits in a base
 * class: a derived rule either adds a step after the base effect or narrows who may receive what
 * the base lends. Targets come from PickOne over a filtered list, which may be empty, or from a
 * target description with a predicate. Apart from a guard flag in cCreatureInst21, the rules keep
 * no changing state of their own.
 */
#include "shapes.h"

namespace {

RULE_CLASS(cCreatureInst1, cCreatureInst) {};

// Stumbles into somebody, friend or foe.
RULE_CLASS(cCreatureInst3, cCreatureInst) {
    void Effect_ThisEnter() override {
        // With eTeam::None both sides are in the pool, and the filter keeps it from hitting
        // itself. On an otherwise empty board it returns before the notification.
        const cCreatureInst* const other = PickOne(Living(eTeam::None, [&](const cCreatureInst& each) { return !IsMe(each); }));
        if (!other) return;
        HitSlots(1, PHYSICAL, other->Here());
        NotifyUsedTurnEffect();
    }
};

// Hits the opposite creature when it enters.
struct cAmbusher : cCreatureInst {
    cAmbusher() { AlwaysPlayOpposed = true; }
    void Effect_ThisEnter() override { HitSlots(Int("Damage"), MAGICAL, Opposed()); }
};
RULE_CLASS(cCreatureInst5, cAmbusher) {
    void Effect_ThisEnter() override {
        // The call must name cAmbusher, since a plain Effect_ThisEnter() would call this override
        // again without end.
        cAmbusher::Effect_ThisEnter();
        NotifyUsedTurnEffect();
    }
};
RULE_CLASS(cCreatureInst38, cAmbusher) {};

RULE_CLASS(cCreatureInst12, cTrapper) {};

RULE_CLASS(cCreatureInst13, cWildElemental<1>) {};

RULE_CLASS(cCreatureInst15, cCreatureInst) {
    void Effect_ThisEnter() override { Summon(352, {Own(), -1}); }
};

// Frees a companion from one kind of harm.
RULE_CLASS(cCreatureInst16, cCreatureInst) {
    void Effect_ThisEnter() override {
        // The predicate limits the random draw to harmed creatures, so the cure does not fall on
        // one that has nothing to lose. ALL_QUORVANS is written out because the predicate follows
        // it in the list.
        manager().Execute(cCommandCreatureRemoveStatusEffects{1, NEGATIVE_EFFECTS, {RANDOMFROMTEAM, Own(), ALL_QUORVANS, isHarmed}});
    }
};

// Flies beside a creature that flies.
RULE_CLASS(cCreatureInst21, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        // A question that comes back while this creature is still asking gets 0, which ends the
        // loop. With two of them in slots 1 and 2 and no other flier, each finds 0 and neither
        // flies. With a flier in slot 3, the one in slot 2 sees it, so the one in slot 1 flies
        // too.
        if (name != FLYING || !IsAlive || !IsMe(creature) || mChecking) return 0;
        mChecking = true;                                // two of them side by side ask each other
        const bool flies = Flies(SlotNum - 1) || Flies(SlotNum + 1);
        // The flag must be cleared before returning, or each later question about flying would get
        // 0.
        mChecking = false;
        return flies ? 1 : 0;
    }
    bool Flies(int slot) const {
        if (slot < 0 || slot >= CREATURE_SLOTS) return false;
        const cCreatureInst* const neighbour = LivingAt({Own(), slot});
        return neighbour && neighbour->AbilityValue(FLYING) > 0;
    }
    // Mutable because the modifier that sets it is const. It is true only while the neighbours are
    // being asked.
    mutable bool mChecking = false;
};

RULE_CLASS(cCreatureInst22, cCreatureInst) {
    void Effect_ThisEnter() override { HitHero(1, PHYSICAL, Own()); }
};

// Stronger while its side has gear.
RULE_CLASS(cCreatureInst28, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        // Attack and health each gain 1, however many pieces of gear there are.
        return (name == ATTACK || name == HEALTH) && IsAlive && IsMe(creature) && !Battle().GearMgr.GetAllGearForTeam(Own()).empty() ? 1 : 0;
    }
};

// Changes what its side's cards of a faction cost.
RULE_CLASS(cCreatureInst30, cCreatureInst) {
    const eQuorvans mQuorvan = Faction("Quorvan");
    const int mCostModifier = Int("CostModifier");
    int Modifier_CardCost(const cCardDef& card, eTeam team) const override {
        return IsAlive && team == Own() && card.Quorvan == mQuorvan ? mCostModifier : 0;
    }
};

RULE_CLASS(cCreatureInst31, cFoeOf<ALCHEMY>) {};

// Hurries when its hero is behind.
RULE_CLASS(cCreatureInst32, cCreatureInst) {
    void Effect_ThisEnter() override {
        // Health is compared once, on entering, and must be strictly lower: 11 against 12 gives
        // haste, 12 against 12 does not.
        if (Battle().Hero(Own()).Health < Battle().Hero(Enemy()).Health) GiveTo(*this, {{HASTE, 1}});
    }
};

// Hits the enemy hero when it has dark company.
RULE_CLASS(cCreatureInst33, cCreatureInst) {
    void Effect_ThisEnter() override {
        // One dark creature is not enough, since this one can be in the count itself.
        if (Count(Own(), setOf({DARK})) <= 1) return;
        HitHero(Int("Damage"), UNAVOIDABLE, Enemy());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst37, cHeroHitter<PHYSICAL>) {};

RULE_CLASS(cCreatureInst41, cCreatureInst) {
    cCreatureInst41() { mShouldFavourMiddle = true; }
    void Effect_ThisEnter() override {
        if (const cCreatureInst* friendly = PickOne(Living(Own(), [&](const cCreatureInst& each) { return !IsMe(each); })))
            Give({{HEALTH, 1}}, friendly->Here());
    }
};

RULE_CLASS(cCreatureInst42, cNeighbourLender) {};
RULE_CLASS(cCreatureInst43, cNeighbourLender) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        // A creature destroyed just now may still receive the loan; other dead ones get 0 before
        // the base class is asked.
        return creature.IsAlive || creature.WasJustDestroyed ? cNeighbourLender::Modifier_CreatureAbility(creature, name) : 0;
    }
};
// Helps only neighbours of a faction.
RULE_CLASS(cCreatureInst46, cNeighbourLender) {
    const cQuorvans mQuorvans = Factions("Quorvan");
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        return contains(mQuorvans, creature.Quorvan) ? cNeighbourLender::Modifier_CreatureAbility(creature, name) : 0;
    }
};

// Shoots at something that flies, on entering and every turn.
RULE_CLASS(cCreatureInst47, cCreatureInst) {
    void Effect_ThisEnter() override { Shoot(); }
    // Int("Damage") and the target are both worked out afresh in Shoot, so each turn may strike a
    // different flier.
    void Effect_ThisStartTurn(eTeam team, double) override { if (MyTurn(team)) Shoot(); }
    void Shoot() {
        HitSlots(Int("Damage"), PHYSICAL, {RANDOMFROMTEAM, Enemy(), ALL_QUORVANS, std::not_fn(isGrounded)});
        NotifyUsedTurnEffect();
    }
};

}
CLASS_TABLE(creatures_1_47)
