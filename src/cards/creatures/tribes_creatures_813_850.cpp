/*
 * Rules for single creature cards, written as overrides of the hooks a creature offers to the
 * battle. The Effect hooks speak of the creature itself, while the Trigger hooks report what
 * happens to others too, so those test who acted, on which side, and often whether this creature
 * still lives. Modifiers and conditions store nothing: they work out a bonus or a yes or no from
 * the board when asked. Changes go through helpers such as Give, HitHero and Count or through
 * commands to the manager, mostly aimed at slots, not at objects.
 */
#include "shapes.h"

namespace {

RULE_CLASS(cCreatureInst813, cCreatureInst) {
    void Effect_ThisDeath() override {                   // whoever stands in its own slot by now gets nothing
        Give({{RECYCLE, 2}}, {TEAM, Own(), ALL_QUORVANS, [this](const cCreatureInst& each) { return each.SlotNum != SlotNum; }});
    }
};

RULE_CLASS(cCreatureInst814, cCreatureInst) {
    // The result is a change to the cost, not the cost itself. Cards of both sides can be asked
    // about, hence the test of the team; 0 leaves the cost alone.
    int Modifier_CardCost(const cCardDef& card, eTeam team) const override { return IsAlive && team == Own() && card.CardType == eCardType::GEAR ? -1 : 0; }
};

// Improves an alchemical creature of its side every turn.
RULE_CLASS(cCreatureInst815, cCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double) override {
        if (!MyTurn(team)) return;
        giveRandomKeyword(*this, {RANDOMFROMTEAM, Own(), setOf({ALCHEMY})}, true);
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst816, cCreatureInst) {
    // The count includes this creature, so one is taken off. With three constructs in all, others
    // is 2 and it gets VOLATILE 4; alone it gets nothing.
    void Effect_ThisEnter() override { if (const int others = Count(Own(), "construct") - 1; others > 0) GiveTo(*this, {{VOLATILE, 2 * others}}); }
};

RULE_CLASS(cCreatureInst817, cCreatureInst) {
    void Effect_ThisEnter() override { manager().Execute(cCommandPlayerSearchDeckForCard{Own(), {.Types = setOf({eCardType::GEAR}), .MinMana = 0, .MaxMana = 3}}); }
};

RULE_CLASS(cCreatureInst818, cCreatureInst) {
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos at) override {
        // The team is read from the slot entered. There is no IsMe test, so the rule itself does
        // not leave out this creature.
        if (!IsAlive || at.Team != Own() || !creature.HasSubtype("construct")) return;
        NotifyUsedTurnEffect();
        Give({{RECYCLE, 2}}, at);
    }
};

// Its blows against the enemy hero bring a charge for each rogue.
RULE_CLASS(cCreatureInst819, cCreatureInst) {
    void Trigger_HeroWasDealtDamage(cHeroInst& hero, cDamageData& damage) override {
        // Damage brought down to 0 brings no charge. The hook hears of all damage to a hero, so
        // isFrom narrows it to this creature's own, in battle or not.
        if (!IsAlive || hero.Team != Enemy() || damage.Amount <= 0 || !isFrom(damage, *this)) return;
        // The rogues are counted once, before the first charge. The charges are drawn one by one,
        // so three rogues can bring three different ones.
        for (int rogues = Count(Own(), "rogue"); rogues > 0; --rogues) AddRandomCharge(1, Own());
        NotifyUsedTurnEffect();
    }
};

// Its attack clears the way for a warrior.
RULE_CLASS(cCreatureInst820, cCreatureInst) {
    cCreatureInst820() { HasOnAttackTrigger = true; }
    void Trigger_CreatureAttacking(cCreatureInst& creature, cSlotPos) override {
        // The pick is made only for its own attack. The null check below thus covers both a
        // foreign attacker and a side without warriors. It may pick itself if it is a warrior.
        const cCreatureInst* const warrior = IsMe(creature) ? PickOne(Living(Own(), withSubtype("warrior"))) : nullptr;
        if (!warrior) return;
        // The third number limits the gift to this turn; gifts without it, as in cCreatureInst827,
        // carry no such limit.
        Give({{UNBLOCKABLE, 1, 1}}, warrior->Here());
        NotifyUsedTurnEffect();
    }
};

// The more explosive it is, the more its attacks hurt the enemy hero.
RULE_CLASS(cCreatureInst821, cCreatureInst) {
    void Trigger_CreatureAttacking(cCreatureInst& creature, cSlotPos) override {
        if (!IsAlive || !IsMe(creature)) return;
        // VOLATILE is read at the moment of the attack, so a value of 3 then means 3 magical
        // damage.
        HitHero(AbilityValue(VOLATILE), MAGICAL, Enemy());
        NotifyUsedTurnEffect();
    }
};

