/*
 * Holds the rules of spells that mostly deal in charges, factions and trades, where one side pays
 * for what it gains. Each class first limits its targets, if it has any, and then carries out its
 * effect on the battle through shared helpers and manager commands. Many effects hang on a result
 * or a comparison, so the place of that check before or after a hit decides what it sees. Summons
 * with a slot index of -1 name a side but no particular slot.
 */
#include "shapes.h"

namespace {

RULE_CLASS(cSpellInst949, cUntargetedSpell) {
    // The set of factions narrows the team target, so the caster's other creatures get nothing.
    void ExecuteSpell() override { Give({{RECYCLE, 2}}, {TEAM, Own(), setOf({ALCHEMY})}); }
};

// Twice as hard against what flies.
RULE_CLASS(cSpellInst950, cTargetedSpell<CREATURE, BOTH, ENEMY>) {
    bool CanTargetCreature(cSlotPos) const override { return true; }
    // The creature is dereferenced to see how it stands, so the slot must hold a living one.
    // Something grounded takes 2, anything else 4.
    void ExecuteCreatureTargetSpell(cSlotPos at) override { HitSlots(isGrounded(*LivingAt(at)) ? 2 : 4, PHYSICAL, at); }
};

RULE_CLASS(cSpellInst951, cTargetedSpell<CREATURE, BOTH, FRIENDLY>) {
    bool CanTargetCreature(cSlotPos) const override { return true; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override { Give({{VOLATILE, 4}}, at); }
};

RULE_CLASS(cSpellInst952, cTargetedSpell<GEAR, BOTH, ENEMY>) {
    bool CanTargetGear(const cGearInst&) const override { return true; }
    // The blow to the caster's own hero depends on the result, so gear that withstands the spell
    // costs no health.
    void ExecuteGearTargetSpell(cGearInst& gear) override { if (DestroyGear(gear)) HitHero(2, PHYSICAL, Own()); }
};

// A tonic for an own alchemical creature, poison for an enemy.
RULE_CLASS(cSpellInst953, cTargetedSpell<CREATURE, BOTH>) {
    // An enemy slot passes without a look at its creature. An own one must hold a living creature
    // of ALCHEMY, and it is tested for null before its faction is read.
    bool CanTargetCreature(cSlotPos at) const override { return at.Team != Own() || (LivingAt(at) && LivingAt(at)->Quorvan == ALCHEMY); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        if (at.Team == Own()) Give({{ATTACKUP, 2}}, {SINGLETARGET, at, setOf({ALCHEMY})});
        else Give({{POISONED, 2}}, at);
    }
};

// Three random keywords. An artificer finds two charges as well.
RULE_CLASS(cSpellInst954, cTargetedSpell<CREATURE, BOTH>) {
    bool CanTargetCreature(cSlotPos) const override { return true; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        const cCreatureInst& creature = *LivingAt(at);
        for (int i = 0; i < 3; ++i) giveRandomKeyword(*this, at, true);
        // The charges go to the caster, even when the artificer belongs to the enemy.
        if (creature.HasSubtype("artificer"))
            for (int i = 0; i < 2; ++i) AddRandomCharge(1, Own());
    }
};

// Takes a creature apart, for its own side's use.
RULE_CLASS(cSpellInst955, cTargetedSpell<CREATURE, BOTH, ENEMY>) {
    bool CanTargetCreature(cSlotPos) const override { return true; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        // The buff has to be on the creature before it is destroyed below, or its death would find
        // no RECYCLE to work with. SourceTeam is the creature's side and not the caster's. The
        // lambda captures by reference, so it must not be kept beyond this call.
        manager().Execute(cCommandCreatureAddBuff{[&](cCreatureInst&) { return std::vector{cAbilityBuffInst{.Ability = RECYCLE, .Amount = 5, .SourceTeam = at.Team}}; }, at, this});
        HitSlots(1, DESTROY, at);
    }
};

// Charges for every ability. Whoever then has more of them ready also gets a companion.
RULE_CLASS(cSpellInst956, cUntargetedSpell) {
    void ExecuteSpell() override {
        AddCharges(2, Own());
        // The new charges are already in, so they can tip the scales: an ability they fill counts
        // as ready here. A tie, such as 2 against 2, brings no companion.
        if (Ready(Own()) > Ready(Enemy())) Summon(999, {Own(), -1}, true);
    }
    // An ability is ready when it holds its maximum of charges. AsCharge gives null for abilities
    // that do not work with charges, so it is tested first and those are not counted.
    std::ptrdiff_t Ready(eTeam team) const {
        return std::ranges::count_if(Battle().Hero(team).Abilities, [](const cHeroAbility* each) { return each->AsCharge() && each->AsCharge()->Charges == each->AsCharge()->MaxCharges; });
    }
};

RULE_CLASS(cSpellInst957, cSpellInst) {
    cSpellInst957() : cSpellInst(AOE_SLOT, BOTH, NoTarget) {}
    // A negative Amount lowers the cost, here by 3 for ANCIENT cards, and Uses limits it to one.
    void ExecuteSpell() override { AddGlobalEffect(cGlobalEffectCostReducer(1, Own(), {.Amount = -3, .Uses = 1, .Quorvans = setOf({ANCIENT})})); }
};

RULE_CLASS(cSpellInst958, cUntargetedSpell) {
    void ExecuteSpell() override { Give({{ATTACKUP, 1}, {HEALTH, 1}}, {TEAM, Own(), setOf({ANCIENT})}); }
};

RULE_CLASS(cSpellInst959, cUntargetedSpell) {
    void ExecuteSpell() override { AddCharges(-3, Enemy()); }
};

// A kill brings two charges.
RULE_CLASS(cSpellInst960, cTargetedSpell<CREATURE, BOTH>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        // The outcome is worked out before the hit, because afterwards there may be no living
        // creature left to ask. With 2 health, a predicted damage of 2 counts as a kill, while a
        // prediction of 1 does not.
        const bool isLethal = LivingAt(at)->PredictDamageDealt(2, PHYSICAL) >= LivingAt(at)->Health;
        HitSlots(2, PHYSICAL, at);
        if (isLethal)
            for (int i = 0; i < 2; ++i) AddRandomCharge(1, Own());
    }
};

RULE_CLASS(cSpellInst961, cUntargetedSpell) {
    void ExecuteSpell() override { destroyAllGear("relic"); }
};

// Fills an own ability, at the price of a health for each charge.
RULE_CLASS(cSpellInst962, cTargetedSpell<HERO_ABILITY, FRIENDLY>) {
    bool CanTargetHeroAbility(const cHeroAbility& ability) const override { return ability.Team == Own(); }
    void ExecuteHeroAbilityTargetSpell(cHeroAbility& ability) override {
        // The price follows what was really added and not the 3 asked for: an ability with room
        // for only 2 costs 2 health, and a full one costs none.
        const int added = AddCharges(3, ability.Team, ability.AbilityIndex);
        HitHero(added, PHYSICAL, Own());
    }
};

// Destroys a creature or gear, and leaves its side something in exchange.
RULE_CLASS(cSpellInst963, cTargetedSpell<CREATUREORGEAR, EITHER, ENEMY>) {
    bool CanTargetCreature(cSlotPos) const override { return true; }
    bool CanTargetGear(const cGearInst&) const override { return true; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        HitSlots(1, DESTROY, at);
        Compensate(at.Team);
    }
    void ExecuteGearTargetSpell(cGearInst& gear) override {
        DestroyGear(gear);
        Compensate(gear.Team);
    }
    // Serves both kinds of target. The team passed in is the one that lost something, so the
    // caster gets the summon only for destroying its own.
    void Compensate(eTeam team) {
        manager().Execute(cCommandBattleCheckState{});   // so that a dead creature makes room
        Summon(151, {team, -1}, true);
    }
};

// A heavy blow, and help for a side that is outnumbered.
RULE_CLASS(cSpellInst964, cTargetedSpell<CREATURE, BOTH, ENEMY>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        HitSlots(4, PHYSICAL, at);
        // A creature killed by the blow can still be in its slot, so those without health are left
        // out. Three enemies against two own creatures bring help, two against two do not.
        const auto enemies = Living(Enemy(), [](const cCreatureInst& each) { return each.Health > 0; }).size();
        if (int(enemies) > Count(Own())) Summon(151, {Own(), -1}, true);
    }
};

