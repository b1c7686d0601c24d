/*
 * More creature rules in the form of hook overrides, many of them asking what company the creature
 * has. Two ways of counting recur: Count takes in the creature itself, so a test for more than one
 * means a companion if it is of the kind counted, while Living with an IsMe test gathers the
 * others alone. Entry and turn hooks look at the board anew when they run, so a bonus that needs
 * company can come and go. Most rules return early when their condition fails, before anything is
 * changed or a notice is sent.
 */
#include "shapes.h"

namespace {

// Strong, but it costs its own hero 6 health a turn as long as it has company.
RULE_CLASS(cCreatureInst851, cCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double) override {
        // It is counted itself, so 1 means alone. The price stays 6 however many companions there
        // are.
        if (!MyTurn(team) || Count(Own()) <= 1) return;
        HitHero(6, PHYSICAL, Own());
        NotifyUsedTurnEffect();
    }
};

// Robs the opposite grave: a copy of the card comes to the hand.
RULE_CLASS(cCreatureInst852, cCreatureInst) {
    void Effect_ThisEnter() override {
        const cCreatureInst* const corpse = CorpseAt(Opposed());
        if (!corpse) return;
        // The card's id is read from the corpse before the corpse is removed, so these two lines
        // must keep their order.
        AddToHand(corpse->DefId, Own());
        RemoveCorpse(Opposed());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst853, cCreatureInst) {};

RULE_CLASS(cCreatureInst854, cCreatureInst) {
    void Effect_ThisEnter() override {
        // ALLOTHER leaves this creature out, so alone there would be nobody to give to.
        if (Count(Own()) <= 1) return;
        Give({{BURN, 2}}, {ALLOTHER, Own()});
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst855, cCreatureInst) {
    void Effect_ThisEnter() override {
        // One other elf is enough, and more of them do not raise the gift.
        if (!Living(Own(), [&](const cCreatureInst& each) { return !IsMe(each) && each.HasSubtype("elf"); }).empty()) GiveTo(*this, {{ATTACKUP, 2}});
    }
};

// Every attack sets it on fire a little more.
RULE_CLASS(cCreatureInst856, cCreatureInst) {
    void Trigger_CreatureAttacking(cCreatureInst& creature, cSlotPos) override {
        if (!IsMe(creature)) return;
        // No duration is given, so the fire is not limited to this turn.
        GiveTo(*this, {{IMMOLATE, 1}});
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst857, cCreatureInst) {
    cCreatureInst857() { AlwaysPlayOpposed = true; }
    void Effect_ThisEnter() override {
        // AlwaysPlayOpposed does not replace this test: without a living creature opposite,
        // nothing is given and no notice is sent.
        if (!LivingAt(Opposed())) return;
        Give({{IMMOLATE, 1}}, Opposed());
        NotifyUsedTurnEffect();
    }
};

// Two wizards together strike an enemy every turn.
RULE_CLASS(cCreatureInst858, cCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double) override {
        // The target is drawn anew every turn and can be the enemy hero as well as a creature.
        if (team == Own() && Count(Own(), "wizard") > 1) HitSlots(2, MAGICAL, {RANDOMCREATUREORHEROFROMTEAM, Enemy()});
    }
};

RULE_CLASS(cCreatureInst859, cCreatureInst) {
    void Effect_ThisEnter() override {
        const int rogues = Count(Own(), "rogue");
        if (rogues == 0) return;
        // This is one hit of the full count, not a hit for each rogue: three rogues deal 3 at
        // once.
        HitSlots(rogues, MAGICAL, Opposed());
        NotifyUsedTurnEffect();
    }
};

// Both leaders hand the same subtype to the base class and differ only in the ability.
RULE_CLASS(cCreatureInst860, cTribalLeader) { cCreatureInst860() : cTribalLeader("warrior", BURN) {} };
RULE_CLASS(cCreatureInst873, cTribalLeader) { cCreatureInst873() : cTribalLeader("warrior", ARMOR) {} };

// Feeds on its side's discarded cards, and starves without any.
RULE_CLASS(cCreatureInst861, cCreatureInst) {
    // Eating comes at the end of its side's turn, the hunger test at the start. If the last card
    // goes now, the pile must be filled again before the next own turn begins, or it is destroyed.
    void Effect_ThisEndTurn(eTeam team, double) override { if (MyTurn(team)) BanishFromDiscardPile(1, Own()); }
    void Effect_ThisStartTurn(eTeam team, double) override { if (team == Own() && Battle().Player(Own()).DiscardPile.empty()) HitSlots(1, DESTROY, Here()); }
};

RULE_CLASS(cCreatureInst862, cCreatureInst) {
    void Trigger_CreatureAttacking(cCreatureInst& creature, cSlotPos) override { if (IsMe(creature)) Give({{IMMOLATE, 1}}, {RANDOMFROMTEAM, Enemy()}); }
};

RULE_CLASS(cCreatureInst863, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        // The bonus does not ask whether the creature has BURN already. It is worked out on
        // demand, so it ends when this creature dies.
        return name == BURN && IsAlive && creature.IsAlive && creature.Team == Own() && !IsMe(creature) ? 1 : 0;
    }
};

// When an elemental creature strikes the enemy hero, the invoked ones grow.
RULE_CLASS(cCreatureInst864, cCreatureInst) {
    void Trigger_CreatureDealtBattleDamageToHero(cCreatureInst& attacker, cHeroInst& hero, cDamageData&) override {
        if (!IsAlive || attacker.Team != Own() || attacker.Quorvan != ELEMENTAL || hero.Team != Enemy()) return;
        eachLiving(Own(), [&](const cCreatureInst& each) {
            // Those who grow need not be elemental, and the attacker grows only if it is invoked
            // itself.
            if (each.AbilityValue(INVOKED) <= 0) return;
            Give({{ATTACKUP, 1}}, each.Here());
            NotifyUsedTurnEffect();
        });
    }
};

// Whoever hurts a burning creature of its side hurts their own hero as much.
RULE_CLASS(cCreatureInst865, cCreatureInst) {
    void Trigger_CreatureDealtBattleDamageToCreature(cCreatureInst&, cCreatureInst& target, cDamageData& damage) override {
        if (!IsAlive || target.Team != Own() || target.AbilityValue(BURN) <= 0) return;
        // The burning creature is named as the source, and amount and type are taken over from the
        // blow: 3 physical damage to it means 3 physical damage to the enemy hero.
        manager().Execute(cCommandHeroDamage{&target, damage.Amount, damage.Type, Enemy()});
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst866, cCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double) override {
        // At least two humans are needed, itself included if it is one. The attack gained has no
        // time limit.
        if (!MyTurn(team) || Count(Own(), "human") <= 1) return;
        GiveTo(*this, {{ATTACKUP, 1}});
        NotifyUsedTurnEffect();
    }
};

// Nurses humans and clerics every turn.
RULE_CLASS(cCreatureInst867, cCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double) override {
        if (!MyTurn(team)) return;
        eachLiving(Own(), [&](const cCreatureInst& each) {
            // Both subtypes are tested in one pass, so a human cleric is nursed once, not twice.
            if (!each.HasSubtype("human") && !each.HasSubtype("cleric")) return;
            manager().Execute(cCommandCreatureRemoveStatusEffects{1, NEGATIVE_EFFECTS, each.Here()});
            NotifyUsedTurnEffect();
        });
    }
};

