/*
 * Many of these creatures look at the company they keep: they count a subtype on their side, or
 * watch who enters, and turn that into damage, buffs or cards milled. A count taken in
 * Effect_ThisEnter is used once and then fixed, while one taken in a Modifier_ method follows the
 * board from query to query. Entry triggers go through AnotherOfMyTeam, which keeps the creature
 * from reacting to its own arrival. One class keeps state of its own between events, and so has to
 * copy it as well.
 */
#include "shapes.h"

namespace {

RULE_CLASS(cCreatureInst488, cCreatureInst) {
    void Effect_ThisDeath() override {
        Mill(1, Enemy());
        Mill(1, Own());
    }
};

// Fights for a hero in need.
RULE_CLASS(cCreatureInst489, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        // Holds at a hero health of 5 or less and is checked at each query, so healing the hero to
        // 6 takes the bonus away again.
        if ((name != HEALTH && name != ATTACK) || !IsMe(creature) || !IsAlive || Battle().Hero(Own()).Health > 5) return 0;
        return name == ATTACK ? 2 : 1;
    }
};

// Comes only to a hero in need, and cannot be targeted by anybody.
RULE_CLASS(cCreatureInst490, cCreatureInst) {
    // The source is ignored, so its own side cannot target it either.
    bool Condition_CanCreatureBeTargeted(const cCreatureSlotInst& slot, const cRuleObject*) const override { return !Holds(slot); }
    bool Condition_CanPlayThisCard() const override { return Battle().Hero(Own()).Health <= 8; }
};

RULE_CLASS(cCreatureInst491, cCreatureInst) {
    void Effect_ThisEnter() override {
        Mill(2, Enemy());
        NotifyUsedTurnEffect();
    }
};

// Something good every turn, who knows what.
RULE_CLASS(cCreatureInst540, cCreatureInst) {
    void Effect_ThisEnter() override { DoEffect(); }
    void Effect_ThisStartTurn(eTeam team, double) override { if (MyTurn(team)) DoEffect(); }
    // Rolls 1 and 2 give attack or health, 3 gives an ability out of those it can still gain, and
    // 4 gives one of the positive status effects. HEALTH is the starting value for all rolls but
    // 1, and 3 and 4 then replace it.
    void DoEffect() {
        const int roll{Random(1, 4)};
        const cCreatureInst* const me = LivingAt(Here());
        if (!me) return;
        eAbilities name = roll == 1 ? ATTACKUP : HEALTH;
        if (roll == 3) name = *PickOne(GetAbilitiesToGain(*me, false));
        if (roll == 4) name = *PickOne(std::vector(ALL_STATUS_EFFECTS_POSITIVE.begin(), ALL_STATUS_EFFECTS_POSITIVE.end()));
        Give({{name, 1}}, Here());
    }
};

// Grows with every construct and gear of its side that comes or goes.
RULE_CLASS(cCreatureInst550, cCreatureInst) {
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos at) override { GrowWith(creature, at); }
    void Trigger_CreatureDeath(cCreatureInst& creature, cSlotPos at) override { GrowWith(creature, at); }
    void Trigger_GearEntered(cGearInst& gear) override { if (gear.Team == Own()) Grow(); }
    void Trigger_GearDeath(cGearInst& gear) override { if (gear.Team == Own()) Grow(); }
    // Only creatures have to be constructs; for gear, being on its side is enough.
    void GrowWith(const cCreatureInst& creature, cSlotPos at) { if (AnotherOfMyTeam(creature, at) && creature.HasSubtype("construct")) Grow(); }
    // All four triggers end here, so this one test keeps a dead creature from growing.
    void Grow() { if (IsAlive) Give({{ATTACKUP, 1}}, Here()); }
};

