#include "shapes.h"

namespace {

// Destroys a creature or gear and everything else of its name.
RULE_CLASS(cSpellInst420, cTargetedSpell<CREATUREORGEAR, EITHER, ENEMY>) {
    bool CanTargetCreature(cSlotPos) const override { return true; }
    bool CanTargetGear(const cGearInst&) const override { return true; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        const std::string& name = LivingAt(at)->Card->CardName;
        eachLiving(eTeam::None, [&](const cCreatureInst& each) { if (each.Card->CardName == name) HitSlots(0, DESTROY, each.Here()); });
    }
    void ExecuteGearTargetSpell(cGearInst& gear) override {
        for (eTeam team : TEAMS) destroyGearWhere(team, [&](const cGearInst& each) { return each.Card->CardName == gear.Card->CardName; });
    }
};

// An own creature becomes an alchemical copy of one that costs the most.
RULE_CLASS(cSpellInst421, cTargetedSpell<CREATURE, FRIENDLY>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        int most = 0;
        for (const cCreatureInst* each : Living(eTeam::None)) most = std::max(most, each->ManaCost);
        const cCreatureInst* const model = PickOne(Living(eTeam::None, [&](const cCreatureInst& each) { return each.ManaCost >= most; }));
        manager().Execute(cCommandSlotCopyCreature{.Creature = *model, .At = at});
        Battle().Slot(at).Creature()->Quorvan = ALCHEMY;
    }
};

// Pierces armor, and tokens above all.
RULE_CLASS(cSpellInst429, cTargetedSpell<CREATURE>) {
    bool CanTargetCreature(cSlotPos) const override { return true; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        manager().Execute(cCommandSlotDamageTarget{.Source = this, .Amount = LivingAt(at)->HasSubtype("token") ? 5 : 2, .DamageType = PHYSICAL,
                                                   .Targets = at, .Piercing = true});
    }
};

// Sacrifices an own creature: its health heals the hero, its attack becomes mana.
RULE_CLASS(cSpellInst430, cTargetedSpell<CREATURE, FRIENDLY>) {
    bool CanTargetCreature(cSlotPos at) const override { return at.Team == Own(); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        const int health = StatAt(at, HEALTH), attack = StatAt(at, ATTACK), before = Count(Own());
        HitSlots(health, DESTROY, at);
        if (Count(Own()) >= before) return;
        HealHero(health, Own());
        AddMana(attack, Own());
    }
};