// Strikes every enemy that enters, and all its kin on the board, friends too.
RULE_CLASS(cCreatureInst822, cCreatureInst) {
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos at) override {
        if (!IsAlive || at.Team == Own()) return;
        // The newcomer is struck first and through its slot. The loop below then skips it by
        // InstId, or it would be hit twice.
        HitSlots(1, PHYSICAL, at);
        // None as the team takes in both sides. Nothing leaves out this creature, so it is hit as
        // well if it shares a subtype with the newcomer.
        eachLiving(eTeam::None, [&](const cCreatureInst& each) {
            if (each.InstId == creature.InstId || !shareSubtype(*each.Subtypes, *creature.Subtypes)) return;
            HitSlots(1, PHYSICAL, each.Here());
            NotifyUsedTurnEffect();
        });
    }
};

// The other dwarves fight as hard as it does on top.
RULE_CLASS(cCreatureInst823, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        // Comparing DefId instead of calling IsMe leaves out all copies of this card, so two
        // copies do not feed on each other's attack. With an attack of 3, another living dwarf of
        // its side gets 3 more.
        return name == ATTACK && IsAlive && creature.IsAlive && creature.Team == Own() && creature.DefId != DefId && creature.HasSubtype("dwarf") ? Attack() : 0;
    }
};

// Its blows against the enemy hero take all charges over.
RULE_CLASS(cCreatureInst824, cCreatureInst) {
    void Effect_ThisCreatureDealtBattleDamageToHero(cHeroInst& hero, cDamageData&) override {
        if (!IsAlive || hero.Team != Enemy()) return;
        // AddCharges returns the change it made, and -99 is simply more than there is to take. If
        // the enemy loses 4 charges the result is -4, and the loop hands out 4 random ones.
        for (int taken = std::abs(AddCharges(-99, Enemy())); taken > 0; --taken) AddRandomCharge(1, Own());
        NotifyUsedTurnEffect();
    }
};

// Gear wakes it, and its waking sets off all gear of its side. Then it makes gear cheap, and finds more every turn.
RULE_CLASS(cCreatureInst825, cDemigodInst) {
    void Trigger_PlayerPlayedCard(const cCardDef& card, eTeam team) override {
        // PayTribute stands last because it acts as well as tests: it must not run for a foreign
        // card, for a card that is no gear, or a second time. If it fails, no gear is set off.
        if (!IsAlive || IsTributePaid() || team != Own() || card.CardType != eCardType::GEAR || !PayTribute()) return;
        const cGearMgr& gears = Battle().GearMgr;
        const int end = Battle().Progress.GearInstId;    // some gear leaves when it acts, some brings more
        // The walk goes by instance id, up to the counter as it stood before the loop. Gear that
        // the effects bring in gets a later id and is not set off too, so the loop cannot feed
        // itself.
        for (cGearInst* gear = gears.Next(Own(), -1, end); gear; gear = gears.Next(Own(), gear->InstId, end)) {
            gear->Effect_ThisEnter();
            // Both hooks are called by hand, so gear already in play repeats its entry and then
            // acts as if a turn of its side had just begun.
            gear->Effect_ThisStartTurn(Own(), Battle().CurrentTurnNumber);
        }
    }
    void Effect_ThisStartTurn(eTeam team, double) override {
        if (!MyTurn(team) || !IsTributePaid()) return;
        // No mana range is given here, unlike in cCreatureInst817, so costly gear can be found
        // too.
        manager().Execute(cCommandPlayerSearchDeckForCard{Own(), {.Types = setOf({eCardType::GEAR})}});
        NotifyUsedTurnEffect();
    }
    int Modifier_CardCost(const cCardDef& card, eTeam team) const override {
        return IsAlive && IsTributePaid() && team == Own() && card.CardType == eCardType::GEAR ? -2 : 0;
    }
};