// Never attacks, and cheers barriers and dragons on.
RULE_CLASS(cCreatureInst556, cCreatureInst) {
    cCreatureInst556() { LeavesCorpse = false; }
    bool Condition_CanCreatureAttack(const cCreatureSlotInst& slot) const override { return !Holds(slot); }
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos at) override {
        // A newcomer that is both barrier and dragon still passes once and gets a single point.
        if (!IsAlive || !AnotherOfMyTeam(creature, at) || (!creature.HasSubtype("barrier") && !creature.HasSubtype("dragon"))) return;
        // Aimed at the slot of the newcomer, not at its own.
        Give({{ATTACKUP, 1}}, at);
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst557, cCreatureInst) {
    cCreatureInst557() { AlwaysPlayOpposed = true; }
    void Effect_ThisEnter() override {
        HitSlots(2, MAGICAL, Opposed());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst558, cCreatureInst) {
    void Effect_ThisEnter() override {
        // One damage for each titan on its side at that moment: three titans deal 3.
        HitHero(Count(Own(), "titan"), PHYSICAL, Enemy());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst559, cCreatureInst) {
    void Effect_ThisTakingDamage(cDamageData& damage) override {
        // Changes the damage before it is taken, whatever its type: 3 becomes 6, and 0 stays 0.
        damage.Amount *= 2;
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst560, cCreatureInst) {
    // One dragon is enough, and further ones add nothing.
    void Effect_ThisEnter() override { if (Count(Own(), "dragon") >= 1) Give({{HEALTH, 1}, {ATTACKUP, 1}}, Here()); }
};

RULE_CLASS(cCreatureInst561, cCreatureInst) {
    cCreatureInst561() { AlwaysPlayOpposed = true; }
    void Effect_ThisEnter() override {
        // The living test comes first, so the cost is read only where somebody stands. A cost of 3
        // is still sent back, 4 is not.
        if (!LivingAt(Opposed()) || StatAt(Opposed(), MANACOST) > 3) return;
        manager().Execute(cCommandSlotReturnCreatureToHand{.At = Opposed(), .HandOf = Enemy()});
        NotifyUsedTurnEffect();
    }
};

// Only unavoidable damage harms it.
RULE_CLASS(cCreatureInst562, cCreatureInst) {
    // Works together with the method below: this one refuses destruction outright, the other
    // cancels damage. Either alone would leave the other way open.
    bool Condition_CanCreatureBeDestroyed(const cCreatureInst& creature) const override { return !IsMe(creature); }
    void Effect_ThisTakingDamage(cDamageData& damage) override {
        // UNAVOIDABLE damage leaves here unchanged, and so does a blow of 0, which needs no
        // notice.
        if ((damage.Type != MAGICAL && damage.Type != PHYSICAL) || damage.Amount <= 0) return;
        damage.Amount = 0;
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst563, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        const bool isGiven = name == SPLASH || name == HEALTH || name == ATTACK;
        // The same 1 answers for each of the three abilities, so another titan of its side gets
        // splash, health and attack together.
        return isGiven && IsAlive && creature.Team == Own() && !IsMe(creature) && creature.HasSubtype("titan") ? 1 : 0;
    }
};

RULE_CLASS(cCreatureInst564, cCreatureInst) {
    void Effect_ThisEnter() override {
        // One is taken off for itself. With three dragons on its side there are 2 companions and
        // it gains 4 attack; alone it gets no buff.
        const int companions = Count(Own(), "dragon") - 1;
        if (companions > 0) GiveTo(*this, {{ATTACKUP, 2 * companions}});
    }
};

RULE_CLASS(cCreatureInst565, cCreatureInst) {
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos at) override {
        if (!IsAlive || !AnotherOfMyTeam(creature, at) || !creature.HasSubtype("dragon")) return;
        // The creature opposite shields the hero: the 2 damage goes to one or the other, not to
        // both.
        if (LivingAt(Opposed())) HitSlots(2, MAGICAL, Opposed());
        else HitHero(2, MAGICAL, Enemy());
        NotifyUsedTurnEffect();
    }
};

// Attacks every other turn, and never moves.
RULE_CLASS(cCreatureInst573, cCreatureInst) {
    // Remembers an attack until the end of the turn. The attack sets it, the end of its own turn
    // reads it to give SLOW, and the start of the next turn, whoever's it is, clears it.
    bool mAttacked = false;
    void Effect_ThisEnter() override { GiveTo(*this, {{IMMOBILE, 1}}); }
    // Joined with |= so that another creature's attack later in the turn does not wipe out its
    // own.
    void Trigger_CreatureAttacking(cCreatureInst& creature, cSlotPos) override { mAttacked |= IsMe(creature); }
    void Effect_ThisStartTurn(eTeam, double) override { mAttacked = false; }
    void Effect_ThisEndTurn(eTeam team, double) override { if (mAttacked && team == Own()) Give({{SLOW, 2}}, Here()); }
    // Without this a copied creature would forget that it has attacked and miss its SLOW. The cast
    // relies on being given an object of this same class.
    void CopyOwnState(const cBattleObjects& from) override { mAttacked = static_cast<const cCreatureInst573&>(from).mAttacked; }
};

RULE_CLASS(cCreatureInst579, cCreatureInst) {
    void Effect_ThisEnter() override {
        const int fairies = Count(Own(), "fairy");
        if (fairies <= 0) return;
        // One card for each fairy on its side, so four fairies mill 4.
        Mill(fairies, Enemy());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst580, cCreatureInst) {
    void Effect_ThisEnter() override {
        // Takes itself off the count, so three dryads give 2 attack.
        const int companions = Count(Own(), "dryad") - 1;
        if (companions > 0) GiveTo(*this, {{ATTACKUP, companions}});
    }
};

RULE_CLASS(cCreatureInst581, cCreatureInst) {
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos at) override {
        if (!IsAlive || !AnotherOfMyTeam(creature, at) || (!creature.HasSubtype("dryad") && !creature.HasSubtype("fairy"))) return;
        // Goes to the newcomer, and only once even if it is both dryad and fairy.
        GiveTo(creature, {{RESIST, 1}});
        NotifyUsedTurnEffect();
    }
};

// Finds a trifle in the discard pile.
RULE_CLASS(cCreatureInst582, cCreatureInst) {
    void Effect_ThisEnter() override {
        // Must stay a reference: the card is taken out of the player's real pile, not out of a
        // copy.
        cList<int>& pile = Battle().Player(Own()).DiscardPile;
        // Picks a place in the pile instead of a card, so exactly that copy can be removed. Cards
        // for 0 or 1 qualify, and with none of them the method stops.
        const auto place = PickOne(placesOf(pile, [](const cCardDef& card) { return card.ManaCost <= 1; }));
        if (!place) return;
        // The card leaves the pile as it goes to the hand, so it is never in both.
        AddToHand(takeFrom(pile, *place), Own());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst583, cCreatureInst) {
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos at) override {
        if (!IsAlive || !AnotherOfMyTeam(creature, at) || (!creature.HasSubtype("fairy") && !creature.HasSubtype("wizard"))) return;
        Mill(2, Enemy());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst584, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        // Needs two dryads on its side, and the bonus goes again as soon as only one is left.
        return (name == HEALTH || name == RANGED) && IsMe(creature) && IsAlive && Count(Own(), "dryad") > 1 ? 1 : 0;
    }
};

RULE_CLASS(cCreatureInst585, cCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double) override {
        if (!MyTurn(team)) return;
        AddMana(1, Own());
        NotifyUsedTurnEffect();
    }
};

// Hides the other fairies from the enemy.
RULE_CLASS(cCreatureInst586, cCreatureInst) {
    bool Condition_CanCreatureBeTargeted(const cCreatureSlotInst& slot, const cRuleObject* source) const override {
        const cCreatureInst* const creature = slot.Creature();
        // The slot may be empty, so the pointer is tested before it is read. It does not hide
        // itself, only the other fairies.
        const bool isHidden = IsAlive && creature && creature->Team == Own() && !IsMe(*creature) && creature->HasSubtype("fairy");
        // The team of the source decides, so its own side can still target the hidden ones.
        return !isHidden || cBattleMgr::Source_GetTeam(source) == Own();
    }
};

// Nobody on the enemy's side is in a hurry.
RULE_CLASS(cCreatureInst587, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        if (!IsAlive) return 0;
        // Large enough to outweigh haste from elsewhere: 1 and -99 make -98. It works only while
        // the creature lives.
        if (name == HASTE && creature.Team == Enemy()) return -99;
        return name == HEALTH && IsMe(creature) && Count(Own(), "dryad") > 1 ? 1 : 0;
    }
    void Trigger_CreatureAbilityBeingAdded(cCreatureInst& creature, cAbilityBuffInst& buff) override {
        // Stops new haste as it is given, where the modifier above holds down haste already there.
        // A buff set to 0 here does not come back when this creature dies.
        if (IsAlive && buff.Ability == HASTE && creature.Team == Enemy()) buff.Amount = 0;
    }
};

// Plants saplings, and makes them strong.
RULE_CLASS(cCreatureInst588, cCreatureInst) {
    void Effect_ThisEnter() override { Plant(); }
    void Effect_ThisStartTurn(eTeam team, double) override { if (MyTurn(team)) Plant(); }
    void Plant() {
        Summon(805, {Own(), -1}, true);
        NotifyUsedTurnEffect();
    }
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        // Worked out at each query and not stored on the dryads, so they lose it when this
        // creature dies.
        const bool isHelped = (name == HEALTH || name == ATTACK) && IsAlive && creature.Team == Own() && !IsMe(creature);
        return isHelped && creature.HasSubtype("dryad") ? 1 : 0;
    }
};

}
CLASS_TABLE(creatures_488_588)
