/*
 * Gives the earliest numbered spells here their effects: gifts, heals, hits, summons and moves
 * between the two sides. Many amounts and abilities are looked up by key through Int and Name, so
 * the class holds the rule and the numbers are set elsewhere. Passing eTeam::None to the counting
 * and looping helpers covers both sides of the board. Where a creature acts through the spell, the
 * command is sent with that creature as its source, in place of the helpers.
 */
#include "shapes.h"

namespace {

RULE_CLASS(cSpellInst101, cTargetedSpell<CREATURE, FRIENDLY>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override { Give({{Name("Ability"), Int("Amount")}, {HEALTH, Int("Health")}}, at); }
};

RULE_CLASS(cSpellInst102, cTargetedSpell<CREATURE, EITHER, FRIENDLY>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override { HealSlots(Int("Heal"), at); }
};

// The dark feels it more.
RULE_CLASS(cSpellInst103, cTargetedSpell<CREATURE, EITHER, ENEMY>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        // Makes one pass for each Quorvan, and the set in the target lets a pass hit a creature of
        // that Quorvan alone. A DARK creature is hit for Damage in the DARK pass and missed by the
        // other six. A value left out of this list would mean no damage for its creatures.
        for (eQuorvans quorvan : {ANCIENT, MYSTICAL, LIGHT, NONE, DARK, ELEMENTAL, ALCHEMY})
            HitSlots(quorvan == DARK ? Int("Damage") : Int("NonDarkDamage"), MAGICAL, {SINGLETARGET, at, setOf({quorvan})});
    }
};

