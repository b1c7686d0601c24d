#include "shapes.h"

namespace {

// Sends a cheap creature or gear back to the hand.
RULE_CLASS(cSpellInst460, cTargetedSpell<CREATUREORGEAR, EITHER, ENEMY>) {
    bool CanTargetCreature(cSlotPos at) const override { return StatAt(at, MANACOST) <= 3; }
    bool CanTargetGear(const cGearInst& gear) const override { return gear.ManaCost <= 3; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override { manager().Execute(cCommandSlotReturnCreatureToHand{.At = at, .HandOf = at.Team}); }
    void ExecuteGearTargetSpell(cGearInst& gear) override { manager().Execute(cCommandGearReturnGearToHand{.Team = gear.Team, .InstId = gear.InstId, .HandOf = gear.Team}); }
};

RULE_CLASS(cSpellInst461, cTargetedSpell<CREATURE, EITHER, ENEMY>) {
    bool CanTargetCreature(cSlotPos at) const override { return LivingAt(at) && hasAny(*LivingAt(at), ALL_STATUS_EFFECTS_POSITIVE); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override { manager().Execute(cCommandCreatureRemoveStatusEffects{1, setOf({BLESSED, ATTACKUP}), at}); }
};

// Burns everybody who is not elemental, heroes too.
RULE_CLASS(cSpellInst462, cUntargetedSpell) {
    void ExecuteSpell() override { hitAllBut(ELEMENTAL, *this); }
};

// The harder, the more often it was cast.
RULE_CLASS(cSpellInst463, cTargetedSpell<CREATUREORHERO, EITHER, ENEMY>) {
    bool CanTargetCreature(cSlotPos at) const override { return LivingAt(at); }
    bool CanTargetHero(eTeam team) const override { return team == Enemy(); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override { HitSlots(Casts(), MAGICAL, at); }
    void ExecuteHeroTargetSpell(eTeam team) override { HitHero(Casts(), MAGICAL, team); }
    int Casts() const {
        const auto& pile = Battle().Player(Own()).DiscardPile;
        return int(std::count(pile.begin(), pile.end(), DefId));
    }
};

RULE_CLASS(cSpellInst464, cTargetedSpell<HERO, EITHER, FRIENDLY>) {
    bool CanTargetHero(eTeam) const override { return true; }
    void ExecuteHeroTargetSpell(eTeam team) override {
        Draw(1, team);
        HitHero(1, UNAVOIDABLE, team);
    }
};

RULE_CLASS(cSpellInst465, cUntargetedSpell) {
    void ExecuteSpell() override { DiscardRandom(Enemy()); }
};

RULE_CLASS(cSpellInst466, cTargetedSpell<CREATURE, EITHER, ENEMY>) {
    bool CanTargetCreature(cSlotPos at) const override { return LivingAt(at) && LivingAt(at)->Quorvan == DARK; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        HitSlots(99, DESTROY, at);
        HealHero(2, Own());
    }
};

RULE_CLASS(cSpellInst467, cUntargetedSpell) {
    void ExecuteSpell() override { Give({{ATTACKUP, 1, 1}, {BLESSED, 1, 1}}, {TEAM, Own(), GOOD_ALLIANCE}); }
};

// An own creature and the one opposite strike each other at once.
RULE_CLASS(cSpellInst468, cTargetedSpell<CREATURE, FRIENDLY>) {
    bool CanTargetCreature(cSlotPos at) const override { return at.Team == Own() && LivingAt({Enemy(), at.Slot}); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        cCreatureInst& mine = *LivingAt(at);
        cCreatureInst* const theirs = LivingAt(mine.Opposed());
        if (!theirs) return;
        const int attack = mine.Attack(), answer = theirs->Attack();
        manager().Execute(cCommandSlotDamageTarget{.Source = &mine, .Amount = attack, .DamageType = PHYSICAL, .Targets = theirs->Here()});
        manager().Execute(cCommandSlotDamageTarget{.Source = theirs, .Amount = answer, .DamageType = PHYSICAL, .Targets = at});
        manager().Execute(cCommandCreatureCheckKilledCreature{mine, *theirs});
    }
};

RULE_CLASS(cSpellInst469, cTargetedSpell<CREATURE, FRIENDLY>) {
    bool CanTargetCreature(cSlotPos at) const override { return at.Team == Own() && LivingAt(at) && contains(GOOD_ALLIANCE, LivingAt(at)->Quorvan); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override { Give({{ATTACKUP, 2, 1}}, at); }
};

// Turns own gear back into the mana that it cost.
RULE_CLASS(cSpellInst470, cTargetedSpell<GEAR, FRIENDLY>) {
    bool CanTargetGear(const cGearInst& gear) const override { return gear.Team == Own(); }
    void ExecuteGearTargetSpell(cGearInst& gear) override {
        const auto& inPlay = Battle().GearMgr.GetAllGearForTeam(gear.Team);
        const auto before = inPlay.size();
        DestroyGear(gear);
        if (inPlay.size() < before) AddMana(gear.ManaCost, Own());
    }
};

RULE_CLASS(cSpellInst471, cTargetedSpell<CREATUREORHERO, ENEMY>) {
    bool CanTargetCreature(cSlotPos at) const override { return at.Team != Own(); }
    bool CanTargetHero(eTeam team) const override { return team != Own(); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        const int damage{Random(1, 3)};
        HitSlots(damage, MAGICAL, at);
    }
    void ExecuteHeroTargetSpell(eTeam team) override {
        const int damage{Random(1, 3)};
        HitHero(damage, MAGICAL, team);
    }
};

// Three spells, each with a hero who gets more out of it.
RULE_CLASS(cSpellInst480, cUntargetedSpell) {
    void ExecuteSpell() override {
        manager().Execute(cCommandPlayerSwitchHands{Enemy(), Own()});
        if (Battle().Hero(Own()).DefId == 9) AddGlobalEffect(cGlobalEffectSwitchHandsEOT(1, Own(), Enemy()));      // and back again
    }
};
RULE_CLASS(cSpellInst482, cUntargetedSpell) {
    void ExecuteSpell() override {
        HitHero(5, MAGICAL, Enemy());
        if (Battle().Hero(Own()).DefId == 11) HitSlots(5, MAGICAL, {TEAM, Enemy()});
    }
};
RULE_CLASS(cSpellInst485, cUntargetedSpell) {
    void ExecuteSpell() override {
        std::vector<int> copied;
        const auto note = [&](eTeam team) { for (const cGearInst* gear : Battle().GearMgr.GetAllGearForTeam(team)) copied.push_back(gear->DefId); };
        note(Own());
        if (Battle().Hero(Own()).DefId == 10) note(Enemy());
        for (int id : copied) manager().Execute(cCommandGearCreate{id, Own()});
    }
};

// Nothing but the casting itself, which others may answer.
RULE_CLASS(cSpellInst481, cUntargetedSpell) {};
RULE_CLASS(cSpellInst483, cUntargetedSpell) {};
RULE_CLASS(cSpellInst484, cUntargetedSpell) {};

RULE_CLASS(cSpellInst494, cUntargetedSpell) {
    void ExecuteSpell() override {
        Mill(5, Own());
        BanishFromDiscardPile(5, Own());
        AddMana(3, Own());
    }
};

RULE_CLASS(cSpellInst495, cTargetedSpell<CREATURE, EITHER, ENEMY>) {
    bool CanTargetCreature(cSlotPos at) const override { return StatAt(at, HEALTH) <= 4; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override { HitSlots(99, DESTROY, at); }
};

// Hurts the hero as well when enough of that side's cards are discarded.
RULE_CLASS(cSpellInst496, cTargetedSpell<CREATURE, EITHER, ENEMY>) {
    bool CanTargetCreature(cSlotPos) const override { return true; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        HitSlots(1, UNAVOIDABLE, at);
        if (Battle().Player(at.Team).DiscardPile.size() >= 5) HitHero(1, UNAVOIDABLE, at.Team);
    }
};

RULE_CLASS(cSpellInst497, cTargetedSpell<CREATURE>) {
    bool CanTargetCreature(cSlotPos) const override { return true; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        GiveTo(*LivingAt(at), {{ATTACKUP, 1}});
        LoseHealth(1, at);
    }
};

RULE_CLASS(cSpellInst498, cTargetedSpell<CREATURE, FRIENDLY>) {
    bool CanTargetCreature(cSlotPos at) const override { return at.Team == Own(); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        manager().Execute(cCommandCreatureRemoveStatusEffects{99, NEGATIVE_EFFECTS, at});
        HealSlots(2, at);
    }
};

RULE_CLASS(cSpellInst499, cUntargetedSpell) {
    void ExecuteSpell() override { Mill(2, Enemy()); }
};

}
CLASS_TABLE(spells_460_499)
