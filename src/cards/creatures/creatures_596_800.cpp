/*
 * Gives creature cards their individual rules by overriding hooks of a common creature base.
 * Effect hooks answer to what happens to the card itself, while Trigger hooks hear of events
 * around it and therefore filter by team, by life and by IsMe. Modifier hooks return an amount for
 * one ability and Condition hooks a yes or no, both worked out from the board, the piles or the
 * hero's health at the moment of asking. The classes declare no fields of their own, so a bonus
 * ends by itself as soon as its ground is gone. Lasting changes go through helpers such as GiveTo,
 * HitSlots and Mill, mostly followed by NotifyUsedTurnEffect.
 */
#include "shapes.h"

namespace {

RULE_CLASS(cCreatureInst596, cCreatureInst) {
    void Effect_ThisCreatureDealtBattleDamageToHero(cHeroInst&, cDamageData&) override { MillThree(); }
    void Effect_ThisCreatureDealtBattleDamageToCreature(cCreatureInst&, cDamageData&) override { MillThree(); }
    // Shared by both battle hooks, so a blow at the hero and a blow at a creature cost the enemy
    // the same three cards. The amount of damage plays no part.
    void MillThree() {
        Mill(3, Enemy());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst602, cCreatureInst) {
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos at) override {
        if (IsAlive && AnotherOfMyTeam(creature, at) && creature.HasSubtype("element")) GiveTo(*this, {{ATTACKUP, 1, 1}});
    }
};

RULE_CLASS(cCreatureInst603, cCreatureInst) {
    void Effect_ThisEnter() override {
        // A single elf is not enough: a count of 1 ends here, a count of 2 lets the blow fall.
        if (Count(Own(), "elf") <= 1) return;
        HitSlots(1, PHYSICAL, Opposed());
        NotifyUsedTurnEffect();
    }
};

// Told to defend, it breaks some cheap gear of the enemy's, and itself with it.
RULE_CLASS(cCreatureInst604, cCreatureInst) {
    void Trigger_CreatureSetToDefend(cCreatureInst& creature) override {
        // The trigger is also raised when a creature stops defending, so the flag has to be tested
        // as well.
        if (!IsMe(creature) || !SetToDefend) return;
        // A cost of exactly 4 still qualifies. With no such gear the pick is null and nothing
        // happens.
        const cGearInst* const gear = PickOne(gearOf(Enemy(), [](const cGearInst& each) { return each.ManaCost <= 4; }));
        // The card pays with its own life only if DestroyGear reports success.
        if (gear && DestroyGear(*gear)) HitSlots(0, DESTROY, Here());
    }
};

RULE_CLASS(cCreatureInst605, cCreatureInst) {
    void Effect_ThisEnter() override {
        // Company spares it: with two elements on its side nothing happens, with one or none it is
        // weakened and loses 1 health.
        if (Count(Own(), "element") > 1) return;
        GiveTo(*this, {{WEAKENED, 1}});
        LoseHealth(1, Here());
    }
};

RULE_CLASS(cCreatureInst606, cCreatureInst) {
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos at) override {
        if (!IsAlive || !AnotherOfMyTeam(creature, at) || !creature.HasSubtype("elf")) return;
        GiveTo(*this, {{ATTACKUP, 1}});
        // The newcomer is reached through the slot it entered and gets the same lasting point of
        // attack as this card.
        Give({{ATTACKUP, 1}}, at);
    }
};

// Each of its kind in the discard pile makes it fiercer and frailer.
RULE_CLASS(cCreatureInst607, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        if ((name != ATTACK && name != HEALTH) || !IsMe(creature) || !IsAlive) return 0;
        const auto& pile = Battle().Player(Own()).DiscardPile;
        const auto fallen = int(std::count(pile.begin(), pile.end(), DefId));
        // Counted anew at each question, never stored. Two copies in the pile mean 2 more attack
        // and 2 less health, and the change vanishes when they leave the pile.
        return name == ATTACK ? fallen : -fallen;
    }
};

RULE_CLASS(cCreatureInst608, cCreatureInst) {
    void Effect_ThisEnter() override { Burst(); }
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos at) override {
        if (IsAlive && AnotherOfMyTeam(creature, at) && creature.Quorvan == ELEMENTAL) Burst();
    }
    void Burst() {
        // The strength is the number of own elements at this moment, so three of them deal 3
        // damage to one random enemy, creature or hero.
        HitSlots(Count(Own(), "element"), MAGICAL, {RANDOMCREATUREORHEROFROMTEAM, Enemy()});
        NotifyUsedTurnEffect();
    }
};

