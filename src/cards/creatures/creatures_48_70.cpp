/*
 * Many of these creatures take their numbers from named card values, through Int, Name, Kinds and
 * Factions, so the code fixes the shape of a rule and the card its strength. Some classes are
 * empty because a shared base or template already holds their rule. The others add to abilities or
 * costs while alive, act on entering, or answer the moment when an attack begins. That last event
 * is reported for other attackers too, so each such trigger first checks that it is the one
 * attacking.
 */
#include "shapes.h"

namespace {

// Hits the enemy hero with every attack, whatever it strikes.
RULE_CLASS(cCreatureInst48, cCreatureInst) {
    cCreatureInst48() { HasOnAttackTrigger = true; }
    void Trigger_CreatureAttacking(cCreatureInst& creature, cSlotPos) override {
        if (!IsMe(creature)) return;
        HitHero(Int("Damage"), PHYSICAL, Enemy());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst49, cHeroHitter<PHYSICAL>) {};

// These three have no code of their own; what they do comes from the shared base.
RULE_CLASS(cCreatureInst50, cNeighbourLender) {};
RULE_CLASS(cCreatureInst58, cNeighbourLender) {};
RULE_CLASS(cCreatureInst60, cNeighbourLender) {};

// Its neighbours have one more, also as they are destroyed.
RULE_CLASS(cCreatureInst52, cCreatureInst) {
    const eAbilities mAbility = Name("Ability");
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        // A neighbour that has just been destroyed still counts, so the bonus does not vanish
        // while its destruction is being dealt with. Other dead creatures get nothing.
        return name == mAbility && IsAlive && (creature.IsAlive || creature.WasJustDestroyed) && IsCreatureAdjacent(creature) ? 1 : 0;
    }
};

// Feeds on corpses, and on company of its kind.
RULE_CLASS(cCreatureInst54, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        // The corpses are counted for both sides, the skeletons only for its own: 3 corpses and 2
        // skeletons give 5 attack.
        return name == ATTACK && IsAlive && IsMe(creature) ? CountCorpses(eTeam::None) + Count(Own(), "skeleton") : 0;
    }
};

// Breathes on all enemies when it attacks.
RULE_CLASS(cCreatureInst55, cCreatureInst) {
    cCreatureInst55() { HasOnAttackTrigger = true; }
    void Trigger_CreatureAttacking(cCreatureInst& creature, cSlotPos) override {
        // A creature with no health left does not breathe, even if its attack is still reported.
        if (!IsMe(creature) || Health <= 0) return;
        HitSlots(Int("Damage"), MAGICAL, {TEAM, Enemy()});
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst56, cCreatureInst) {
    cCreatureInst56() { AlwaysPlayOpposed = true; }
    void Effect_ThisEnter() override {
        HitSlots(Int("Damage"), MAGICAL, Opposed());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst57, cWildElemental<2>) {};

RULE_CLASS(cCreatureInst59, cCreatureInst) {
    const int mHealth = Int("Health");
    cCreatureInst59() { mShouldFavourMiddle = true; }
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        // Only creatures next to it gain, and the amount is worked out at each query, so one that
        // moves away loses it.
        return name == HEALTH && IsAlive && IsCreatureAdjacent(creature) ? mHealth : 0;
    }
};

// Changes its hero's mana with each card that the enemy plays.
RULE_CLASS(cCreatureInst61, cCreatureInst) {
    cCreatureInst61() { mShouldFavourMiddle = true; }
    void Trigger_PlayerPlayedCard(const cCardDef&, eTeam team) override {
        // The amount comes from the card and is read at each trigger; cards of its own player
        // change nothing.
        if (IsAlive && team != Own()) AddMana(Int("Mana"), Own());
    }
};

// Brings a creature to each side of it.
RULE_CLASS(cCreatureInst62, cCreatureInst) {
    cCreatureInst62() { mShouldFavourMiddle = true; }
    void Effect_ThisEnter() override {
        // ADJACENT is measured from its own slot, so it has to be in place before this runs.
        manager().Execute(cCommandSlotAddCreature{Int("Creature"), {ADJACENT, Here()}});
        NotifyUsedTurnEffect();
    }
};

// Changes what its side's cards of a kind cost.
RULE_CLASS(cCreatureInst63, cCreatureInst) {
    const cCardTypes mTypes = Kinds("Type");
    const int mCostModifier = Int("CostModifier");
    int Modifier_CardCost(const cCardDef& card, eTeam team) const override {
        // The modifier is signed: -1 makes a card for 3 cost 2, while a positive value makes it
        // dearer. A card of a type outside the list keeps its cost.
        return IsAlive && team == Own() && contains(mTypes, card.CardType) ? mCostModifier : 0;
    }
};

RULE_CLASS(cCreatureInst64, cCreatureInst) {
    void Trigger_PlayerPlayedCard(const cCardDef& card, eTeam team) override {
        // The two cases are joined, so gear that is also ALCHEMY still gives just 1 attack.
        if (IsAlive && team == Own() && (card.Quorvan == ALCHEMY || card.CardType == eCardType::GEAR)) GiveTo(*this, {{ATTACKUP, 1}});
    }
};

// Nothing but itself destroys it.
RULE_CLASS(cCreatureInst65, cCreatureInst) {
    cCreatureInst65() { mShouldFavourMiddle = true; }
    bool Condition_CanCreatureBeDestroyed(const cCreatureInst& creature) const override { return !IsMe(creature); }
};

// Nobody heals on the enemy's side.
RULE_CLASS(cCreatureInst66, cCreatureInst) {
    // Heroes and creatures are asked about separately, so the ban needs both methods. Once this
    // creature is dead, both allow healing again.
    bool Condition_CanHeroHeal(eTeam team) const override { return !IsAlive || team == Own(); }
    bool Condition_CanCreatureHeal(const cCreatureInst& creature) const override { return !IsAlive || creature.Team == Own(); }
};

RULE_CLASS(cCreatureInst67, cCreatureInst) {
    void Effect_ThisEnter() override {
        // No team is named, so its own side is not spared.
        HitSlots(Int("Damage"), MAGICAL, {ALLOTHER});
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst68, cFoeOf<DARK>) {};

RULE_CLASS(cCreatureInst69, cCreatureInst) {
    void Effect_ThisEnter() override {
        // Chosen by faction instead of side, so friends of a listed faction are hit as well.
        HitSlots(Int("Damage"), MAGICAL, {ALL, eTeam::None, Factions("Quorvan")});
        NotifyUsedTurnEffect();
    }
};

// Reckless: it never defends, and each of its attacks costs its hero 1 health.
RULE_CLASS(cCreatureInst70, cCreatureInst) {
    cCreatureInst70() { HasOnAttackTrigger = true; }
    bool Condition_CanCreatureDefend(const cCreatureSlotInst& slot) const override { return !Holds(slot); }
    void Trigger_CreatureAttacking(cCreatureInst& creature, cSlotPos) override {
        // Its hero pays only for an attack by this creature, and only while it has health left.
        if (!IsMe(creature) || Health <= 0) return;
        HitHero(1, PHYSICAL, Own());
        NotifyUsedTurnEffect();
    }
};

}
CLASS_TABLE(creatures_48_70)
