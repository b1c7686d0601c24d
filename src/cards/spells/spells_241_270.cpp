/*
 * Carries out spells that mend, strengthen, weaken or raise creatures, along with a few that serve
 * the hero. Targeted classes test a candidate in a CanTarget method and act on it in the matching
 * Execute method, which may then rely on what the test made sure of. Untargeted ones gather what
 * they need from the battle inside ExecuteSpell(). Effects are applied one after another, so a
 * later step sees what an earlier one has done.
 */
#include "shapes.h"

namespace {

// Frees a creature from one kind of harm, and heals it a little.
RULE_CLASS(cSpellInst241, cTargetedSpell<CREATURE, EITHER, FRIENDLY>) {
    // The null test guards the dereference behind it, so an empty slot is refused and not read.
    bool CanTargetCreature(cSlotPos at) const override { return LivingAt(at) && isHarmed(*LivingAt(at)); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        manager().Execute(cCommandCreatureRemoveStatusEffects{1, NEGATIVE_EFFECTS, at});
        HealSlots(1, at);
    }
};

RULE_CLASS(cSpellInst242, cTargetedSpell<CREATURE, EITHER, FRIENDLY>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override { Give({{ARMOR, 1}}, at); }
};

RULE_CLASS(cSpellInst243, cTargetedSpell<CREATURE>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override { Give({{Name("Ability1"), Int("Amount1")}, {Name("Ability2"), Int("Amount2")}}, at); }
};

// Lays a corpse into an empty slot.
RULE_CLASS(cSpellInst244, cTargetedSpell<CREATURE_SLOT>) {
    bool CanTargetCreatureSlot(cSlotPos at) const override { return IsEmpty(at); }
    void ExecuteCreatureSlotTargetSpell(cSlotPos at) override {
        // With Alive set to false the creature is put down as a corpse at once, without having to
        // die first.
        manager().Execute(cCommandSlotPutCreatureInSlot{.CreatureDefId = Int("CreatureID"), .At = at, .Alive = false});
    }
};

// Raises random corpses where they lie.
RULE_CLASS(cSpellInst245, cUntargetedSpell) {
    // Counts the corpses of both sides, as the gathering below does, so the spell can't be cast
    // when there is nothing to raise.
    bool CanCastNoTargetSpell() const override { return CountCorpses(eTeam::None) > 0; }
    void ExecuteSpell() override {
        std::vector<cSlotPos> left;
        for (int i = 0; i < CREATURE_SLOTS; ++i)
            for (eTeam team : TEAMS)
                if (CorpseAt({team, i})) left.push_back({team, i});
        // Each chosen place is struck from the list, so none is raised twice. With 2 corpses and 3
        // to raise, the loop ends after 2; the test for an empty list is also what allows the pick
        // to be dereferenced.
        for (int rest = Int("CorpsesToRaise"); rest > 0 && !left.empty(); --rest) {
            const cSlotPos at = *PickOne(left);
            std::erase(left, at);
            Summon(Int("CreatureID"), at);
        }
    }
};

RULE_CLASS(cSpellInst246, cUntargetedSpell) {
    void ExecuteSpell() override { Give({{Name("Ability"), Int("Amount")}}, {TEAM, Enemy()}); }
};

RULE_CLASS(cSpellInst247, cGivingSpell<EITHER, ENEMY>) {};
RULE_CLASS(cSpellInst258, cGivingSpell<EITHER, FRIENDLY>) {};

// A mystical creature grows with the number of its companions.
RULE_CLASS(cSpellInst248, cTargetedSpell<CREATURE, FRIENDLY>) {
    bool CanTargetCreature(cSlotPos at) const override { return at.Team == Own() && LivingAt(at) && LivingAt(at)->Quorvan == MYSTICAL; }
    // The count takes in the target itself: with three creatures on the side and an Attack of 1,
    // it gains 3.
    void ExecuteCreatureTargetSpell(cSlotPos at) override { Give({{ATTACKUP, Count(Own()) * Int("Attack")}}, at); }
};

// Pays a charge to make cards cheaper.
RULE_CLASS(cSpellInst249, cTargetedSpell<HERO_ABILITY, FRIENDLY>) {
    // AsCharge() can give null, so it is tested before the charges are read. Asking for more than
    // 0 makes sure that the one charge taken below is there.
    bool CanTargetHeroAbility(const cHeroAbility& ability) const override { return ability.Team == Own() && ability.AsCharge() && ability.AsCharge()->Charges > 0; }
    void ExecuteHeroAbilityTargetSpell(cHeroAbility& ability) override {
        AddCharges(-1, ability.Team, ability.AbilityIndex);
        AddGlobalEffect(cGlobalEffectCostReducer(1, Own(), {.Amount = Int("CostModifier"), .Uses = Int("MaxSpells")}));
    }
};

RULE_CLASS(cSpellInst250, cTargetedSpell<CORPSE, ENEMY>) {
    void ExecuteCorpseTargetSpell(cSlotPos at) override {
        RemoveCorpse(at);
        HitHero(Int("Damage"), MAGICAL, Enemy());
    }
};

RULE_CLASS(cSpellInst251, cStrikingSpell) {};

RULE_CLASS(cSpellInst252, cUntargetedSpell) {
    void ExecuteSpell() override {
        // The keyword comes before the damage, so one that bears on damage already counts for this
        // hit.
        Give({{Name("Ability"), Int("Amount")}}, {TEAM, Enemy()});
        HitSlots(Int("Damage"), MAGICAL, {TEAM, Enemy()});
    }
};

RULE_CLASS(cSpellInst253, cUntargetedSpell) {
    void ExecuteSpell() override { AddGlobalEffect(cGlobalEffectBuffNextCreature(Own(), ATTACKUP, Int("Attack"), GOOD_ALLIANCE)); }
};

RULE_CLASS(cSpellInst254, cTargetedSpell<CREATURE, EITHER, ENEMY>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        HitSlots(Int("Damage"), PHYSICAL, at);
        Give({{WEAKENED, 1}}, at);
    }
};