RULE_CLASS(cSpellInst431, cTargetedSpell<CREATURE>) {
    bool CanTargetCreature(cSlotPos at) const override { return LivingAt(at); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override { manager().Execute(cCommandPolymorphCreature{at, 2, this}); }
};

// Burns the card discarded last, for a spark at anybody.
RULE_CLASS(cSpellInst432, cTargetedSpell<CREATUREORHERO>) {
    bool CanTargetCreature(cSlotPos) const override { return HasFuel(); }
    bool CanTargetHero(eTeam) const override { return HasFuel(); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override { if (Burn()) HitSlots(1, MAGICAL, at); }
    void ExecuteHeroTargetSpell(eTeam team) override { if (Burn()) HitHero(1, MAGICAL, team); }
    bool HasFuel() const { return !Battle().Player(Own()).DiscardPile.empty(); }
    bool Burn() { return !manager().Execute(cCommandPlayerRemoveCardsFromDiscardPile{.Team = Own(), .Amount = 1}).empty(); }
};

// A creature that could attack does so at once.
RULE_CLASS(cSpellInst433, cTargetedSpell<CREATURE>) {
    cSpellInst433() { WaitForAttackAnimation = true; }
    bool CanTargetCreature(cSlotPos at) const override { return manager().Execute(cCommandCanCreatureAttack{Battle().Slot(at)}); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override { Battle().ForceCreatureSlotToAttack(at); }
};

// Robs an enemy grave: a card, and a mana, a health or a charge.
RULE_CLASS(cSpellInst434, cTargetedSpell<CORPSE, ENEMY>) {
    bool CanTargetCorpse(cSlotPos at) const override { return at.Team == Enemy(); }
    void ExecuteCorpseTargetSpell(cSlotPos at) override {
        RemoveCorpse(at);
        Draw(1, Own());
        const int found{Random(1, 3)};
        if (found == 1) AddMana(1, Own());
        if (found == 2) HealHero(1, Own());
        if (found == 3) AddRandomCharge(1, Own());
    }
};

RULE_CLASS(cSpellInst435, cTargetedSpell<CORPSE, FRIENDLY>) {
    bool CanTargetCorpse(cSlotPos at) const override { return at.Team == Own(); }
    void ExecuteCorpseTargetSpell(cSlotPos at) override {
        RemoveCorpse(at);
        Give({{ATTACKUP, 1}}, {ADJACENT, at});
    }
};

// Strengthens a creature at the expense of the one opposite.
RULE_CLASS(cSpellInst436, cTargetedSpell<CREATURE, FRIENDLY>) {
    bool CanTargetCreature(cSlotPos) const override { return true; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        GiveTo(*LivingAt(at), {{ATTACKUP, 2}});
        const cSlotPos opposed{otherTeam(at.Team), at.Slot};
        if (LivingAt(opposed)) LoseHealth(1, opposed);
    }
};

// Takes back the card that a hero's side discarded last, and brings 3 mana.
RULE_CLASS(cSpellInst437, cTargetedSpell<HERO>) {
    cSpellInst437() { BanishWhenCast = true; }
    bool CanTargetHero(eTeam) const override { return true; }
    void ExecuteHeroTargetSpell(eTeam team) override {
        manager().Execute(cCommandPlayerRemoveCardsFromDiscardPile{.Team = team, .Amount = 1, .ToHandOf = Own()});
        AddMana(3, Own());
    }
};

// A cheaper creature of the deck hurries to take a corpse's place.
RULE_CLASS(cSpellInst438, cTargetedSpell<CORPSE, FRIENDLY>) {
    bool CanTargetCorpse(cSlotPos at) const override { return at.Team == Own() && CorpseAt(at); }
    void ExecuteCorpseTargetSpell(cSlotPos at) override {
        const int cost = CorpseAt(at)->ManaCost;
        RemoveCreature(at);
        manager().Execute(cCommandPlayerPlayCreatureFromDeck{.At = at, .MaxMana = cost - 1});
        Give({{HASTE, 1}}, at);
    }
};

RULE_CLASS(cSpellInst439, cTargetedSpell<CREATURE, FRIENDLY>) {
    bool CanTargetCreature(cSlotPos) const override { return true; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override { Give({{ATTACKUP, 2}, {INTIMIDATE, 1}, {FLYING, 1}, {HEALTH, 2}}, at); }
};

// Copies a creature or gear of either side for its caster, unless it is too dear.
RULE_CLASS(cSpellInst440, cTargetedSpell<CREATUREORGEAR>) {
    bool CanTargetCreature(cSlotPos at) const override { return CountCorpses(Own()) < 3 && StatAt(at, MANACOST) <= 6; }
    bool CanTargetGear(const cGearInst& gear) const override { return gear.GearDef.ManaCost <= 6; }
    void ExecuteGearTargetSpell(cGearInst& gear) override { manager().Execute(cCommandGearCopy{Own(), gear, true}); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        manager().Execute(cCommandSlotCopyCreature{.Creature = *LivingAt(at), .At = {Own(), -1}, .RunEnterEffect = true, .Notify = true});
    }
};

// Poisons a creature or corrodes gear.
RULE_CLASS(cSpellInst441, cTargetedSpell<CREATUREORGEAR>) {
    bool CanTargetCreature(cSlotPos) const override { return true; }
    bool CanTargetGear(const cGearInst&) const override { return true; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override { Give({{POISONED, 2}}, at); }
    void ExecuteGearTargetSpell(cGearInst& gear) override { DestroyGear(gear); }
};

}
CLASS_TABLE(spells_420_441)