RULE_CLASS(cCreatureInst826, cCreatureInst) {
    void Effect_ThisEnter() override {
        // One alchemical enemy is enough, and more of them do not raise the damage.
        if (Count(Enemy(), setOf({ALCHEMY})) == 0) return;
        HitHero(1, PHYSICAL, Enemy());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst827, cCreatureInst) {
    // Unlike in cCreatureInst832, nothing keeps it from picking itself if it is a cleric.
    void Effect_ThisEnter() override { if (const cCreatureInst* cleric = PickOne(Living(Own(), withSubtype("cleric")))) Give({{ATTACKUP, 1}}, cleric->Here()); }
};

// Attacks the weaker, the more enemies there are.
RULE_CLASS(cCreatureInst828, cCreatureInst) {
    cCreatureInst828() { HasOnAttackTrigger = true; }
    void Trigger_CreatureAttacking(cCreatureInst& creature, cSlotPos) override {
        if (!IsMe(creature)) return;
        // Three enemies give ATTACK -3 for this turn. The penalty is counted anew at the next
        // attack.
        Give({{ATTACK, -Count(Enemy()), 1}}, Here());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst829, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        // Both bonuses hang on the same condition: more than one dragon, itself included if it is
        // one. The inner choice then gives 2 attack or 1 for FLYING.
        return (name == ATTACK || name == FLYING) && IsAlive && IsMe(creature) && Count(Own(), "dragon") > 1 ? (name == ATTACK ? 2 : 1) : 0;
    }
};

// No rules of its own: it behaves as the base class does.
RULE_CLASS(cCreatureInst830, cCreatureInst) {};

RULE_CLASS(cCreatureInst831, cCreatureInst) {
    // Charges are taken one at a time, so three clerics mean three separate draws.
    void Effect_ThisEnter() override { for (int clerics = Count(Own(), "cleric"); clerics > 0; --clerics) AddRandomCharge(-1, Enemy()); }
};

RULE_CLASS(cCreatureInst832, cCreatureInst) {
    void Effect_ThisEnter() override {
        if (const cCreatureInst* friendly = PickOne(Living(Own(), [&](const cCreatureInst& each) { return !IsMe(each); }))) Give({{INTIMIDATE, 1}}, friendly->Here());
    }
};

RULE_CLASS(cCreatureInst833, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        // Count sees the living only, so it takes itself off only while it lives and is ANCIENT.
        // Alive among three ancients it gets 3 - 1 = 2; dead, with the other two left, it still
        // gets 2 - 0 = 2.
        return name == ATTACK && IsMe(creature) ? Count(Own(), setOf({ANCIENT})) - (IsAlive && Quorvan == ANCIENT ? 1 : 0) : 0;
    }
};

// The rule lies in the base class, which is told the subtype and the ability. The next class
// differs in the ability alone.
RULE_CLASS(cCreatureInst834, cTribalLeader) { cCreatureInst834() : cTribalLeader("warrior", TRAMPLE) {} };
RULE_CLASS(cCreatureInst846, cTribalLeader) { cCreatureInst846() : cTribalLeader("warrior", REASSEMBLE) {} };

// Comes late.
RULE_CLASS(cCreatureInst835, cCreatureInst) {
    // Turns 1 to 3 refuse the card; turn 4 is the first to allow it.
    bool Condition_CanPlayThisCard() const override { return Battle().CurrentTurnNumber >= 4; }
};

// The more clerics, the fewer cheap cards the enemy may play. Creatures are free to come.
RULE_CLASS(cCreatureInst836, cCreatureInst) {
    bool Condition_CanPlayAnotherCard(const cCardDef& card, eTeam team) const override {
        // True means allowed. With two clerics the enemy's cards of cost 0 to 2 are refused and
        // cost 3 passes, creatures aside. Even without clerics cost 0 is refused, since 0 is not
        // above 0.
        return !IsAlive || team == Own() || card.CardType == eCardType::CREATURE || card.ManaCost > Count(Own(), "cleric");
    }
};

RULE_CLASS(cCreatureInst837, cCreatureInst) {
    cCreatureInst837() { HasOnAttackTrigger = true; }
    void Trigger_CreatureAttacking(cCreatureInst& creature, cSlotPos) override {
        if (!IsMe(creature)) return;
        // The target is the whole side, so the attacker gets both gifts too. They last for this
        // turn.
        Give({{TRAMPLE, 1, 1}, {ATTACKUP, 1, 1}}, {TEAM, Own()});
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst838, cCreatureInst) {
    // A blocker of cost 3 is still refused, cost 4 may block. For other attackers the answer is
    // true, which leaves them to the other rules.
    bool Condition_CanCreatureBeBlocked(const cCreatureInst& attacker, const cCreatureInst& blocker) const override { return !IsMe(attacker) || blocker.ManaCost > 3; }
};

// Attacks of its side wake it; then it leads them.
RULE_CLASS(cCreatureInst839, cDemigodInst) {
    // Its own attack counts too. The result of PayTribute is not needed here: as long as the
    // tribute is unpaid, the next attack tries again.
    void Trigger_CreatureAttacking(cCreatureInst& creature, cSlotPos) override { if (IsAlive && !IsTributePaid() && creature.Team == Own()) PayTribute(); }
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        return (name == ATTACK || name == HEALTH || name == TRAMPLE) && IsAlive && IsTributePaid() && creature.IsAlive && creature.Team == Own() ? 1 : 0;
    }
};

