/*
 * These creatures act mainly on entering, on dying and at the start of their turn, picking a
 * target and then giving buffs, dealing damage or moving cards. Where a pick can come up empty,
 * the result is tested first and the effect quietly does nothing. Two of them also step in while a
 * buff is being added and set its amount to 0 through the reference they receive. Steady bonuses
 * and bans are worked out at each query, not stored on the creatures they affect.
 */
#include "shapes.h"

namespace {

// Deaths wake it, and its waking hurts the enemy hero.
RULE_CLASS(cCreatureInst401, cDemigodInst) {
    const eAbilities mAbilityGranted = Name("Ability");
    const int mAbilityBonus = Int("Amount");
    void Trigger_CreatureDeath(cCreatureInst& creature, cSlotPos) override {
        // The order matters: PayTribute is tried last, so neither its own death nor a death after
        // the tribute is paid sets it off. The 3 damage follows only when the payment succeeds.
        if (!IsMe(creature) && !IsTributePaid() && PayTribute()) HitHero(3, UNAVOIDABLE, Enemy());
    }
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        // The bonus needs the paid tribute and goes to the others on its side, not to itself.
        return name == mAbilityGranted && IsAlive && IsTributePaid() && creature.Team == Own() && !IsMe(creature) ? mAbilityBonus : 0;
    }
};

// Calls a beast from the deck. Its side's beasts are tougher, and nobody steals them.
RULE_CLASS(cCreatureInst423, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        // There is no IsMe test, so it counts itself in if it is a beast.
        return name == HEALTH && IsAlive && creature.IsAlive && creature.Team == Own() && creature.HasSubtype("beast") ? 1 : 0;
    }
    void Effect_ThisEnter() override {
        manager().Execute(cCommandPlayerSearchDeckForCard{Own(), {.Subtypes = {"beast"}}});
        NotifyUsedTurnEffect();
    }
    bool Condition_CanCreatureBeStolen(const cCreatureSlotInst& slot) const override {
        // Each part names a case in which stealing is allowed; what remains is a beast of its own
        // side while this creature lives. The empty slot is ruled out before the creature is read.
        return !IsAlive || !slot.Creature() || slot.Creature()->Team != Own() || !slot.Creature()->HasSubtype("beast");
    }
};

// Hits the opposite creature, and grows with every death.
RULE_CLASS(cCreatureInst427, cCreatureInst) {
    cCreatureInst427() { AlwaysPlayOpposed = true; }
    void Effect_ThisEnter() override {
        if (!LivingAt(Opposed())) return;
        HitSlots(2, MAGICAL, Opposed());
        NotifyUsedTurnEffect();
    }
    // Deaths on both sides count, but its own does not.
    void Trigger_CreatureDeath(cCreatureInst& creature, cSlotPos) override { if (!IsMe(creature)) Give({{ATTACKUP, 1}}, Here()); }
};

// Turns the opposite creature into something harmless, and makes the enemy's cards dearer.
RULE_CLASS(cCreatureInst428, cCreatureInst) {
    cCreatureInst428() { AlwaysPlayOpposed = true; }
    void Effect_ThisEnter() override {
        if (!LivingAt(Opposed())) return;
        manager().Execute(cCommandCreatureTurnInto{Opposed(), 352});
        NotifyUsedTurnEffect();
    }
    // The card is not looked at, so each enemy card is dearer by 1, whatever its kind: 3 becomes
    // 4.
    int Modifier_CardCost(const cCardDef&, eTeam team) const override { return IsAlive && team != Own() ? 1 : 0; }
};

// Takes some cheap enemy gear with it.
RULE_CLASS(cCreatureInst442, cCreatureInst) {
    void Effect_ThisDeath() override {
        // The pick is null if the enemy has no gear for 4 or less, and then nothing is destroyed.
        if (const cGearInst* gear = PickOne(gearOf(Enemy(), [](const cGearInst& each) { return each.ManaCost <= 4; }))) DestroyGear(*gear);
    }
};

RULE_CLASS(cCreatureInst443, cCreatureInst) {
    void Effect_ThisEnter() override {
        // An even chance of nothing; the effect is notified also when the roll is 0.
        const int mana{Random(0, 1)};
        AddMana(mana, Own());
        NotifyUsedTurnEffect();
    }
};