RULE_CLASS(cSpellInst104, cTargetedSpell<CREATURE, EITHER, FRIENDLY>) {
    bool CanTargetCreature(cSlotPos) const override { return true; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override { Give({{RESIST, 2}}, at); }
};

RULE_CLASS(cSpellInst105, cTargetedSpell<CREATURE, FRIENDLY>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override { Give({{Name("Ability1"), Int("Amount1")}, {Name("Ability2"), Int("Amount2")}}, at); }
};

// Brings a creature into an own slot, in a corpse's place if need be.
RULE_CLASS(cSpellInst106, cTargetedSpell<CREATURE_SLOT, FRIENDLY>) {
    cSpellInst106() { targetsEmptySlot = true; }
    // Asks for no living creature rather than for an empty slot, so a slot with a corpse passes as
    // well.
    bool CanTargetCreatureSlot(cSlotPos at) const override { return at.Team == Own() && !LivingAt(at); }
    bool CanTargetCorpse(cSlotPos at) const override { return at.Team == Own(); }
    void ExecuteCreatureSlotTargetSpell(cSlotPos at) override { manager().Execute(cCommandSlotAddCreature{Int("Creature"), at}); }
    void ExecuteCorpseTargetSpell(cSlotPos at) override {
        // The corpse has to go first to make room. From there on the cast is the same as for an
        // empty slot.
        RemoveCorpse(at);
        ExecuteCreatureSlotTargetSpell(at);
    }
};

// Sends an own creature over to the enemy.
RULE_CLASS(cSpellInst107, cTargetedSpell<CREATURE, FRIENDLY>) {
    // The creature keeps its slot number when it changes sides, so the enemy slot of that number
    // has to be free.
    bool CanTargetCreature(cSlotPos at) const override { return at.Team == Own() && IsEmpty({Enemy(), at.Slot}); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override { manager().Execute(cCommandSlotSwapCreature{at, {Enemy(), at.Slot}}); }
};

// Takes a charge from each ability of the enemy hero, and one more from the one aimed at.
RULE_CLASS(cSpellInst108, cTargetedSpell<HERO_ABILITY, ENEMY>) {
    bool CanTargetHeroAbility(const cHeroAbility& ability) const override { return ability.Team == Enemy(); }
    void ExecuteHeroAbilityTargetSpell(cHeroAbility& ability) override {
        // Without an index this reaches all abilities of the hero. The one aimed at is then hit
        // again below and loses 2 in all, the others 1.
        AddCharges(-1, Enemy());
        AddCharges(-1, Enemy(), ability.AbilityIndex);
    }
};

RULE_CLASS(cSpellInst109, cUntargetedSpell) {
    // Counts both sides, so ancient creatures of the enemy add to the damage too. Three of them
    // with a Damage of 2 make one hit of 6, and none make a hit of 0.
    void ExecuteSpell() override { HitHero(Count(eTeam::None, setOf({ANCIENT})) * Int("Damage"), PHYSICAL, Enemy()); }
};

// Needs no code of its own, as all its behaviour comes from the base.
RULE_CLASS(cSpellInst260, cGivingSpell<EITHER, ENEMY>) {};

// Heals its hero for every empty slot on the board.
RULE_CLASS(cSpellInst261, cUntargetedSpell) {
    void ExecuteSpell() override { HealHero(int(EmptySlots(eTeam::None).size()) * Int("Heal"), Own()); }
};

RULE_CLASS(cSpellInst262, cUntargetedSpell) {
    void ExecuteSpell() override { Give({{Name("Ability"), Int("Amount")}}, {TEAM, Own()}); }
};

RULE_CLASS(cSpellInst263, cUntargetedSpell) {
    void ExecuteSpell() override {
        HitHero(1, UNAVOIDABLE, Enemy());
        HealHero(1, Own());
    }
};

RULE_CLASS(cSpellInst264, cTargetedSpell<CREATURE, FRIENDLY>) {
    bool CanTargetCreature(cSlotPos at) const override { return LivingAt(at) && contains(EVIL_ALLIANCE, LivingAt(at)->Quorvan); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override { Give({{Name("Ability"), Int("Amount")}, {ATTACKUP, Int("Attack")}}, at); }
};

// Everybody's strength turns against them.
RULE_CLASS(cSpellInst265, cUntargetedSpell) {
    void ExecuteSpell() override {
        eachLiving(eTeam::None, [](const cCreatureInst& each) {
            // The creature itself is the source, not the spell. Its attack is read when its turn
            // comes, so anything that changed it earlier in the loop counts.
            manager().Execute(cCommandSlotDamageTarget{.Source = &each, .Amount = each.Attack(), .DamageType = MAGICAL, .Targets = each.Here()});
        });
    }
};

RULE_CLASS(cSpellInst266, cUntargetedSpell) {
    void ExecuteSpell() override {
        HitHero(Int("DamageToThem"), MAGICAL, Enemy());
        HitHero(Int("DamageToMe"), MAGICAL, Own());
    }
};

RULE_CLASS(cSpellInst267, cUntargetedSpell) {
    void ExecuteSpell() override {
        HitHero(Int("Damage"), MAGICAL, Enemy());
        AddMana(Int("Mana"), Enemy());
    }
};

// Buys mana with health. An elemental creature adds to it.
RULE_CLASS(cSpellInst268, cUntargetedSpell) {
    void ExecuteSpell() override {
        // The value under this key is a change in health, so the sign is turned to make it damage:
        // -3 becomes a hit of 3.
        HitHero(-Int("Health"), UNAVOIDABLE, Own());
        // The bonus is added once, however many elemental creatures there are. The brackets are
        // needed, because without them the sum would become part of the comparison.
        AddMana(Int("Mana") + (Count(Own(), setOf({ELEMENTAL})) > 0 ? Int("Manabonus") : 0), Own());
    }
};

RULE_CLASS(cSpellInst269, cUntargetedSpell) {
    void ExecuteSpell() override { Give({{ARMOR, 1, 2}}, {TEAM, Own()}); }
};

RULE_CLASS(cSpellInst271, cTargetedSpell<CREATURE, EITHER, FRIENDLY>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override { giveRandomKeyword(*this, at); }
};

// A creature runs wild: it hits whoever stands opposite, and its own hero.
RULE_CLASS(cSpellInst272, cTargetedSpell<CREATURE>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        const cCreatureInst& creature = *LivingAt(at);
        // Read once, so that both blows have the same strength whatever the first one sets off.
        const int attack = creature.Attack();
        manager().Execute(cCommandSlotDamageTarget{.Source = &creature, .Amount = attack, .DamageType = PHYSICAL, .Targets = {OPPOSITE, at}});
        // The hero is found through the creature's side, because the target may belong to either
        // player.
        manager().Execute(cCommandHeroDamage{&creature, attack, PHYSICAL, at.Team});
    }
};

RULE_CLASS(cSpellInst273, cTargetedSpell<CREATURE>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override { Give({{Name("Ability"), Int("Amount"), 1}}, at); }
};

// Heals an own creature whole, and its health strikes whoever stands opposite.
RULE_CLASS(cSpellInst274, cTargetedSpell<CREATURE, FRIENDLY>) {
    bool CanTargetCreature(cSlotPos at) const override { return at.Team == Own(); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        // An amount of -1 asks for a full heal. It has to come first, since the strike below uses
        // the health that results: 2 of 6 health becomes 6 and strikes for 6.
        HealSlots(-1, at);
        HitSlots(StatAt(at, HEALTH), PHYSICAL, cSlotPos{Enemy(), at.Slot});
        Battle().Slot(at).Creature()->NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cSpellInst275, cUntargetedSpell) {
    void ExecuteSpell() override {
        // Three separate shots, and each picks its target anew among the enemy's creatures and
        // hero. The command is sent directly because the shots are piercing.
        for (int i = 0; i < 3; ++i)
            manager().Execute(cCommandSlotDamageTarget{.Source = this, .Amount = 1, .DamageType = PHYSICAL,
                                                       .Targets = {RANDOMCREATUREORHEROFROMTEAM, Enemy()}, .Piercing = true});
    }
};

// Burns only the evil factions.
RULE_CLASS(cSpellInst276, cTargetedSpell<CREATUREORHERO, EITHER, ENEMY>) {
    bool CanTargetCreature(cSlotPos at) const override { return LivingAt(at) && contains(EVIL_ALLIANCE, LivingAt(at)->Quorvan); }
    bool CanTargetHero(eTeam team) const override { return contains(EVIL_ALLIANCE, Battle().Hero(team).HeroDef->Quorvan); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override { HitSlots(3, MAGICAL, at); }
    void ExecuteHeroTargetSpell(eTeam team) override { HitHero(3, MAGICAL, team); }
};

// Fills the board with corpses.
RULE_CLASS(cSpellInst277, cUntargetedSpell) {
    void ExecuteSpell() override {
        // Slots that are already taken are left alone. The creature is put down with Alive set to
        // false, so it does not have to be killed first.
        for (int i = 0; i < CREATURE_SLOTS; ++i)
            for (eTeam team : TEAMS)
                if (IsEmpty({team, i})) manager().Execute(cCommandSlotPutCreatureInSlot{.CreatureDefId = Int("CreatureId"), .At = {team, i}, .Alive = false});
    }
};

// A creature absorbs the health of its neighbours.
RULE_CLASS(cSpellInst278, cTargetedSpell<CREATURE>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        const cCreatureInst& eater = *LivingAt(at);
        int eaten = 0;
        eachLiving(at.Team, [&](const cCreatureInst& each) {
            if (!eater.IsCreatureAdjacent(each)) return;
            // Read before the damage changes it, and used both as the damage and as the gain.
            // Neighbours with 3 and 4 health give the eater 7.
            const int health = each.Health;
            eaten += health;
            manager().Execute(cCommandSlotDamageTarget{.Source = &eater, .Amount = health, .DamageType = UNAVOIDABLE, .Targets = each.Here()});
        });
        // Given once, after the loop, so the eater's health does not grow between the bites.
        Give({{HEALTH, eaten}}, at);
    }
};

// Steals an enemy corpse, which rises dark in the opposite slot.
RULE_CLASS(cSpellInst279, cTargetedSpell<CORPSE, ENEMY>) {
    // The corpse moves straight across, so the own slot of that number has to be free. A cost of 5
    // passes, 6 does not.
    bool CanTargetCorpse(cSlotPos at) const override { return at.Team == Enemy() && IsEmpty({Own(), at.Slot}) && StatAt(at, MANACOST) < 6; }
    void ExecuteCorpseTargetSpell(cSlotPos at) override {
        // Asked before anything is moved, so a refusal leaves the corpse where it is.
        if (!manager().Condition_CanCreatureBeStolen(Battle().Slot(at))) return;
        const cSlotPos to{Own(), at.Slot};
        manager().Execute(cCommandSlotSwapCreature{at, to});
        // Spell 1200 passes a card id here. This one passes -1, as the creature to be raised
        // already lies in the slot after the swap.
        Summon(-1, to, true);
        cCreatureInst* const raised = Battle().Slot(to).Creature();
        if (!raised) return;
        // Changes this creature alone and not its card. The null test above covers a raising that
        // left nobody in the slot.
        raised->Quorvan = DARK;
        raised->CalculateSummoningSickness();
        raised->NotifyUsedTurnEffect();
    }
};

}
CLASS_TABLE(spells_101_279)