// Throws all spells of both discard piles at whoever stands opposite.
RULE_CLASS(cCreatureInst609, cCreatureInst) {
    void Effect_ThisEnter() override {
        int spells = 0;
        // erase_if removes the spells and returns how many there were, so one pass both empties
        // and counts. Two spells in one pile and three in the other make 5 damage. They are gone
        // from the piles whatever stands opposite.
        for (eTeam team : TEAMS)
            spells += int(std::erase_if(Battle().Player(team).DiscardPile, [](int id) { return cardOf(id).CardType == eCardType::SPELL; }));
        if (spells == 0) return;
        HitSlots(spells, MAGICAL, Opposed());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst610, cCreatureInst) {
    void Effect_ThisEnter() override {
        HitSlots(1, MAGICAL, {TEAM, Enemy()});
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst611, cCreatureInst) {
    cCreatureInst611() { mDamageType = MAGICAL; }
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        if ((name != ATTACK && name != HEALTH) || !IsMe(creature)) return 0;
        // The count takes in this card too if it is ELEMENTAL, so one is taken off again. Three of
        // them including itself give 2 attack and 2 health. The null test covers the case that
        // nothing living stands in its slot, when there is nothing to take off.
        const cCreatureInst* const me = LivingAt(Here());
        return Count(Own(), setOf({ELEMENTAL})) - (me && me->Quorvan == ELEMENTAL ? 1 : 0);
    }
};

// Meets only elements and flyers, in attack and defence.
RULE_CLASS(cCreatureInst619, cCreatureInst) {
    // Pairs this card has no part in get true, otherwise it would forbid blocks between other
    // creatures. The next method does the same with the roles exchanged.
    bool Condition_CanCreatureBeBlocked(const cCreatureInst& attacker, const cCreatureInst& blocker) const override { return !IsMe(attacker) || Meets(blocker); }
    bool Condition_CanCreatureBlock(const cCreatureInst& blocker, const cCreatureInst& attacker) const override { return !IsMe(blocker) || Meets(attacker); }
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        // Tied to the position, not given as a buff: whoever stands opposite has 99 less RESIST,
        // and has it back once either of the two is gone.
        return name == RESIST && IsAlive && creature.Here() == Opposed() ? -99 : 0;
    }
    static bool Meets(const cCreatureInst& creature) { return creature.HasSubtype("element") || creature.AbilityValue(FLYING) > 0; }
};

RULE_CLASS(cCreatureInst625, cCreatureInst) {
    void Effect_ThisEnter() override {
        for (cCreatureInst* human : Living(Own(), [&](const cCreatureInst& each) { return !IsMe(each) && each.HasSubtype("human"); }))
            GiveTo(*human, {{ATTACKUP, 1, 1}});
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst626, cCreatureInst) {
    void Effect_ThisEnter() override {
        // Its own slot is left out, which suffices to exclude itself because Living is limited to
        // one team. Without a candidate the pick is null and no effect is announced.
        const cCreatureInst* const lifted =
            PickOne(Living(Own(), [&](const cCreatureInst& each) { return each.SlotNum != SlotNum && isGrounded(each) && contains(GOOD_ALLIANCE, each.Quorvan); }));
        if (!lifted) return;
        Give({{FLYING, 1}}, lifted->Here());
        NotifyUsedTurnEffect();
    }
};

// Strikes on the terms of cCreatureInst603, with humans instead of elves.
RULE_CLASS(cCreatureInst627, cCreatureInst) {
    void Effect_ThisEnter() override {
        if (Count(Own(), "human") <= 1) return;
        HitSlots(1, PHYSICAL, Opposed());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst628, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        return name == ATTACK && IsAlive && creature.IsAlive && creature.Team == Own() && !IsMe(creature) && creature.HasSubtype("human") ? 1 : 0;
    }
};

RULE_CLASS(cCreatureInst629, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        return name == REGEN && IsAlive && IsCreatureAdjacent(creature) ? 1 : 0;
    }
};

// The dark cannot touch it.
RULE_CLASS(cCreatureInst630, cUntouchedBy<DARK>) {};

// Wins the battle for a hero who reaches 40 health.
RULE_CLASS(cCreatureInst631, cCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double) override {
        if (!MyTurn(team)) return;
        HealHero(Count(Own(), setOf({LIGHT})), Own());
        // Tested after the healing, so that health gained this turn counts. Exactly 40 is enough.
        if (Battle().Hero(Own()).Health >= 40) manager().Execute(cCommandWinGame{Own()});
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst632, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        // The threshold is inclusive: a hero at 20 grants attack, flying and 2 health, and at 19
        // all three are lost at once.
        if ((name != ATTACK && name != FLYING && name != HEALTH) || !IsMe(creature) || !IsAlive || Battle().Hero(Own()).Health < 20) return 0;
        return name == HEALTH ? 2 : 1;
    }
};