// Shoots at something big, on entering and every turn.
RULE_CLASS(cCreatureInst444, cCreatureInst) {
    void Effect_ThisEnter() override { Shoot(); }
    void Effect_ThisStartTurn(eTeam team, double) override { if (MyTurn(team)) Shoot(); }
    void Shoot() {
        // Picked anew for each shot, so the target can change from turn to turn. A cost of 4 is
        // big enough, 3 is not, and without a target no notice is sent.
        const cCreatureInst* const target = PickOne(Living(Enemy(), [](const cCreatureInst& each) { return each.ManaCost >= 4; }));
        if (!target) return;
        HitSlots(1, PHYSICAL, target->Here());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst445, cCreatureInst) {
    void Effect_ThisEnter() override {
        // Leaves itself out, so a creature that enters alone gives nothing.
        const cCreatureInst* const friendly = PickOne(Living(Own(), [&](const cCreatureInst& each) { return !IsMe(each); }));
        if (!friendly) return;
        Give({{TRAMPLE, 1, 1}}, friendly->Here());
        NotifyUsedTurnEffect();
    }
};

// A nest: it never attacks, and hatches something every turn.
RULE_CLASS(cCreatureInst446, cCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double) override { if (MyTurn(team)) Summon(325, {Own(), -1}); }
    // Holds is true for the slot it stands in, so all other creatures may still attack.
    bool Condition_CanCreatureAttack(const cCreatureSlotInst& slot) const override { return !Holds(slot); }
};

// Adds no rule of its own and plays by what cCreatureInst provides.
RULE_CLASS(cCreatureInst447, cCreatureInst) {};

RULE_CLASS(cCreatureInst448, cCreatureInst) {
    void Effect_ThisDeath() override { DiscardRandom(Enemy()); }
};

// Takes the enemy's good effects away, and lets no blessing reach it.
RULE_CLASS(cCreatureInst449, cCreatureInst) {
    void Effect_ThisEnter() override {
        // Deals with what the enemies already have when it enters; the trigger below deals with
        // blessings that come later.
        manager().Execute(cCommandCreatureRemoveStatusEffects{1, setOf({BLESSED, ATTACKUP}), {TEAM, Enemy()}});
        NotifyUsedTurnEffect();
    }
    void Trigger_CreatureAbilityBeingAdded(cCreatureInst& creature, cAbilityBuffInst& buff) override {
        if (!IsAlive || creature.Team == Own() || buff.Ability != BLESSED) return;
        // The buff is a reference, so the change reaches the caller: a blessing of 2 goes on as 0.
        buff.Amount = 0;
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst450, cCreatureInst) {
    // Damage to its own hero makes nobody discard.
    void Effect_ThisCreatureDealtBattleDamageToHero(cHeroInst& hero, cDamageData&) override { if (hero.Team == Enemy()) DiscardRandom(Enemy()); }
};

// Tougher in good company.
RULE_CLASS(cCreatureInst451, cCreatureInst) {
    // A count of 1 is not enough; it takes at least two, and it is checked only on entering. Later
    // arrivals or losses change nothing.
    void Effect_ThisEnter() override { if (Count(Own(), GOOD_ALLIANCE) > 1) GiveTo(*this, {{HEALTH, 1}}); }
};

RULE_CLASS(cCreatureInst452, cCreatureInst) {
    void Effect_ThisEnter() override { Summon(680, {Own(), -1}); }
};

// Frees its side from harm, and no curse reaches it: not even past its death.
RULE_CLASS(cCreatureInst453, cCreatureInst) {
    void Effect_ThisEnter() override {
        manager().Execute(cCommandCreatureRemoveStatusEffects{1, NEGATIVE_EFFECTS, {TEAM, Own()}});
        NotifyUsedTurnEffect();
    }
    void Trigger_CreatureAbilityBeingAdded(cCreatureInst& creature, cAbilityBuffInst& buff) override {
        // There is no IsAlive test here, unlike in the trigger of cCreatureInst449. Adding one
        // would end the protection when the creature dies.
        if (creature.Team != Own() || buff.Ability != CURSED) return;
        buff.Amount = 0;
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst454, cCreatureInst) {
    void Effect_ThisDeath() override { Draw(1, Own()); }
};

RULE_CLASS(cCreatureInst455, cCreatureInst) {
    cCreatureInst455() { AlwaysPlayOpposed = true; }
    void Effect_ThisEnter() override {
        if (!LivingAt(Opposed())) return;
        Give({{SLOW, 1}}, Opposed());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst456, cCreatureInst) {
    void Effect_ThisDeath() override { AddMana(2, Own()); }
};

RULE_CLASS(cCreatureInst457, cCreatureInst) {
    // Refuses only its own slot, so its neighbours defend as usual.
    bool Condition_CanCreatureDefend(const cCreatureSlotInst& slot) const override { return !Holds(slot); }
};

RULE_CLASS(cCreatureInst458, cCreatureInst) {
    void Effect_ThisEnter() override {
        // The choice of target is left to RANDOMFROMTEAM, so nothing is picked or tested here.
        HitSlots(1, MAGICAL, {RANDOMFROMTEAM, Enemy()});
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst459, cCreatureInst) {
    void Effect_ThisEnter() override {
        // Excludes itself as a target, and does nothing if no other friend is alive.
        if (const cCreatureInst* friendly = PickOne(Living(Own(), [&](const cCreatureInst& each) { return !IsMe(each); })))
            Give({{ATTACKUP, 1, 1}}, friendly->Here());
    }
};

}
CLASS_TABLE(creatures_401_459)
