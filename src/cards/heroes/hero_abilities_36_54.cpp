/*
 * Defines a set of hero abilities built around deaths, corpses, stolen or copied cards and small
 * boosts. CanTarget methods decide what may be chosen, and Use methods carry out the effect and
 * report it. Those that accept both creatures and gear have a method for each, which meet in a
 * private helper for the shared bookkeeping. Targets arrive as slot positions, which stay valid
 * when the creature in them dies or moves, so a creature needed after such a step is looked up
 * again.
 */
#include "shapes.h"
#include "eHeroStatistics.h"

using namespace eHeroStatistics;

namespace {

// Finds something useful in whatever dies this turn, on either side.
RULE_CLASS(cHeroAbilityNew_36, cArmedAbility) {
    // The arguments are ignored on purpose of the effect: whose creature or gear died makes no
    // difference, only that something did.
    void Trigger_CreatureDeath(cCreatureInst&, cSlotPos) override { DoEffect(); }
    void Trigger_GearDeath(cGearInst&) override { DoEffect(); }
private:
    void DoEffect() {
        // Nothing here ends the armed state, so each further death while it lasts rolls again.
        if (!mIsActive) return;
        // The amount may be 0, and then nothing is found, though the use is still reported.
        const int amount{Random(0, 2)};
        const int kind{Random(0, 2)};
        if (kind == 0) HealHero(amount, Own());
        if (kind == 1) AddMana(amount, Own());
        // Charges are handed out one by one, so an amount of 2 can reach two different abilities.
        if (kind == 2)
            for (int i = 0; i < amount; ++i) AddRandomCharge(1, Own());
        NotifyAbilityUsed();
    }
};

RULE_CLASS(cHeroAbilityNew_37, cTargetedAbility<HERO_ABILITY, ENEMY>) {
    bool CanTargetHeroAbility(const cHeroAbility& ability) const override {
        // The order matters: an ability without charges yields null from AsCharge, which has to be
        // ruled out before Charges is read. At least one charge must be left to take.
        return ability.Team == Enemy() && ability.AsCharge() && ability.AsCharge()->Charges > 0;
    }
    void UseAbilityHeroAbilityTarget(cHeroAbility& ability) override {
        NotifyAbilityUsed();
        AddCharges(-1, ability.Team, ability.AbilityIndex);
    }
};

RULE_CLASS(cHeroAbilityNew_38, cGivingAbility<ENEMY, cGift{POISONED}>) {};

RULE_CLASS(cHeroAbilityNew_39, cUntargetedAbility) {
    void UseAbilityNoTarget() override {
        NotifyAbilityUsed();
        // The blow to the hero replaces the discard when there is no card to lose; the two never
        // happen together.
        if (Battle().Player(Enemy()).Hand.empty()) HitHero(2, PHYSICAL, Enemy());
        else DiscardRandom(Enemy());
    }
};

// Can never be used: there is nothing at which it may be aimed.
RULE_CLASS(cHeroAbilityNew_40, cTargetedAbility<HERO_ABILITY, EITHER, ENEMY>) {
    bool CanTargetHeroAbility(const cHeroAbility&) const override { return false; }
};

// Takes a card from the enemy's hand.
RULE_CLASS(cHeroAbilityNew_41, cUntargetedAbility) {
    void UseAbilityNoTarget() override {
        // The discard command returns the card it removed, and that goes straight into the own
        // hand. The check comes first because an empty hand has nothing to pass on.
        if (!Battle().Player(Enemy()).Hand.empty())
            AddToHand(manager().Execute(cCommandPlayerDiscardCard{.HandIndex = -1, .Team = Enemy(), .Banish = true}), Own());
        NotifyAbilityUsed();
    }
};

// Takes something cheap from the enemy: of gear a copy, before the original is destroyed.
RULE_CLASS(cHeroAbilityNew_42, cTargetedAbility<CREATUREORGEAR, ENEMY>) {
    // A creature crosses to the slot with the same number, so that one must be free: taking from
    // enemy slot 2 needs own slot 2 empty. Gear is limited by cost alone.
    bool CanTargetCreature(cSlotPos at) const override { return StatAt(at, MANACOST) <= 4 && IsEmpty({Own(), at.Slot}); }
    bool CanTargetGear(const cGearInst& gear) const override { return gear.ManaCost <= 4; }
    void UseAbilityCreatureTarget(cSlotPos at) override {
        // A null result means the creature was not taken over, and then no statistic is counted.
        if (const cCreatureInst* taken = takeOver(at, Own())) CountEpic(*taken);
        NotifyAbilityUsed();
    }
    void UseAbilityGearTarget(cGearInst& gear) override {
        manager().Execute(cCommandGearCopy{.CasterTeam = Own(), .Gear = gear});
        // Counted while the gear still exists, before the destruction below.
        CountEpic(gear);
        // The original may have left play by now, so this is asked again. It goes without its
        // death effect and without reaching the discard pile, so its owner gains nothing from the
        // loss.
        if (gear.IsInPlay())
            manager().Execute(cCommandGearDestroy{.Team = gear.Team, .InstId = gear.InstId, .AddToDiscardPile = false, .RunDeathEffect = false});
        NotifyAbilityUsed();
    }
private:
    void CountEpic(const cRuleObject& taken) {
        if (taken.Card->Rarity == eRarities::EPIC) CountStat(HERO_SPECIFIC_5);
    }
};

RULE_CLASS(cHeroAbilityNew_43, cGivingAbility<FRIENDLY, cGift{ATTACKUP}>) {};

// Puts a burden where a corpse lay.
RULE_CLASS(cHeroAbilityNew_44, cTargetedAbility<CORPSE, EITHER, ENEMY>) {
    void UseAbilityCorpseTarget(cSlotPos at) override {
        // The corpse has to go first, because the summoned creature takes that very slot.
        RemoveCorpse(at);
        Summon(329, at);
        NotifyAbilityUsed();
    }
};

// Turns a corpse into a helper, if there is room or will be.
RULE_CLASS(cHeroAbilityNew_45, cTargetedAbility<CORPSE>) {
    // An own corpse always qualifies, since removing it frees its slot. For an enemy corpse, at
    // least one own slot must be without a corpse.
    bool CanTargetCorpse(cSlotPos at) const override { return at.Team == Own() || CountCorpses(Own()) < CREATURE_SLOTS; }
    void UseAbilityCorpseTarget(cSlotPos at) override {
        RemoveCorpse(at);
        Summon(712, {Own(), -1});
        NotifyAbilityUsed();
    }
};

RULE_CLASS(cHeroAbilityNew_46, cUntargetedAbility) {
    void UseAbilityNoTarget() override {
        NotifyAbilityUsed();
        HitSlots(2, PHYSICAL, {TEAM, Enemy(), ALL_QUORVANS, isGrounded});
    }
};

// Improves a creature with a random keyword. The last one that it could get never comes.
RULE_CLASS(cHeroAbilityNew_47, cTargetedAbility<CREATURE, EITHER, FRIENDLY>) {
    void UseAbilityCreatureTarget(cSlotPos at) override {
        NotifyAbilityUsed();
        std::vector<eAbilities> keywords = GetAbilitiesToGain(*LivingAt(at));
        keywords.pop_back();
        const eAbilities keyword = *PickOne(keywords);
        // Records which keyword was picked, as one bit for each kind, so getting the same one
        // twice adds nothing new.
        MarkStatBits(HERO_SPECIFIC_1, abilityStatisticBit(keyword));
        Give({{keyword, 1}, {ATTACKUP, 1}}, at);
        LivingAt(at)->AddSubtype("construct");
    }
};

// Copies a creature or gear to its side, with the effect of entering.
RULE_CLASS(cHeroAbilityNew_48, cTargetedAbility<CREATUREORGEAR>) {
    bool CanTargetCreature(cSlotPos at) const override { return CountCorpses(Own()) < CREATURE_SLOTS && StatAt(at, MANACOST) <= 6; }
    bool CanTargetGear(const cGearInst& gear) const override { return gear.GearDef.ManaCost <= 6; }
    void UseAbilityCreatureTarget(cSlotPos at) override {
        // The copy is marked as a token, which also keeps cHeroAbilityNew_50 from making a card of
        // it.
        manager().Execute(cCommandSlotCopyCreature{.Creature = *LivingAt(at), .At = {Own(), -1}, .RunEnterEffect = true, .Notify = true,
            .ExtraSubtypes = {"token"}});
        Finish(at.Team);
    }
    void UseAbilityGearTarget(cGearInst& gear) override {
        manager().Execute(cCommandGearCopy{.CasterTeam = Own(), .Gear = gear, .RunEnterEffect = true});
        Finish(gear.Team);
    }
private:
    // Takes the side of the original, not of the copy, which is always own; only copies of enemy
    // things are counted.
    void Finish(eTeam owner) {
        if (owner == Enemy()) CountStat(HERO_SPECIFIC_3);
        NotifyAbilityUsed();
    }
};

// Raises an enemy corpse to fight on its own side.
RULE_CLASS(cHeroAbilityNew_49, cTargetedAbility<CORPSE, ENEMY>) {
    // The corpse is moved across before it rises, so an empty own slot is required.
    bool CanTargetCorpse(cSlotPos at) const override { return at.Team == Enemy() && !EmptySlots(Own()).empty(); }
    void UseAbilityCorpseTarget(cSlotPos at) override {
        NotifyAbilityUsed();
        const std::optional<cSlotPos> to = PickOne(EmptySlots(Own()));
        // Whether the corpse may be stolen is not part of the targeting test, so it is settled
        // here, before anything moves.
        if (!to || !manager().Condition_CanCreatureBeStolen(Battle().Slot(at))) return;
        // The swap carries the corpse over first, and the summon then raises what lies in the new
        // slot. With own slots 1 and 4 empty and 4 picked, the corpse goes to 4 and rises there.
        manager().Execute(cCommandSlotSwapCreature{at, *to});
        Summon(-1, *to, true);
        cCreatureInst* raised = Battle().Slot(*to).Creature();
        // The raising can fail, and then there is no creature to change.
        if (!raised) return;
        raised->Quorvan = DARK;
        Give({{REASSEMBLE, 1}}, *to);
        raised->CalculateSummoningSickness();
        raised->NotifyUsedTurnEffect();
    }
};

// Makes a second card of something cheap that it has in play.
RULE_CLASS(cHeroAbilityNew_50, cTwiceATurn<cTargetedAbility<CREATUREORGEAR>>) {
    bool CanTargetCreature(cSlotPos at) const override {
        // Both the side and the limit of 3 are checked here. Creatures show that they are tokens
        // by a subtype, gear by a flag in its definition.
        return at.Team == Own() && StatAt(at, MANACOST) <= 3 && !LivingAt(at)->HasSubtype("token");
    }
    bool CanTargetGear(const cGearInst& gear) const override { return gear.Team == Own() && gear.ManaCost <= 3 && !gear.GearDef.Token; }
    void UseAbilityCreatureTarget(cSlotPos at) override { CopyToHand(*LivingAt(at)); }
    void UseAbilityGearTarget(cGearInst& gear) override { CopyToHand(gear); }
private:
    void CopyToHand(const cRuleObject& original) {
        // Only the definition is passed on, so the new card carries none of the changes the
        // original has gathered in play, and the original stays where it is.
        AddToHand(original.DefId, Own());
        CountUse(HERO_SPECIFIC_3);
        NotifyAbilityUsed();
    }
};

RULE_CLASS(cHeroAbilityNew_51, cTargetedAbility<HERO>) {
    void UseAbilityHeroTarget(eTeam team) override {
        // The chosen hero decides whose discard pile is used, but the card comes to the own hand
        // either way.
        manager().Execute(cCommandPlayerRemoveCardsFromDiscardPile{.Team = team, .Amount = 1, .ToHandOf = Own()});
        AddMana(3, Own());
        NotifyAbilityUsed();
    }
};

RULE_CLASS(cHeroAbilityNew_52, cUntargetedAbility) {
    void UseAbilityNoTarget() override {
        HitSlots(1, PHYSICAL, {RANDOMCREATUREORHEROFROMTEAM, Enemy()});
        NotifyAbilityUsed();
    }
};

// Strengthens a creature, and a lonely one more.
RULE_CLASS(cHeroAbilityNew_53, cTargetedAbility<CREATURE, FRIENDLY>) {
    void UseAbilityCreatureTarget(cSlotPos at) override {
        GiveTo(*LivingAt(at), {{ATTACKUP, 1}});
        // The count includes the target itself, so 1 means it stands alone. Alone it gets +1
        // attack and +1 health; beside one other creature the count is 2 and it gets only the
        // attack.
        if (Count(Own()) <= 1) GiveTo(*LivingAt(at), {{HEALTH, 1}});
        NotifyAbilityUsed();
    }
};

RULE_CLASS(cHeroAbilityNew_54, cTargetedAbility<CREATURE, ENEMY>) {
    void UseAbilityCreatureTarget(cSlotPos at) override {
        HitSlots(2, PHYSICAL, at);
        // Uses the side of the slot, which is still known if the strike above killed the creature.
        HitHero(1, PHYSICAL, at.Team);
        NotifyAbilityUsed();
    }
};

}
CLASS_TABLE(hero_abilities_36_54)
