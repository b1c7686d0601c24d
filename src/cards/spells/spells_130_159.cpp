/*
 * Carries out battle spells, one class to a spell. A spell without a target does its work in
 * ExecuteSpell(); one with a target may narrow the choice in a CanTarget method, and acts in an
 * Execute method on the slot or gear it is handed. Many amounts are looked up by key through Int()
 * and Name(), so they lie outside the class. The classes change the battle through commands and
 * inherited helpers, and read what they need before the step that removes it.
 */
#include "shapes.h"

namespace {

// Burns everybody but the dark, faction after faction.
RULE_CLASS(cSpellInst130, cUntargetedSpell) {
    void ExecuteSpell() override {
        for (eQuorvans quorvan : {ANCIENT, MYSTICAL, LIGHT, NONE, ELEMENTAL, ALCHEMY}) HitSlots(3, MAGICAL, {ALL, eTeam::None, setOf({quorvan})});
    }
};

// Clears its side of corpses, and fills it.
RULE_CLASS(cSpellInst131, cUntargetedSpell) {
    void ExecuteSpell() override {
        // The corpses go first, so the command that adds the creatures meets the side without
        // them.
        removeCorpses(Own());
        manager().Execute(cCommandSlotAddCreature{Int("Creature"), {TEAM, Own()}});
    }
};

RULE_CLASS(cSpellInst132, cTargetedSpell<CREATURE, BOTH, ENEMY>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        HitSlots(Int("TargetDamage"), MAGICAL, at);
        // This hit is aimed by position and not by creature, so it is dealt whether or not the
        // target outlived the first one.
        HitSlots(Int("AdjacentDamage"), MAGICAL, {ADJACENT, at});
    }
};

RULE_CLASS(cSpellInst133, cTargetedSpell<GEAR, FRIENDLY>) {
    void ExecuteGearTargetSpell(cGearInst& gear) override { manager().Execute(cCommandGearCopy{Own(), gear, true}); }
};

// Freezes the enemy's creatures; their number hits the hero.
RULE_CLASS(cSpellInst134, cUntargetedSpell) {
    void ExecuteSpell() override {
        // The number is taken before anything changes: three creatures mean 3 damage to the hero.
        HitHero(Count(Enemy()), MAGICAL, Enemy());
        Give({{IMMOBILE, 1}}, {TEAM, Enemy()});
    }
};

RULE_CLASS(cSpellInst135, cSummoningSpell<ALL>) {};
RULE_CLASS(cSpellInst139, cSummoningSpell<TEAM>) {};

RULE_CLASS(cSpellInst136, cUntargetedSpell) {
    void ExecuteSpell() override { Give({{Name("Ability"), Int("Amount")}, {HEALTH, Int("Health")}}, {TEAM, Own()}); }
};

RULE_CLASS(cSpellInst137, cUntargetedSpell) {
    void ExecuteSpell() override { Draw(Int("Draw"), Own()); }
};

// Takes over a cheap enemy creature whose opposite slot is free.
RULE_CLASS(cSpellInst138, cTargetedSpell<CREATURE, ENEMY>) {
    bool CanTargetCreature(cSlotPos at) const override {
        const cCreatureInst* const creature = LivingAt(at);
        // The null test has to stay in front, as the next two read the creature. A cost of 3
        // passes, 4 does not. This override replaces the inherited check, which is therefore
        // called by name.
        return creature && creature->ManaCost <= 3 && !creature->IsDemigod() && cSpellInst::CanTargetCreature(at) && IsEmpty({otherTeam(at.Team), at.Slot});
    }
    void ExecuteCreatureTargetSpell(cSlotPos at) override { if (LivingAt(at)) takeOver(at, Own()); }
};