RULE_CLASS(cCreatureInst840, cCreatureInst) {
    void Effect_ThisEnter() override {
        const auto others = Living(Own(), [&](const cCreatureInst& each) { return !IsMe(each) && each.HasSubtype("zombie"); });
        // The guard avoids a gift of REASSEMBLE 0. Two other zombies give REASSEMBLE 2.
        if (!others.empty()) GiveTo(*this, {{REASSEMBLE, int(others.size())}});
    }
};

// Weakens whoever dares to enter opposite.
RULE_CLASS(cCreatureInst841, cCreatureInst) {
    void Trigger_CreatureEntered(cCreatureInst&, cSlotPos at) override {
        // The whole position is compared, side and slot, so newcomers in other slots are left
        // alone.
        if (!IsAlive || at != Opposed()) return;
        Give({{WEAKENED, 1}}, at);
        NotifyUsedTurnEffect();
    }
};

// Curses everybody who is no horror.
RULE_CLASS(cCreatureInst842, cCreatureInst) {
    void Effect_ThisEnter() override {
        eachLiving(eTeam::None, [&](const cCreatureInst& each) {
            // Both sides are walked, its own included. It is spared itself only if it is a horror.
            if (each.HasSubtype("horror")) return;
            Give({{CURSED, 1}}, each.Here());
            NotifyUsedTurnEffect();
        });
    }
};

RULE_CLASS(cCreatureInst843, cCreatureInst) {
    void Effect_ThisDeath() override {
        // The blow goes to the slot opposite, whoever caused the death.
        HitSlots(2, UNAVOIDABLE, Opposed());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst844, cCreatureInst) {
    cCreatureInst844() { HasOnAttackTrigger = true; }
    void Trigger_CreatureAttacking(cCreatureInst& creature, cSlotPos) override { if (IsMe(creature)) GiveTo(*this, {{REASSEMBLE, 1}}); }
};

// Hurts its hero when it enters without another horror.
RULE_CLASS(cCreatureInst845, cCreatureInst) {
    void Effect_ThisEnter() override {
        // It is on the board by now, so without the IsMe test a horror would count as its own
        // company.
        if (!Living(Own(), [&](const cCreatureInst& each) { return !IsMe(each) && each.HasSubtype("horror"); }).empty()) return;
        HitHero(2, UNAVOIDABLE, Own());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst847, cCreatureInst) {
    void Effect_ThisEnter() override {
        const int rogues = Count(Own(), "rogue");
        // Without rogues there is neither a hit of 0 nor a notice. Otherwise a single hit carries
        // the whole count.
        if (rogues == 0) return;
        HitHero(rogues, UNAVOIDABLE, Enemy());
        NotifyUsedTurnEffect();
    }
};

// Deaths of clerics and zombies hurt the enemy hero, even when it is dead itself.
RULE_CLASS(cCreatureInst848, cCreatureInst) {
    void Trigger_CreatureDeath(cCreatureInst& creature, cSlotPos at) override {
        // A creature that is both cleric and zombie still costs the enemy hero just 1.
        if (at.Team != Own() || (!creature.HasSubtype("cleric") && !creature.HasSubtype("zombie"))) return;
        HitHero(1, UNAVOIDABLE, Enemy());
        NotifyUsedTurnEffect();
    }
};

// A trap: when the enemy plays a card or uses an ability, it takes an enemy creature away with itself.
RULE_CLASS(cCreatureInst849, cCreatureInst) {
    void Trigger_HeroAbilityUsed(cHeroInst& hero, cHeroAbility&) override { Spring(hero.Team); }
    void Trigger_PlayerPlayedCard(const cCardDef&, eTeam team) override { Spring(team); }
    void Spring(eTeam team) {
        if (!IsAlive || team == Own()) return;
        // It goes first, and the victim is picked from the enemies alive after that. Without one
        // the trap is spent all the same, but no notice is sent.
        RemoveCreature(Here(), true);
        const cCreatureInst* const victim = PickOne(Living(Enemy()));
        if (!victim) return;
        RemoveCreature(victim->Here(), true);
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst850, cCreatureInst) {
    void Effect_ThisDeath() override {
        HitHero(1, UNAVOIDABLE, Enemy());
        HitHero(1, UNAVOIDABLE, Own());
    }
};

}
CLASS_TABLE(tribes_creatures_813_850)
