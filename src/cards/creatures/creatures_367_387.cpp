/*
 * Each creature card here is a class of overrides that the battle calls at fixed moments. Trigger_
 * and Effect_ methods react to an event and act through helpers such as Give and HitHero or
 * through commands run by manager(). Modifier_ methods store nothing and return an amount each
 * time an ability is asked for, while Condition_ methods answer whether something is allowed. The
 * modifiers in this group test IsAlive, so their bonus ends with the creature.
 */
#include "shapes.h"

namespace {

RULE_CLASS(cCreatureInst367, cCreatureInst) {
    void Trigger_PlayerPlayedCard(const cCardDef& card, eTeam team) override {
        if (team == Own() && card.Quorvan == LIGHT) Give({{BLESSED, 1}}, Here());
    }
};

// Leads the other creatures of one faction.
struct cFactionLeader : cCreatureInst {
    // Read by name when the object is built, so the classes below need no body and can still
    // differ in faction and bonuses.
    const eQuorvans mQuorvan = Faction("Quorvan");
    const int mHealth = Int("Health"), mAttack = Int("Attack");
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        // The leader and the other creature must both be alive and on one side, and the leader
        // never strengthens itself.
        if ((name != HEALTH && name != ATTACK) || !IsAlive || !creature.IsAlive || creature.Team != Own() || IsMe(creature)) return 0;
        return creature.Quorvan != mQuorvan ? 0 : name == HEALTH ? mHealth : mAttack;
    }
};
RULE_CLASS(cCreatureInst368, cFactionLeader) {};
RULE_CLASS(cCreatureInst370, cFactionLeader) {};
RULE_CLASS(cCreatureInst372, cFactionLeader) {};
RULE_CLASS(cCreatureInst374, cFactionLeader) {};
RULE_CLASS(cCreatureInst376, cFactionLeader) {};
RULE_CLASS(cCreatureInst386, cFactionLeader) {};

// Lives at its hero's expense.
RULE_CLASS(cCreatureInst369, cCreatureInst) {
    const int mDamage = Int("Damage");
    void Effect_ThisStartTurn(eTeam team, double) override {
        // The argument tells whose turn begins; without this test the hero could pay in the
        // opponent's turn too.
        if (!MyTurn(team)) return;
        HitHero(mDamage, PHYSICAL, Own());
        NotifyUsedTurnEffect();
    }
};

// Its attack grows with its player's hand.
RULE_CLASS(cCreatureInst371, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        // Counted anew at each query: four cards in hand give 4, and playing one makes it 3.
        return name == ATTACK && IsAlive && IsMe(creature) ? int(Battle().Player(Own()).Hand.size()) : 0;
    }
};

// Each card that the enemy loses from its hand also hurts its hero.
RULE_CLASS(cCreatureInst373, cCreatureInst) {
    void Trigger_PlayerDiscard(eTeam team, const cCardDef&) override { Punish(team); }
    void Trigger_PlayerBanishedFromHand(eTeam team, const cCardDef&) override { Punish(team); }
    void Punish(eTeam team) {
        // The team is the one that lost the card, so its own player's discards do nothing.
        if (!IsAlive || team == Own()) return;
        NotifyUsedTurnEffect();
        HitHero(1, MAGICAL, Enemy());
    }
};

RULE_CLASS(cCreatureInst375, cCreatureInst) {
    const int mDamage = Int("Damage");
    void Effect_ThisEnter() override {
        HitSlots(mDamage, MAGICAL, {TEAM, Enemy()});
        HitHero(mDamage, MAGICAL, Enemy());
        NotifyUsedTurnEffect();
    }
};

// Hits every enemy for 0 to 2, as it comes and as it goes.
RULE_CLASS(cCreatureInst377, cCreatureInst) {
    void Effect_ThisEnter() override { Burst(); }
    void Effect_ThisDeath() override { Burst(); }
    void Burst() {
        eachLiving(Enemy(), [&](const cCreatureInst& enemy) {
            // Rolled inside the loop, so one enemy may take 0 and the next 2. Burst has no IsAlive
            // test because it also has to work from the death effect.
            const int damage{Random(0, 2)};
            HitSlots(damage, MAGICAL, enemy.Here());
        });
        NotifyUsedTurnEffect();
    }
};

