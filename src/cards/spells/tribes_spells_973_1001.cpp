/*
 * Holds the rules of spells that burn, bless, trade mana and health, or move cards between piles,
 * hands and the board. A chosen target passes the class's CanTarget method, where it has one, and
 * then reaches the Execute method for its kind; other spells act at once in ExecuteSpell. Amounts
 * are often read from the battle at that moment, so a value needed twice is stored before anything
 * changes. Lasting effects, such as cheaper cards, are handed over as global effects.
 */
#include "shapes.h"

namespace {

RULE_CLASS(cSpellInst973, cUntargetedSpell) {
    void ExecuteSpell() override {
        // PickOne gives null when no enemy creature has IMMOLATE, and then nothing is hit.
        if (const cCreatureInst* burning = PickOne(Living(Enemy(), [](const cCreatureInst& each) { return each.AbilityValue(IMMOLATE) != 0; })))
            HitSlots(4, MAGICAL, burning->Here());
    }
};

// Both heroes pay 1 health for 1 mana.
RULE_CLASS(cSpellInst974, cUntargetedSpell) {
    void ExecuteSpell() override {
        // Both heroes are hit before either of them gets mana.
        for (eTeam team : {Own(), Enemy()}) HitHero(1, MAGICAL, team);
        for (eTeam team : {Own(), Enemy()}) AddMana(1, team);
    }
};

RULE_CLASS(cSpellInst975, cUntargetedSpell) {
    void ExecuteSpell() override { Give({{IMMOLATE, 1}}, {TEAM, Enemy()}); }
};

// Hurts a hero and brings it mana, the more of both the more often it was cast.
RULE_CLASS(cSpellInst976, cTargetedSpell<HERO, BOTH>) {
    bool CanTargetHero(eTeam) const override { return true; }
    void ExecuteHeroTargetSpell(eTeam team) override {
        const auto& pile = Battle().Player(Own()).DiscardPile;
        // Casts are counted as copies of this card in the caster's discard pile, whichever hero is
        // chosen. Two copies there mean 2 damage and 2 mana; copies that have left the pile no
        // longer count.
        const auto casts = int(std::count(pile.begin(), pile.end(), DefId));
        HitHero(casts, MAGICAL, team);
        AddMana(casts, team);
    }
};

// Burns up a creature that lives on mana.
RULE_CLASS(cSpellInst977, cTargetedSpell<CREATUREORHERO, BOTH>) {
    bool CanTargetCreature(cSlotPos) const override { return true; }
    bool CanTargetHero(eTeam) const override { return true; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override { HitSlots(StatAt(at, MANACYCLE) > 0 ? 5 : 2, MAGICAL, at); }
    void ExecuteHeroTargetSpell(eTeam team) override { HitHero(2, MAGICAL, team); }
};

// Half of a hero's mana goes up in flames.
RULE_CLASS(cSpellInst978, cTargetedSpell<HERO, BOTH>) {
    bool CanTargetHero(eTeam) const override { return true; }
    void ExecuteHeroTargetSpell(eTeam team) override {
        // The amount is fixed before any mana goes, because halving again after the loss would
        // give less damage. A hero with 6 mana loses 3 and takes 3 damage.
        const int burnt = halfOf(Battle().Hero(team).Mana);
        AddMana(-burnt, team);
        HitHero(burnt, MAGICAL, team);
    }
};

// Sets a creature on fire, and singes its hero and whoever stands opposite.
RULE_CLASS(cSpellInst979, cTargetedSpell<CREATURE, BOTH>) {
    bool CanTargetCreature(cSlotPos) const override { return true; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        Give({{IMMOLATE, 3}}, at);
        HitHero(1, MAGICAL, at.Team);
        // Opposite is seen from the target, so fire set to an enemy creature singes one of the
        // caster's own.
        HitSlots(1, MAGICAL, {OPPOSITE, at});
    }
};

// A copy of any creature fights for its caster until the turn ends.
RULE_CLASS(cSpellInst980, cTargetedSpell<CREATURE, BOTH>) {
    // The slot asked about does not matter here, only whether the caster has room for the copy.
    bool CanTargetCreature(cSlotPos) const override { return !EmptySlots(Own()).empty(); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        const auto to = PickOne(EmptySlots(Own()));
        if (!to) return;
        manager().Execute(cCommandSlotCopyCreature{.Creature = *LivingAt(at), .At = *to, .RunEnterEffect = true, .Notify = true});
        // HASTE has to be there before the summoning sickness is worked out below, or it could not
        // be taken into account.
        Give({{HASTE, 1}, {INVOKED, 1}}, *to);
        cCreatureInst* const copy = Battle().Slot(*to).Creature();
        // The copy is looked up afresh after its enter effect and the gifts, and the slot may be
        // empty by then.
        if (!copy) return;
        copy->CalculateSummoningSickness();
        // The mark is set on the copy alone, so the creature it was made from stays.
        copy->DestroyAtEndOfTurn = true;
    }
};

// Keeps a dark creature from coming back, and burns it.
RULE_CLASS(cSpellInst981, cTargetedSpell<CREATURE, BOTH, FRIENDLY>) {
    bool CanTargetCreature(cSlotPos at) const override { return LivingAt(at) && LivingAt(at)->Quorvan == DARK; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        // This must come before the hit, which may kill: a creature that still had REASSEMBLE then
        // could return. The ability is named, so others are left alone, and the command is spared
        // when there is none to remove.
        if (StatAt(at, REASSEMBLE) > 0) manager().Execute(cCommandCreatureRemoveAbilities{.Ability = REASSEMBLE, .Targets = at, .Source = this});
        HitSlots(2, MAGICAL, at);
    }
};

RULE_CLASS(cSpellInst982, cUntargetedSpell) {
    // Three creatures of LIGHT heal 6, and none heal 0.
    void ExecuteSpell() override { HealHero(2 * Count(Own(), setOf({LIGHT})), Own()); }
};

RULE_CLASS(cSpellInst983, cUntargetedSpell) {
    void ExecuteSpell() override { Give({{ARMOR, 1}, {BLESSED, 1}}, {TEAM, Own()}); }
};

// Good for the good, bad for the evil.
RULE_CLASS(cSpellInst984, cTargetedSpell<CREATURE, BOTH>) {
    // Whatever is not evil ends up in the else branch below and gains health, so creatures of NONE
    // have to be turned away here.
    bool CanTargetCreature(cSlotPos at) const override { return LivingAt(at) && LivingAt(at)->Quorvan != NONE; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        if (contains(EVIL_ALLIANCE, LivingAt(at)->Quorvan)) LoseHealth(1, at);
        else Give({{HEALTH, 1}}, at);
    }
};

RULE_CLASS(cSpellInst985, cTargetedSpell<CREATUREORHERO, BOTH>) {
    // The shape lets both sides be chosen, and it is this check and the next that narrow it to the
    // caster's good creatures and own hero.
    bool CanTargetCreature(cSlotPos at) const override { return at.Team == Own() && LivingAt(at) && contains(GOOD_ALLIANCE, LivingAt(at)->Quorvan); }
    bool CanTargetHero(eTeam team) const override { return team == Own(); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override { Give({{HEALTH, 2}, {BLESSED, 2}}, at); }
    // The team needs no name, because the check has left only the caster's.
    void ExecuteHeroTargetSpell(eTeam) override { HealHero(4, Own()); }
};

// Help in the last moment.
RULE_CLASS(cSpellInst986, cTargetedSpell<CREATURE, FRIENDLY>) {
    // Health must be exactly 1, so a creature with 2 is refused.
    bool CanTargetCreature(cSlotPos at) const override { return at.Team == Own() && StatAt(at, HEALTH) == 1; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override { Give({{ATTACKUP, 1}, {ARMOR, 1}, {REGEN, 1}, {HEALTH, 2}}, at); }
};

RULE_CLASS(cSpellInst987, cTargetedSpell<CREATURE_SLOT, FRIENDLY>) {
    bool CanTargetCreatureSlot(cSlotPos at) const override { return at.Team == Own() && IsEmpty(at); }
    void ExecuteCreatureSlotTargetSpell(cSlotPos at) override { Summon(998, at); }
};
RULE_CLASS(cSpellInst990, cTargetedSpell<CREATURE_SLOT, BOTH>) {
    // Unlike in cSpellInst987 the side is not asked, so an empty slot of the enemy's can be filled
    // too.
    bool CanTargetCreatureSlot(cSlotPos at) const override { return IsEmpty(at); }
    void ExecuteCreatureSlotTargetSpell(cSlotPos at) override { Summon(709, at); }
};

RULE_CLASS(cSpellInst988, cUntargetedSpell) {
    void ExecuteSpell() override {
        HealHero(5, Own());
        // The comparison sees the healed hero. If all 5 are healed, 10 against 16 becomes 15 and
        // still brings the summon, while 11 becomes 16 and does not.
        if (Battle().Hero(Own()).Health < Battle().Hero(Enemy()).Health) Summon(345, {Own(), -1});
    }
};

RULE_CLASS(cSpellInst989, cUntargetedSpell) {
    void ExecuteSpell() override { Give({{DUST, 1}}, {ALL}); }
};

// Draws a card or mills the enemy, and makes the next card cheaper.
RULE_CLASS(cSpellInst991, cTargetedSpell<HERO, BOTH>) {
    bool CanTargetHero(eTeam) const override { return true; }
    void ExecuteHeroTargetSpell(eTeam team) override {
        if (team == Own()) Draw(1, Own());
        else Mill(4, Enemy());
        // The caster gets this whichever hero was chosen, and after the draw or the mill.
        AddGlobalEffect(cGlobalEffectCostReducer(1, Own(), {.Amount = -1, .Uses = 1}));
    }
};

RULE_CLASS(cSpellInst992, cTargetedSpell<CREATURE, BOTH>) {
    bool CanTargetCreature(cSlotPos) const override { return true; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override { GiveTo(*LivingAt(at), {{MANACYCLE, 3}}); }
};

// Takes the card that a hero's side discarded last.
RULE_CLASS(cSpellInst993, cTargetedSpell<HERO, BOTH>) {
    cSpellInst993() { BanishWhenCast = true; }
    bool CanTargetHero(eTeam) const override { return true; }
    // Team says whose pile is used and ToHandOf who gets the card, so the caster can take one from
    // the enemy's pile.
    void ExecuteHeroTargetSpell(eTeam team) override { manager().Execute(cCommandPlayerRemoveCardsFromDiscardPile{.Team = team, .Amount = 1, .ToHandOf = Own()}); }
};

RULE_CLASS(cSpellInst994, cUntargetedSpell) {
    void ExecuteSpell() override { AddGlobalEffect(cGlobalEffectPlayedSpellLink(1, Own())); }
};

// Changes gear for another one of its owner's deck, by luck the same again.
RULE_CLASS(cSpellInst995, cTargetedSpell<GEAR, BOTH>) {
    bool CanTargetGear(const cGearInst&) const override { return true; }
    void ExecuteGearTargetSpell(cGearInst& gear) override {
        // The card goes in before another is sought, so even a deck without gear has this piece to
        // offer.
        manager().Execute(cCommandPlayerAddCardToDeck{gear.DefId, gear.Team, POSITION_RANDOM});
        // The gear is exchanged and not lost in a fight, so its death effect is kept from running.
        manager().Execute(cCommandGearDestroy{.Team = gear.Team, .InstId = gear.InstId, .RunDeathEffect = false});
        manager().Execute(cCommandPlayerPlayGearFromDeck{.Team = gear.Team});
    }
};

RULE_CLASS(cSpellInst996, cUntargetedSpell) {
    void ExecuteSpell() override {
        Draw(1, Own());
        // The drawn card counts already: 3 cards against 5 become 4 and bring the summon, while 4
        // become 5 and do not.
        if (Battle().Player(Own()).Hand.size() < Battle().Player(Enemy()).Hand.size()) Summon(1048, {Own(), -1});
    }
};

// Hurts the enemy hero, and draws from the enemy's deck.
RULE_CLASS(cSpellInst1001, cUntargetedSpell) {
    void ExecuteSpell() override {
        HitHero(1, PHYSICAL, Enemy());
        // Team stays the one who draws, and FromOpponent only changes whose deck the card comes
        // from.
        manager().Execute(cCommandPlayerDrawCard{.NumCards = 1, .Team = Own(), .FromOpponent = true});
    }
};

}
CLASS_TABLE(tribes_spells_973_1001)
