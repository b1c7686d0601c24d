#include "shapes.h"

namespace {

// Fills its side with creatures, and blesses the light.
RULE_CLASS(cSpellInst402, cUntargetedSpell) {
    void ExecuteSpell() override {
        manager().Execute(cCommandSlotAddCreature{Int("Creature"), {TEAM, Own()}});
        Give({{BLESSED, 1}}, {TEAM, Own(), setOf({LIGHT})});
    }
};

// A light creature steps out of the deck, the more blessed the cheaper it is.
RULE_CLASS(cSpellInst403, cTargetedSpell<CREATURE_SLOT, FRIENDLY>) {
    cSpellInst403() { targetsEmptySlot = true; }
    bool CanTargetCreatureSlot(cSlotPos at) const override { return at.Team == Own() && IsEmpty(at); }
    void ExecuteCreatureSlotTargetSpell(cSlotPos at) override {
        manager().Execute(cCommandPlayerPlayCreatureFromDeck{.At = at, .Quorvans = setOf({LIGHT}), .MaxMana = 5});
        if (cCreatureInst* creature = LivingAt(at)) GiveTo(*creature, {{BLESSED, 5 - creature->ManaCost}});
    }
};

// Raises a corpse on its own side, dark and cursed.
RULE_CLASS(cSpellInst404, cTargetedSpell<CORPSE>) {
    void ExecuteCorpseTargetSpell(cSlotPos at) override {
        Summon(-1, at, true);
        cCreatureInst* const raised = Battle().Slot(at).Creature();
        if (!raised) return;                             // but whoever has been destroyed on entering dies cursed
        raised->Quorvan = DARK;
        GiveTo(*raised, {{CURSED, 2}});
    }
};

RULE_CLASS(cSpellInst405, cUntargetedSpell) {
    void ExecuteSpell() override { Give({{REASSEMBLE, 3}}, {ALL}); }
};

// Moves up to 2 health from the opposite creature to an own one.
RULE_CLASS(cSpellInst406, cTargetedSpell<CREATURE, FRIENDLY>) {
    bool CanTargetCreature(cSlotPos at) const override { return at.Team == Own() && LivingAt({Enemy(), at.Slot}); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        const cSlotPos opposed{Enemy(), at.Slot};
        const cCreatureInst* const victim = LivingAt(opposed);
        if (!victim) return;
        const int before = victim->Health, stolen = std::min(2, before);
        manager().Execute(cCommandSlotDamageTarget{.Source = nullptr, .Amount = stolen, .DamageType = UNAVOIDABLE, .Targets = opposed});
        if (victim->Health != before) Give({{HEALTH, stolen}}, at);
    }
};

// Changes a creature for the next one of its owner's deck.
RULE_CLASS(cSpellInst407, cTargetedSpell<CREATURE>) {
    bool CanTargetCreature(cSlotPos at) const override { return LivingAt(at) && !LivingAt(at)->HasSubtype("token"); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        const int removed = LivingAt(at)->DefId;
        RemoveCreature(at);
        manager().Execute(cCommandPlayerPlayCreatureFromDeck{.At = at});
        manager().Execute(cCommandPlayerAddCardToDeck{removed, at.Team, POSITION_RANDOM});
    }
};

// A spark, and another for each elemental spell that follows this turn.
RULE_CLASS(cSpellInst408, cUntargetedSpell) {
    void ExecuteSpell() override {
        HitHero(1, MAGICAL, Enemy());
        AddGlobalEffect(cGlobalEffectShockOnPlay(1, Own(), Int("Amount"), setOf({ELEMENTAL})));
    }
};

// Takes a mana for each copy cast so far, this one included.
RULE_CLASS(cSpellInst409, cUntargetedSpell) {
    void ExecuteSpell() override {
        const auto& pile = Battle().Player(Own()).DiscardPile;
        AddMana(-int(std::count(pile.begin(), pile.end(), DefId)), Enemy());
    }
};

// Throws a creature of its side at the enemy hero.
RULE_CLASS(cSpellInst410, cTargetedSpell<CREATURE, FRIENDLY>) {
    bool CanTargetCreature(cSlotPos at) const override { return at.Team == Own(); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        manager().Execute(cCommandHeroDamage{LivingAt(at), LivingAt(at)->Attack(), PHYSICAL, Enemy()});
        RemoveCreature(at);
    }
};

RULE_CLASS(cSpellInst411, cTargetedSpell<CREATURE, EITHER, ENEMY>) {
    bool CanTargetCreature(cSlotPos at) const override { return StatAt(at, MANACOST) <= 6; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override { manager().Execute(cCommandPlayerMoveCreatureToDeck{POSITION_TOP, at}); }
};

// Breaks own gear for one from the deck that costs 1 more.
RULE_CLASS(cSpellInst412, cTargetedSpell<GEAR, FRIENDLY>) {
    bool CanTargetGear(const cGearInst& gear) const override { return gear.Team == Own(); }
    void ExecuteGearTargetSpell(cGearInst& gear) override {
        const auto& inPlay = Battle().GearMgr.GetAllGearForTeam(gear.Team);
        const int cost = gear.ManaCost + 1;
        const auto before = inPlay.size();
        DestroyGear(gear);
        if (inPlay.size() < before) manager().Execute(cCommandPlayerPlayGearFromDeck{.Team = gear.Team, .MinMana = cost, .MaxMana = cost});
    }
};

// Rebuilds an alchemical creature, with luck a better one.
RULE_CLASS(cSpellInst413, cTargetedSpell<CREATURE, FRIENDLY>) {
    bool CanTargetCreature(cSlotPos at) const override { return LivingAt(at) && LivingAt(at)->Quorvan == ALCHEMY; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        LivingAt(at)->AddSubtype(Text("Subtype"));
        const int attack{Random(Int("MinBoost"), Int("MaxBoost"))};
        const int health{Random(Int("MinBoost"), Int("MaxBoost"))};
        Give({{ATTACKUP, attack}, {HEALTH, health}}, at);
    }
};

// Banishes a creature, which comforts its hero.
RULE_CLASS(cSpellInst416, cTargetedSpell<CREATURE, EITHER, ENEMY>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        RemoveCreature(at, true);
        HealHero(4, at.Team);
    }
};

// Moves up to 3 health from a creature or the enemy hero to its caster.
RULE_CLASS(cSpellInst417, cTargetedSpell<CREATUREORHERO, BOTH, ENEMY>) {
    bool CanTargetCreature(cSlotPos) const override { return true; }
    bool CanTargetHero(eTeam team) const override { return team == Enemy(); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        const cCreatureInst& victim = *LivingAt(at);
        const int before = victim.Health, stolen = std::min(3, before);
        HitSlots(stolen, UNAVOIDABLE, at);
        if (victim.Health != before) HealHero(stolen, Own());
    }
    void ExecuteHeroTargetSpell(eTeam team) override {
        const int stolen = std::min(3, Battle().Hero(team).Health);
        HealHero(stolen, Own());
        HitHero(stolen, UNAVOIDABLE, Enemy());
    }
};

RULE_CLASS(cSpellInst418, cUntargetedSpell) {
    void ExecuteSpell() override { eachLiving(eTeam::None, [&](const cCreatureInst& each) { manager().Execute(cCommandPolymorphCreature{each.Here(), 2, this}); }); }
};

// Fetches elemental cards, and gains a mana for each elemental creature.
RULE_CLASS(cSpellInst419, cUntargetedSpell) {
    void ExecuteSpell() override {
        for (int left = Int("CardsDrawn"); left > 0; --left)
            manager().Execute(cCommandPlayerSearchDeckForCard{Own(), {.Quorvans = setOf({ELEMENTAL}), .ExcludeDefId = DefId}});
        AddMana(Count(Own(), setOf({ELEMENTAL})), Own());
    }
};

}
CLASS_TABLE(spells_402_419)