// Two clerics together heal their hero.
struct cHealingCleric : cCreatureInst {
protected:
    // Shared by the two classes below, which differ only in when they call it. The heal is 2, no
    // matter how many clerics there are beyond the second.
    void HealTogether() {
        if (Count(Own(), "cleric") <= 1) return;
        HealHero(2, Own());
        NotifyUsedTurnEffect();
    }
};
RULE_CLASS(cCreatureInst868, cHealingCleric) {
    void Effect_ThisEnter() override { HealTogether(); }
};
// The clerics are counted again every turn, so the healing stops when the company is gone and
// returns with it.
RULE_CLASS(cCreatureInst871, cHealingCleric) {
    void Effect_ThisStartTurn(eTeam team, double) override { if (MyTurn(team)) HealTogether(); }
};

RULE_CLASS(cCreatureInst869, cCreatureInst) {
    // More than one LIGHT creature is needed, but the armor stays at 1 for three or four.
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override { return name == ARMOR && IsMe(creature) && Count(Own(), setOf({LIGHT})) > 1 ? 1 : 0; }
};

RULE_CLASS(cCreatureInst870, cCreatureInst) {
    void Effect_ThisEnter() override {
        // The -1 names no particular slot; only the side is fixed here.
        Summon(343, {Own(), -1});
        NotifyUsedTurnEffect();
    }
};