RULE_CLASS(cSpellInst965, cUntargetedSpell) {
    void ExecuteSpell() override {
        // It has to be a reference, since taking the card from a copy would leave it in the real
        // pile.
        auto& pile = Battle().Player(Own()).DiscardPile;
        // Places are gathered instead of cards, so that exactly the picked one can be taken out
        // even if the pile holds the same card twice. Without a dark creature there is no place,
        // and the hand stays as it is.
        const auto place = PickOne(placesOf(pile, [](const cCardDef& card) { return card.Quorvan == DARK && card.CardType == eCardType::CREATURE; }));
        if (place) AddToHand(takeFrom(pile, *place), Own());
    }
};

RULE_CLASS(cSpellInst966, cTargetedSpell<CREATURE, FRIENDLY>) {
    bool CanTargetCreature(cSlotPos at) const override { return at.Team == Own() && LivingAt(at) && LivingAt(at)->Quorvan == DARK; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        Give({{REASSEMBLE, 2}}, at);
        Give({{CURSED, 2}}, {OPPOSITE, at});
    }
};

RULE_CLASS(cSpellInst967, cTargetedSpell<HERO, BOTH>) {
    bool CanTargetHero(eTeam) const override { return true; }
    // Cards go one at a time, and the chosen hero may be the caster's own.
    void ExecuteHeroTargetSpell(eTeam team) override { for (int i = 0; i < 2; ++i) DiscardRandom(team); }
};

