/*
 * Gives a group of spell cards their effects. The base of a rule class settles what the card is
 * aimed at, a CanTarget override narrows the legal targets, and the Execute override of the same
 * kind does the work. That work goes through short helpers such as HitSlots, Give and
 * DiscardRandom, or as a command straight to manager(). The classes hold no state of their own.
 */
#include "shapes.h"

namespace {

RULE_CLASS(cSpellInst1031, cTargetedSpell<CREATURE, EITHER, ENEMY>) {
    // LivingAt can give null, so it is tested before the creature is read.
    bool CanTargetCreature(cSlotPos at) const override { return LivingAt(at) && (LivingAt(at)->Quorvan == ALCHEMY || LivingAt(at)->HasSubtype("construct")); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override { HitSlots(0, DESTROY, at); }
};

// A charge, and a second one for an ancient hero.
RULE_CLASS(cSpellInst1032, cUntargetedSpell) {
    void ExecuteSpell() override {
        AddRandomCharge(1, Own());
        if (Battle().Hero(Own()).HeroDef->Quorvan == ANCIENT) AddRandomCharge(1, Own());
    }
};

RULE_CLASS(cSpellInst1033, cUntargetedSpell) {
    void ExecuteSpell() override { HealHero(Battle().Hero(Own()).HeroDef->Quorvan == LIGHT ? 3 : 2, Own()); }
};

// Small creatures of the good factions fill its side from the deck.
RULE_CLASS(cSpellInst1034, cSpellInst) {
    cSpellInst1034() : cSpellInst(AOE_SLOT, BOTH, NoTarget) {}
    void ExecuteSpell() override {
        for (int i = 0; i < CREATURE_SLOTS; ++i) {
            const cSlotPos at{Own(), i};
            if (!IsEmpty(at)) continue;
            manager().Execute(cCommandPlayerPlayCreatureFromDeck{.At = at, .Quorvans = GOOD_ALLIANCE, .MaxMana = 3});
            // The command may leave the slot empty, so the slot is read again and tested before
            // the newcomer's sickness is worked out.
            if (cCreatureInst* entered = Battle().Slot(at).Creature()) entered->CalculateSummoningSickness();
        }
    }
};

RULE_CLASS(cSpellInst1035, cTargetedSpell<CREATURE, EITHER, ENEMY>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        // The abilities go first, so that whatever was removed can no longer bear on the damage.
        manager().Execute(cCommandCreatureRemoveAbilities{.Ability = NO_ABILITY, .Targets = at, .Source = this});
        HitSlots(Int("Damage"), PHYSICAL, at);
    }
};

RULE_CLASS(cSpellInst1036, cTargetedSpell<CREATURE>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override { Give({{INVOKED, 1}, {ALLEGIANT, 1}, {BURN, 1}}, at); }
};

RULE_CLASS(cSpellInst1037, cTargetedSpell<CREATURE, EITHER, ENEMY>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        HitSlots(Int("Damage"), UNAVOIDABLE, at);
        Give({{WEAKENED, 3}}, at);
    }
};

RULE_CLASS(cSpellInst1038, cTargetedSpell<HERO, EITHER, ENEMY>) {
    void ExecuteHeroTargetSpell(eTeam team) override { for (int i = 0; i < 3; ++i) DiscardRandom(team); }
};

// A kill also costs the owner a card.
RULE_CLASS(cSpellInst1039, cTargetedSpell<CREATURE, EITHER, ENEMY>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        // Asked before the hit, while the creature is still there to be read. Amount and type must
        // match the hit below: a predicted 1 against 1 health costs a card, against 2 health it
        // does not.
        if (LivingAt(at)->PredictDamageDealt(1, UNAVOIDABLE) >= LivingAt(at)->Health) DiscardRandom(at.Team);
        HitSlots(1, UNAVOIDABLE, at);
    }
};

// A spark. An elemental hero throws two.
RULE_CLASS(cSpellInst1040, cTargetedSpell<CREATURE, EITHER, ENEMY>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        HitSlots(1, MAGICAL, at);
        // The second spark does not reuse the chosen slot but lets RANDOMFROMTEAM pick, so it may
        // land elsewhere.
        if (Battle().Hero(Own()).HeroDef->Quorvan == ELEMENTAL) HitSlots(1, MAGICAL, {RANDOMFROMTEAM, Enemy()});
    }
};

RULE_CLASS(cSpellInst1050, cTargetedSpell<CREATUREORGEAR, EITHER, ENEMY>) {
    bool CanTargetCreature(cSlotPos at) const override { return StatAt(at, MANACOST) <= 4; }
    bool CanTargetGear(const cGearInst& gear) const override { return gear.ManaCost <= 4; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        HitSlots(0, DESTROY, at);
        // Both kinds of target end with this state check, once the destruction is done.
        manager().Execute(cCommandBattleCheckState{});
    }
    void ExecuteGearTargetSpell(cGearInst& gear) override {
        DestroyGear(gear);
        manager().Execute(cCommandBattleCheckState{});
    }
};

RULE_CLASS(cSpellInst1051, cTargetedSpell<CREATURE, FRIENDLY>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override { Give({{HEALTH, 3}, {RESIST, 2}, {DUST, 1}}, at); }
};

}
CLASS_TABLE(ascend_spells_1031_1051)