RULE_CLASS(cSpellInst140, cUntargetedSpell) {
    void ExecuteSpell() override {
        AddMana(Int("Mana"), Own());
        HealHero(Int("Heal"), Own());
        const bool isLesson = Battle().InTutorial("ControlDecks");      // which needs the second ability
        for (int i = 0; i < 2; ++i) {
            // Both ways hand out two charges. Outside the lesson each charge has its own random
            // call, so the two need not land on the same ability.
            if (isLesson) AddCharges(1, Own(), 1);
            else AddRandomCharge(1, Own());
        }
    }
};

RULE_CLASS(cSpellInst141, cUntargetedSpell) {
    // The call both removes the corpses and gives their number: 3 corpses at a Mana of 2 bring 6.
    void ExecuteSpell() override { AddMana(removeCorpses() * Int("Mana"), Own()); }
};

// Sacrifices an evil creature of its side: its attack hits the enemy hero, its health heals the own.
RULE_CLASS(cSpellInst142, cTargetedSpell<CREATURE, FRIENDLY>) {
    bool CanTargetCreature(cSlotPos at) const override { return at.Team == Own() && LivingAt(at) && contains(EVIL_ALLIANCE, LivingAt(at)->Quorvan); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        const cCreatureInst& victim = *LivingAt(at);
        // Both values are copied before the blow, because Health is read again after it to see
        // whether the creature really fell. A victim with 3 attack and 4 health deals 3 and heals
        // 4; one that survives brings nothing.
        const int health = victim.Health, attack = victim.Attack();
        HitSlots(1, DESTROY, at);
        if (victim.Health > 0) return;
        HitHero(attack, UNAVOIDABLE, Enemy());
        HealHero(health, Own());
    }
};

RULE_CLASS(cSpellInst143, cUntargetedSpell) {
    void ExecuteSpell() override { HitSlots(Int("Damage"), MAGICAL, {ALL}); }
};

// Raises an own corpse as something else, with the cost, attack and health of the card that lay there.
RULE_CLASS(cSpellInst144, cTargetedSpell<CORPSE, FRIENDLY>) {
    bool CanTargetCorpse(cSlotPos at) const override { return at.Team == Own(); }
    void ExecuteCorpseTargetSpell(cSlotPos at) override {
        // Looked up while the corpse still lies there, since the next line takes it away.
        const cCreatureCardDef& fallen = CorpseAt(at)->CreatureDef;
        RemoveCorpse(at);
        manager().Execute(cCommandSlotPutCreatureInSlot{.CreatureDefId = 343, .At = at, .ReassembleValue = 1, .ForcedManaCost = fallen.ManaCost});
        // One is subtracted for the point the raised body has already: a fallen card with 4 attack
        // and 5 health adds 3 and 4. The slot is checked because the command may leave no living
        // creature in it.
        if (cCreatureInst* const raised = LivingAt(at)) GiveTo(*raised, {{ATTACK, fallen.Attack - 1}, {HEALTH, fallen.Health - 1}}, false);
    }
};

RULE_CLASS(cSpellInst145, cUntargetedSpell) {
    cSpellInst145() { BanishWhenCast = true; }
    void ExecuteSpell() override { manager().Execute(cCommandBattleAddExtraTurn{.Team = Own()}); }
};

RULE_CLASS(cSpellInst157, cTargetedSpell<CREATURE, ENEMY>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override { Give({{SLOW, Int("SlowAmount")}}, at); }
};

RULE_CLASS(cSpellInst158, cTargetedSpell<CREATURE, FRIENDLY>) {
    bool CanTargetCreature(cSlotPos at) const override { return at.Team == Own(); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override { Give({{ATTACKUP, 2}, {HEALTH, 1}, {INTIMIDATE, 1}}, at); }
};

RULE_CLASS(cSpellInst159, cUntargetedSpell) {
    void ExecuteSpell() override { Give({{Name("Ability"), Int("Amount"), 1}, {ATTACKUP, Int("Attack"), 1}}, {TEAM, Own()}); }
};

}
CLASS_TABLE(spells_130_159)