RULE_CLASS(cSpellInst968, cTargetedSpell<CREATURE, BOTH>) {
    bool CanTargetCreature(cSlotPos at) const override { return LivingAt(at) && contains(GOOD_ALLIANCE, LivingAt(at)->Quorvan); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override { HitSlots(2, UNAVOIDABLE, at); }
};

// Sacrifices an own creature: 2 health go from the other hero to this one.
RULE_CLASS(cSpellInst969, cTargetedSpell<CREATURE, FRIENDLY>) {
    bool CanTargetCreature(cSlotPos at) const override { return at.Team == Own(); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        HitSlots(1, DESTROY, at);
        // If something living is still in the slot, the sacrifice has failed and no health moves.
        if (LivingAt(at)) return;
        HitHero(2, UNAVOIDABLE, otherTeam(at.Team));
        HealHero(2, at.Team);
    }
};

RULE_CLASS(cSpellInst970, cUntargetedSpell) {
    void ExecuteSpell() override {
        HitHero(2, UNAVOIDABLE, Own());
        // No Uses are given here, unlike in cSpellInst957, so this spell sets no number of cards
        // itself.
        AddGlobalEffect(cGlobalEffectCostReducer(1, Own(), {.Amount = -2, .Quorvans = setOf({DARK})}));
    }
};

// Each side loses a creature, a piece of gear and a card.
RULE_CLASS(cSpellInst971, cUntargetedSpell) {
    void ExecuteSpell() override {
        // Each kind of loss is dealt to both sides before the next one begins, with the caster's
        // side first.
        for (eTeam team : {Own(), Enemy()}) HitSlots(1, DESTROY, {RANDOMFROMTEAM, team});
        // An InstId of -1 names no particular piece of gear.
        for (eTeam team : {Own(), Enemy()}) manager().Execute(cCommandGearDestroy{.Team = team, .InstId = -1});
        for (eTeam team : {Own(), Enemy()}) DiscardRandom(team);
    }
};

RULE_CLASS(cSpellInst972, cUntargetedSpell) {
    void ExecuteSpell() override {
        HitHero(3, UNAVOIDABLE, Enemy());
        // Health is compared after the hit. With 10 against 14 the enemy drops to 11 and the
        // summon comes; with 10 against 12 it drops to 9 and the caster is no longer behind.
        if (Battle().Hero(Own()).Health < Battle().Hero(Enemy()).Health) Summon(152, {Own(), -1}, true);
    }
};

}
CLASS_TABLE(tribes_spells_949_972)