// A mana for each creature, and one more when any of them is ancient.
RULE_CLASS(cSpellInst255, cUntargetedSpell) {
    // The extra mana comes once, however many ancients there are: four creatures, two of them
    // ancient, give 5 and not 6. An empty battlefield gives 0.
    void ExecuteSpell() override { AddMana(Count(eTeam::None) + (Count(eTeam::None, setOf({ANCIENT})) > 0 ? 1 : 0), Own()); }
};

RULE_CLASS(cSpellInst256, cTargetedSpell<CREATURE, EITHER, FRIENDLY>) {
    bool CanTargetCreature(cSlotPos at) const override { return LivingAt(at) && contains(EVIL_ALLIANCE, LivingAt(at)->Quorvan); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        Give({{ATTACKUP, Int("Attack")}}, at);
        // The dereference leans on CanTargetCreature(), which lets only living creatures through.
        // The attack goes to any evil target, the health to gnomes alone.
        if (cCreatureInst& creature = *LivingAt(at); creature.HasSubtype("gnome")) GiveTo(creature, {{HEALTH, 1}});
    }
};

RULE_CLASS(cSpellInst257, cUntargetedSpell) {
    // These are read once, when the instance is built, and not at the cast.
    const int mMinHeal = Int("MinHeal"), mMaxHeal = Int("MaxHeal");
    void ExecuteSpell() override {
        const int healing{Random(mMinHeal, mMaxHeal)};
        HealHero(healing, Own());
    }
};

RULE_CLASS(cSpellInst259, cUntargetedSpell) {
    void ExecuteSpell() override {
        manager().Execute(cCommandCreatureRemoveStatusEffects{1, NEGATIVE_EFFECTS, {TEAM, Own()}});
        HealSlots(1, {TEAM, Own()});
    }
};

// Trades up to four of a creature's keywords for strength.
RULE_CLASS(cSpellInst270, cTargetedSpell<CREATURE, EITHER, FRIENDLY>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        // The gain is the number of entries the command returns, not the sum of their strengths:
        // two keywords removed give 2 attack and 2 health, and a creature without any gains 0.
        const auto removed = int(manager().Execute(cCommandCreatureRemoveAbilities{.Ability = NO_ABILITY, .Targets = at, .Count = 4, .Source = this}).size());
        Give({{ATTACKUP, removed}, {HEALTH, removed}}, at);
    }
};

}
CLASS_TABLE(spells_241_270)
