#include "shapes.h"

namespace {

// Brings a little mana, more or less.
RULE_CLASS(cSpellInst86, cUntargetedSpell) {
    const int mMinMana = Int("MinMana"), mMaxMana = Int("MaxMana");
    void ExecuteSpell() override {
        if (Battle().InTutorial("LaneUsage")) return AddMana(mMaxMana, Own());
        const int mana{Random(mMinMana, mMaxMana)};
        AddMana(mana, Own());
    }
};

// Brings a flying creature down, then hurts it.
RULE_CLASS(cSpellInst87, cTargetedSpell<CREATURE, ENEMY>) {
    bool CanTargetCreature(cSlotPos at) const override { return LivingAt(at) && StatAt(at, FLYING) > 0; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        const int damage = Int("Damage");
        LivingAt(at)->SetAbilityValue(FLYING, 0);
        HitSlots(damage, PHYSICAL, at);
    }
};

// Destroys gear; its owner is paid for it, even when something protects it.
RULE_CLASS(cSpellInst88, cTargetedSpell<GEAR>) {
    bool CanTargetGear(const cGearInst&) const override { return true; }
    void ExecuteGearTargetSpell(cGearInst& gear) override {
        DestroyGear(gear);
        AddMana(2, gear.Team);
    }
};

// Takes two charges from the enemy hero.
RULE_CLASS(cSpellInst89, cUntargetedSpell) {
    void ExecuteSpell() override {
        for (int i = 0; i < 2; ++i)
            if (AddRandomCharge(-1, Enemy()) != 0) AddRandomCharge(1, Own());
    }
};

RULE_CLASS(cSpellInst90, cTargetedSpell<CREATURE>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        manager().Execute(cCommandCreatureSwitchAttackAndHealth{.Targets = at, .Source = this});
    }
};

// Hits whoever stands on the ground, on both sides.
RULE_CLASS(cSpellInst91, cUntargetedSpell) {
    void ExecuteSpell() override {
        HitSlots(Int("Damage"), PHYSICAL, {ALL, eTeam::None, ALL_QUORVANS, isGrounded});
    }
};

RULE_CLASS(cSpellInst92, cUntargetedSpell) {
    void ExecuteSpell() override { HitHero(Int("Damage"), UNAVOIDABLE, Enemy()); }
};

// Takes a random keyword from a creature, then hurts it.
RULE_CLASS(cSpellInst93, cTargetedSpell<CREATURE, EITHER, ENEMY>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        manager().Execute(cCommandCreatureRemoveAbilities{.Ability = NO_ABILITY, .Targets = at, .Source = this});
        HitSlots(Int("Damage"), UNAVOIDABLE, at);
    }
};

// Raises a corpse as another creature, on its own side.
RULE_CLASS(cSpellInst94, cTargetedSpell<CORPSE>) {
    bool CanTargetCorpse(cSlotPos) const override { return true; }
    void ExecuteCorpseTargetSpell(cSlotPos at) override { Summon(Int("CreatureId"), at); }
};

// Spares dark creatures, and hurts a hero less.
RULE_CLASS(cSpellInst95, cTargetedSpell<CREATUREORHERO, EITHER, ENEMY>) {
    bool CanTargetCreature(cSlotPos at) const override { return LivingAt(at) && LivingAt(at)->Quorvan != DARK; }
    bool CanTargetHero(eTeam) const override { return true; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override { HitSlots(Int("Damage"), MAGICAL, at); }
    void ExecuteHeroTargetSpell(eTeam team) override { HitHero(2, MAGICAL, team); }
};

RULE_CLASS(cSpellInst96, cUntargetedSpell) {
    void ExecuteSpell() override {
        HitHero(Int("Damage"), MAGICAL, Enemy());
        AddMana(Int("Mana"), Enemy());
    }
};

// Destroys some cheap gear of the enemy's.
RULE_CLASS(cSpellInst97, cUntargetedSpell) {
    void ExecuteSpell() override {
        std::vector<cGearInst*> cheap;
        for (cGearInst* gear : Battle().GearMgr.GetAllGearForTeam(Enemy()))
            if (gear->ManaCost <= 4) cheap.push_back(gear);
        if (const cGearInst* gear = PickOne(cheap)) DestroyGear(*gear);
    }
};

RULE_CLASS(cSpellInst98, cStrikingSpell) {};

RULE_CLASS(cSpellInst99, cTargetedSpell<CREATUREORHERO, EITHER, ENEMY>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override { HitSlots(Int("Damage"), MAGICAL, at); }
    void ExecuteHeroTargetSpell(eTeam team) override { HitHero(Int("Damage"), MAGICAL, team); }
};

RULE_CLASS(cSpellInst100, cTargetedSpell<CORPSE>) {
    void ExecuteCorpseTargetSpell(cSlotPos at) override {
        RemoveCorpse(at);
        HealHero(1, Own());
    }
};

}
CLASS_TABLE(spells_86_100)