// Buries a corpse of its side every turn, and is blessed for it.
RULE_CLASS(cCreatureInst872, cCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double) override {
        // On a foreign turn no corpse is picked at all, so the one check below covers the wrong
        // turn and the empty graveyard.
        const auto corpse = MyTurn(team) ? PickOne(corpses(Own())) : std::nullopt;
        // The blessing comes only after RemoveCorpse reports success, so it is always paid for
        // with a corpse.
        if (!corpse || !RemoveCorpse(*corpse)) return;
        GiveTo(*this, {{BLESSED, 1}});
        NotifyUsedTurnEffect();
    }
};

// Strikes the evil factions as it enters.
RULE_CLASS(cCreatureInst874, cCreatureInst) {
    cCreatureInst874() { AlwaysPlayOpposed = true; }
    void Effect_ThisEnter() override {
        const cCreatureInst* const opposed = LivingAt(Opposed());
        // The null test must come first, since the faction is read from the creature opposite.
        if (!opposed || !contains(EVIL_ALLIANCE, opposed->Quorvan)) return;
        HitSlots(2, PHYSICAL, Opposed());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst875, cCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double) override {
        // The gift is repeated every turn: with two other humans, HEALTH 2 now and 2 again next
        // turn.
        if (MyTurn(team)) GiveTo(*this, {{HEALTH, int(Living(Own(), [&](const cCreatureInst& each) { return !IsMe(each) && each.HasSubtype("human"); }).size())}});
    }
};

// Its attack spurs on the other good creatures.
RULE_CLASS(cCreatureInst876, cCreatureInst) {
    cCreatureInst876() { HasOnAttackTrigger = true; }
    void Trigger_CreatureAttacking(cCreatureInst& creature, cSlotPos) override {
        if (!IsMe(creature)) return;
        eachLiving(Own(), [&](const cCreatureInst& each) {
            // It leaves itself out here, even if its own faction is a good one.
            if (IsMe(each) || !contains(GOOD_ALLIANCE, each.Quorvan)) return;
            Give({{ATTACKUP, 2, 1}}, each.Here());
            NotifyUsedTurnEffect();
        });
    }
};

RULE_CLASS(cCreatureInst877, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        if ((name != PURESOUL && name != ARMOR) || !IsAlive || !IsMe(creature)) return 0;
        // The comparisons turn into 1 or 0. PURESOUL takes two clerics, ARMOR a single human, and
        // this creature counts for either if it has the subtype.
        return name == PURESOUL ? Count(Own(), "cleric") > 1 : Count(Own(), "human") > 0;
    }
};

RULE_CLASS(cCreatureInst878, cCreatureInst) {
    void Trigger_HeroHealing(cHeroInst& hero, cDamageData& heal) override {
        // Any healing of its hero counts, whatever the source, so cCreatureInst868 and
        // cCreatureInst871 feed it too. A heal brought down to 0 does not.
        if (!IsAlive || hero.Team != Own() || heal.Amount <= 0) return;
        Give({{ATTACKUP, 1}}, {TEAM, Own()});
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst879, cCreatureInst) {
    void Effect_ThisEnter() override {
        // The faction is part of the target, so the random choice is made among elemental enemies
        // alone.
        HitSlots(2, PHYSICAL, {RANDOMFROMTEAM, Enemy(), setOf({ELEMENTAL})});
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst880, cCreatureInst) {
    void Effect_ThisEnter() override {
        // The number follows the enemy's board: four creatures there cost the enemy 4 cards, an
        // empty board none.
        Mill(Count(Enemy()), Enemy());
        NotifyUsedTurnEffect();
    }
};

}
CLASS_TABLE(tribes_creatures_851_880)