RULE_CLASS(cCreatureInst633, cCreatureInst) {
    bool Condition_CanCreatureGainNegativeStatusEffects() const override { return false; }
    void Trigger_CreatureAbilityBeingAdded(cCreatureInst& creature, cAbilityBuffInst& buff) override {
        // The buff comes by reference, so setting its amount to 0 takes the force out of it.
        // Effects outside NEGATIVE_EFFECTS pass unchanged.
        if (IsAlive && IsMe(creature) && contains(NEGATIVE_EFFECTS, buff.Ability)) buff.Amount = 0;
    }
};

// Blesses the simple folk, itself included.
RULE_CLASS(cCreatureInst634, cCreatureInst) {
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos at) override {
        // A cost of 3 still qualifies, 4 does not. The card has no exemption for itself and must
        // meet the same tests.
        if (!IsAlive || at.Team != Own() || creature.HasSubtype("token") || creature.ManaCost > 3) return;
        GiveTo(creature, {{ATTACKUP, 1}, {HEALTH, 1}, {BLESSED, 1}});
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst642, cCreatureInst) {
    // Looked at only when its own turn starts, so it outlives a spell without humans if one is
    // back by then.
    void Effect_ThisStartTurn(eTeam team, double) override { if (MyTurn(team) && Count(Own(), "human") == 0) HitSlots(1, DESTROY, Here()); }
};

RULE_CLASS(cCreatureInst648, cCreatureInst) {
    void Effect_ThisEnter() override {
        if (Count(Own(), "horror") <= 1) return;
        HitHero(1, UNAVOIDABLE, Enemy());
        NotifyUsedTurnEffect();
    }
};

// Leaves its strength to its dark companions. The others are offered nothing, which hooks may hear of.
RULE_CLASS(cCreatureInst649, cCreatureInst) {
    void Effect_ThisDeath() override {
        for (int slot = 0; slot < CREATURE_SLOTS; ++slot)
            if (const cCreatureInst* const heir = LivingAt({Own(), slot}); heir && slot != SlotNum) Give({{ATTACKUP, heir->Quorvan == DARK ? 1 : 0}}, heir->Here());
    }
};

// Rewards the kills of zombies and warriors.
RULE_CLASS(cCreatureInst657, cCreatureInst) {
    // Its own blows are left to the next hook. Without the IsMe test a kill of its own could be
    // rewarded twice.
    void Trigger_CreatureDealtBattleDamageToCreature(cCreatureInst& attacker, cCreatureInst& target, cDamageData& damage) override {
        if (IsAlive && attacker.Team == Own() && !IsMe(attacker)) Reward(attacker, target, damage);
    }
    void Effect_ThisCreatureDealtBattleDamageToCreature(cCreatureInst& target, cDamageData& damage) override { Reward(*this, target, damage); }
    void Reward(const cCreatureInst& killer, const cCreatureInst& target, const cDamageData& damage) {
        // A kill means that damage was done and the target's health is now 0 or less. One of the
        // two subtypes is enough, and this card needs it too for its own kills.
        if (damage.Amount <= 0 || target.Health > 0 || (!killer.HasSubtype("zombie") && !killer.HasSubtype("warrior"))) return;
        GiveTo(*this, {{ATTACKUP, 1}});
        HitHero(1, UNAVOIDABLE, Enemy());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst665, cCreatureInst) {
    void Effect_ThisCreatureDealtBattleDamageToHero(cHeroInst&, cDamageData& damage) override {
        // The size is copied before the loop because each discard shortens the hand. Compared with
        // the live size, a hand of four would stop after two discards.
        const auto cards = Battle().Player(Enemy()).Hand.size();
        if (damage.Amount <= 0 || cards == 0) return;
        for (std::size_t i = 0; i < cards; ++i) DiscardRandom(Enemy());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst800, cCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double) override {
        // The hook is told whose turn begins. Without this test the gift would come on the enemy's
        // turns as well.
        if (!MyTurn(team)) return;
        NotifyUsedTurnEffect();
        Give({{ATTACKUP, 1, 1}}, {RANDOMFROMTEAM, Own()});
    }
};

}
CLASS_TABLE(creatures_596_800)