// Nobody who is poisoned attacks.
RULE_CLASS(cCreatureInst378, cCreatureInst) {
    cCreatureInst378() { AlwaysPlayOpposed = true; }
    void Effect_ThisEnter() override {
        // Even with AlwaysPlayOpposed set the place opposite may hold nobody alive, and then
        // nothing is given or notified.
        if (!LivingAt(Opposed())) return;
        Give({{POISONED, 1}}, Opposed());
        NotifyUsedTurnEffect();
    }
    bool Condition_CanCreatureAttack(const cCreatureSlotInst& slot) const override {
        // Asked for slots of both sides, so its own poisoned friends are held back too. An empty
        // slot is let through before the creature is read.
        return !IsAlive || !slot.Creature() || slot.Creature()->AbilityValue(POISONED) <= 0;
    }
};

// Its blows against the enemy hero move a charge to its own.
RULE_CLASS(cCreatureInst379, cCreatureInst) {
    void Trigger_HeroWasDealtDamage(cHeroInst& hero, cDamageData& damage) override {
        // Taking the charge is itself the last test, so it happens only after the others have
        // passed. A result of 0 means that nothing was taken, and then its own side gains nothing.
        if (!IsAlive || hero.Team != Enemy() || !isFrom(damage, *this) || AddRandomCharge(-1, Enemy()) == 0) return;
        AddRandomCharge(1, Own());
        NotifyUsedTurnEffect();
    }
};

// Its blows against the enemy hero steal some cheap gear.
RULE_CLASS(cCreatureInst380, cCreatureInst) {
    void Trigger_HeroWasDealtDamage(cHeroInst& hero, cDamageData& damage) override {
        if (hero.Team != Enemy() || damage.Amount <= 0 || !isFrom(damage, *this)) return;
        // Gear that costs 4 still qualifies, 5 does not. With no such gear the pick is null, which
        // the next line tests before using it.
        const cGearInst* const gear = PickOne(gearOf(Enemy(), [](const cGearInst& each) { return each.ManaCost <= 4; }));
        if (!gear || !manager().Condition_CanGearBeStolen(*gear)) return;
        // The copy comes first because it reads the enemy's gear, which the next step removes.
        // That gear skips the discard pile, so the enemy does not keep the card there.
        manager().Execute(cCommandGearCopy{Own(), *gear});
        if (gear->IsInPlay()) manager().Execute(cCommandGearDestroy{.Team = Enemy(), .InstId = gear->InstId, .AddToDiscardPile = false});
    }
};

// Takes the damage that its hero would have taken.
RULE_CLASS(cCreatureInst381, cGuardian) { cCreatureInst381() : cGuardian({PHYSICAL, MAGICAL}) {} };

RULE_CLASS(cCreatureInst382, cCreatureInst) {
    void Trigger_CreatureDeath(cCreatureInst& creature, cSlotPos) override { if (!IsMe(creature)) Give({{REASSEMBLE, 1}}, Here()); }
};

RULE_CLASS(cCreatureInst383, cElusive) {
    void Effect_ThisEnter() override {
        Draw(1, Own());
        NotifyUsedTurnEffect();
    }
};

// Grows with elemental cards, and nothing slows it.
RULE_CLASS(cCreatureInst384, cCreatureInst) {
    void Trigger_PlayerPlayedCard(const cCardDef& card, eTeam team) override {
        if (team == Own() && card.Quorvan == ELEMENTAL) Give({{ATTACKUP, 1}, {HEALTH, 1}}, Here());
    }
    // Drops only a positive SLOW; an amount of 0 or less still passes. All other buffs must reach
    // the base method, or the growth given above could be lost with them.
    void AddBuff(cAbilityBuffInst buff) override {
        if (buff.Ability != SLOW || buff.Amount <= 0) cCreatureInst::AddBuff(buff);
    }
};

// No blow costs it more than 1, and nothing heals it.
RULE_CLASS(cCreatureInst385, cCreatureInst) {
    bool Condition_CanCreatureHeal(const cCreatureInst& creature) const override { return !IsMe(creature); }
    void Effect_ThisTakingDamage(cDamageData& damage) override {
        // A blow of 7 becomes 1, while one of 0 stays 0 instead of being raised. Damage of another
        // type, such as UNAVOIDABLE, passes in full.
        if (damage.Amount <= 0 || (damage.Type != MAGICAL && damage.Type != PHYSICAL)) return;
        damage.Amount = 1;
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst387, cCreatureInst) {
    bool Condition_CanHeroAbilityBeUsed(const cHeroAbility& ability) const override { return !IsAlive || ability.Team != Enemy(); }
};

}
CLASS_TABLE(creatures_367_387)
