/*
 * Carries out spells that mostly move something from one place to another: keywords and attack
 * between creatures, cards between piles, gear between sides, or a creature's worth into mana or
 * damage. Targeted classes filter candidates in a CanTarget method and act in the matching Execute
 * method; the others work from ExecuteSpell(). Many of them measure, change and then measure
 * again, or pay out only after the change has shown itself, so the order of their statements is
 * part of the rule. One small template shares the trade of a creature for mana between two spells.
 */
#include "shapes.h"

namespace {

// A creature takes every keyword from the one opposite.
RULE_CLASS(cSpellInst280, cTargetedSpell<CREATURE, FRIENDLY>) {
    bool CanTargetCreature(cSlotPos at) const override { return LivingAt({otherTeam(at.Team), at.Slot}); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        // A count of -1 sets no limit, where cSpellInst281 passes 1 to take a single keyword.
        manager().Execute(cCommandCreatureStealAbility{.From = {otherTeam(at.Team), at.Slot}, .To = at, .Count = -1});
    }
};

// An own creature takes 1 attack from the one opposite, or a keyword when that has none.
RULE_CLASS(cSpellInst281, cTargetedSpell<CREATURE, FRIENDLY>) {
    bool CanTargetCreature(cSlotPos at) const override { return at.Team == Own() && LivingAt({Enemy(), at.Slot}); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        const cSlotPos opposed{Enemy(), at.Slot}, mine{Own(), at.Slot};
        if (!LivingAt(opposed)) return;
        const int attack = StatAt(opposed, ATTACK);
        // An opposing attack of 2 drops to 1 and the own creature gains 1. At exactly 0 a keyword
        // is taken instead, and a negative attack matches neither branch, so nothing moves.
        if (attack > 0) {
            Give({{ATTACK, -1}}, opposed);
            Give({{ATTACK, 1}}, mine);
        } else if (attack == 0) {
            manager().Execute(cCommandCreatureStealAbility{.From = opposed, .To = mine, .Count = 1});
        }
    }
};

// Shuffles the last three discarded cards into the deck, and draws one.
RULE_CLASS(cSpellInst282, cUntargetedSpell) {
    cSpellInst282() { BanishWhenCast = true; }
    void ExecuteSpell() override {
        // The cards are back in the deck before the draw, so the card drawn may be one of them.
        manager().Execute(cCommandPlayerRemoveCardsFromDiscardPile{.Team = Own(), .Amount = 3, .ToDeckOf = Own(), .Position = POSITION_RANDOM});
        Draw(1, Own());
    }
};

// Burns up to three cards of a discard pile, and an enemy with them.
RULE_CLASS(cSpellInst283, cTargetedSpell<HERO>) {
    // Either hero may be chosen, because the choice only decides whose discard pile is burnt; the
    // hit goes to the caster's enemy in both cases.
    bool CanTargetHero(eTeam) const override { return true; }
    void ExecuteHeroTargetSpell(eTeam team) override {
        // Counted before the banishing shrinks the pile. A pile of 2 burns 2 cards for 2 damage, a
        // pile of 10 burns 3 for 3, and an empty one leaves a hit of 0.
        const int burnt = std::min(3, int(Battle().Player(team).DiscardPile.size()));
        BanishFromDiscardPile(burnt, team);
        HitSlots(burnt, MAGICAL, {RANDOMCREATUREORHEROFROMTEAM, Enemy()});
    }
};

// A creature takes the attack of all its companions.
RULE_CLASS(cSpellInst284, cTargetedSpell<CREATURE>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        int total = 0;
        eachLiving(at.Team, [&](const cCreatureInst& each) {
            // Comparing the slot alone is enough to spare the target, as the walk covers only its
            // own team.
            if (each.SlotNum == at.Slot) return;
            // Read before the buff below cancels it. Companions with 2 and 3 attack both drop to
            // 0, and the target gets 5 in one buff after the walk.
            const int attack = each.Attack();
            total += attack;
            Give({{ATTACK, -attack}}, each.Here());
        });
        Give({{ATTACK, total}}, at);
    }
};

RULE_CLASS(cSpellInst285, cUntargetedSpell) {
    void ExecuteSpell() override { Give({{Name("Ability"), Int("Amount"), 1}, {ATTACKUP, Int("Attack"), 1}}, {TEAM, Own()}); }
};
RULE_CLASS(cSpellInst339, cUntargetedSpell) {
    void ExecuteSpell() override { Give({{ATTACKUP, Int("Attack"), 1}, {Name("Ability"), Int("Amount"), 1}}, {TEAM, Own()}); }
};

// Destroys a creature for mana.
template<eTargetTeam Side, eTargetTeam AiSide> struct cRansom : cTargetedSpell<CREATURE, Side, AiSide> {
    // Turns the cost of the destroyed creature into the mana paid out. Derived spells override it
    // to change the price and leave the destruction as it is.
    virtual int Mana(int cost) const { return cost; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        // The cost has to be read while the creature still stands in the slot.
        const int cost = this->StatAt(at, MANACOST);
        // Mana is paid only if the hit reports a result above 0, so a creature that resists
        // destruction brings none. The calls go through this because the base class depends on the
        // template parameters, and its members aren't found by their bare names.
        if (this->HitSlots(0, DESTROY, at) > 0) this->AddMana(Mana(cost), this->Own());
    }
};
RULE_CLASS(cSpellInst286, cRansom<EITHER, ENEMY>) {
    // The limit also keeps Mana() from going below zero: a cost of 1 pays 3, a cost of 4 pays 0.
    bool CanTargetCreature(cSlotPos at) const override { return StatAt(at, MANACOST) <= 4; }
    int Mana(int cost) const override { return 4 - cost; }
};
RULE_CLASS(cSpellInst390, cRansom<FRIENDLY, FRIENDLY>) {};

RULE_CLASS(cSpellInst287, cUntargetedSpell) {
    void ExecuteSpell() override { AddGlobalEffect(cGlobalEffectCostReducer(1, Own(), {.Amount = -2, .Types = setOf({eCardType::CREATURE}), .MinManaCost = 5})); }
};

// Fetches an ancient card, and makes the next one cheaper.
RULE_CLASS(cSpellInst288, cSpellInst) {
    cSpellInst288() : cSpellInst(AOE_SLOT, BOTH, NoTarget) {}
    void ExecuteSpell() override {
        // Excluding its own DefId keeps the spell from fetching another copy of itself.
        manager().Execute(cCommandPlayerSearchDeckForCard{Own(), {.Quorvans = setOf({ANCIENT}), .ExcludeDefId = DefId}});
        AddGlobalEffect(cGlobalEffectCostReducer(1, Own(), {.Amount = -1, .Uses = 1, .Quorvans = setOf({ANCIENT})}));
    }
};

// The same for gear.
RULE_CLASS(cSpellInst291, cUntargetedSpell) {
    void ExecuteSpell() override {
        manager().Execute(cCommandPlayerSearchDeckForCard{Own(), {.Types = setOf({eCardType::GEAR})}});
        AddGlobalEffect(cGlobalEffectCostReducer(1, Own(), {.Amount = -1, .Uses = 1, .Types = setOf({eCardType::GEAR})}));
    }
};

// Throws own gear at a random enemy creature.
RULE_CLASS(cSpellInst289, cTargetedSpell<GEAR, FRIENDLY>) {
    bool CanTargetGear(const cGearInst& gear) const override { return gear.Team == Own(); }
    void ExecuteGearTargetSpell(cGearInst& gear) override {
        // This must stay a reference to the live list. A copy would keep its size after the
        // destruction, and the comparison below would never let the throw happen.
        const auto& inPlay = Battle().GearMgr.GetAllGearForTeam(gear.Team);
        const auto before = inPlay.size();
        // Kept aside because the gear may be gone once it is destroyed. Gear that costs 3 hits for
        // 3, but only if the list has become shorter.
        const int cost = gear.ManaCost;
        DestroyGear(gear);
        if (inPlay.size() < before) HitSlots(cost, PHYSICAL, {RANDOMFROMTEAM, Enemy()});
    }
};

// Burns all keywords off a creature, and each of them hurts it.
RULE_CLASS(cSpellInst290, cTargetedSpell<CREATURE, EITHER, ENEMY>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        int removed = 0;
        // The command calls this back to learn which buffs to add, and the count leaves it through
        // the captured reference. It is therefore complete only after Execute() has returned,
        // which is why the hit comes last.
        manager().Execute(cCommandCreatureAddBuff{[&](cCreatureInst& creature) {
            std::vector<cAbilityBuffInst> buffs;
            for (eAbilities name : ALL_POSITIVE_ABILITIES)
                if (const int value = creature.AbilityValue(name, false); value > 0) buffs.push_back({.Ability = name, .Amount = -value, .SourceTeam = Own()});
            removed += int(buffs.size());
            return buffs;
        }, at, this});
        HitSlots(removed, MAGICAL, at);
    }
};

// All corpses gather into one creature.
RULE_CLASS(cSpellInst293, cUntargetedSpell) {
    bool CanCastNoTargetSpell() const override { return Count(Own()) < CREATURE_SLOTS; }
    void ExecuteSpell() override {
        // The corpses are removed before an empty slot is looked for. The added 1 gives a body
        // even without corpses: none makes size 1, four make size 5, and the size serves as
        // reassemble value and mana cost alike.
        const int size = removeCorpses() + 1;
        if (const auto at = PickOne(EmptySlots(Own())))
            manager().Execute(cCommandSlotPutCreatureInSlot{.CreatureDefId = Int("CreatureId"), .At = *at, .ReassembleValue = size, .ForcedManaCost = size});
    }
};

RULE_CLASS(cSpellInst297, cTargetedSpell<GEAR, BOTH>) {
    void ExecuteGearTargetSpell(cGearInst& gear) override {
        for (int left = Int("Copies"); left > 0; --left) manager().Execute(cCommandGearCopy{Own(), gear, true});
    }
};

RULE_CLASS(cSpellInst335, cTargetedSpell<CREATURE, FRIENDLY>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override { Give({{HEALTH, 2}, {ATTACKUP, 1}, {FLYING, 1}}, at); }
};
RULE_CLASS(cSpellInst349, cTargetedSpell<CREATURE, FRIENDLY>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        Give({{HEALTH, Int("Health")}, {ATTACKUP, Int("Attack")}, {FLYING, 1}, {RESIST, 1}, {ARMOR, 1}, {DUST, 1}}, at);
    }
};
RULE_CLASS(cSpellInst350, cTargetedSpell<CREATURE, FRIENDLY>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        Give({{HEALTH, Int("Health")}, {ATTACKUP, Int("Attack")}, {HASTE, 1}, {PIERCE, 1}, {REASSEMBLE, 1}, {UNBLOCKABLE, 1}}, at);
    }
};

// A fleeting copy of any creature joins its caster.
RULE_CLASS(cSpellInst337, cTargetedSpell<CREATURE, BOTH>) {
    // The target itself doesn't matter here; what is needed is room for the copy on the caster's
    // side.
    bool CanTargetCreature(cSlotPos) const override { return !EmptySlots(Own()).empty(); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        const auto to = PickOne(EmptySlots(Own()));
        if (!to) return;
        manager().Execute(cCommandSlotCopyCreature{.Creature = *LivingAt(at), .At = *to, .RunEnterEffect = true, .Notify = true});
        Give({{DUST, 1}}, *to);
        // The slot is read again and not assumed to be filled, since the enter effect has run by
        // now and the copy may already have left.
        if (cCreatureInst* copy = Battle().Slot(*to).Creature()) copy->CalculateSummoningSickness();
    }
};

// Three blows at different enemies, creatures or hero.
RULE_CLASS(cSpellInst338, cUntargetedSpell) {
    void ExecuteSpell() override {
        // Slot numbers start at 0, so -1 can stand for the hero in the same list without clashing
        // with a creature.
        constexpr int HERO_PLACE = -1;
        std::vector<int> places;
        for (const cCreatureInst* enemy : Living(Enemy())) places.push_back(enemy->SlotNum);
        places.push_back(HERO_PLACE);
        // Places are drawn without being put back, so no enemy is struck twice. The hero is always
        // in the list, so the first blow finds a target; with one creature and the hero, the third
        // finds none and is dropped. The list is not renewed between blows.
        for (int damage : {Int("Damage1"), Int("Damage2"), Int("Damage3")}) {
            const auto place = PickOne(places);
            if (!place) return;
            std::erase(places, *place);
            if (*place == HERO_PLACE) HitHero(damage, MAGICAL, Enemy());
            else HitSlots(damage, MAGICAL, cSlotPos{Enemy(), *place});
        }
    }
};

RULE_CLASS(cSpellInst388, cTargetedSpell<CREATURE, FRIENDLY>) {
    bool CanTargetCreature(cSlotPos at) const override { return at.Team == Own(); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override { Give({{BLESSED, Int("Amount")}}, at); }
};
RULE_CLASS(cSpellInst391, cTargetedSpell<CREATURE, ENEMY>) {
    bool CanTargetCreature(cSlotPos at) const override { return at.Team != Own(); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override { Give({{CURSED, Int("Amount")}}, at); }
};

// Helps a hero in need twice.
RULE_CLASS(cSpellInst389, cUntargetedSpell) {
    void ExecuteSpell() override {
        HealHero(2, Own());
        // The health is tested after the first heal: a hero at 3 rises to 5 and is healed again,
        // one at 4 rises to 6 and is not.
        if (Battle().Hero(Own()).Health <= 5) HealHero(2, Own());
    }
};

// A poor trade for the enemy: own gear goes over, and some of theirs comes back.
RULE_CLASS(cSpellInst392, cTargetedSpell<GEAR, FRIENDLY>) {
    void ExecuteGearTargetSpell(cGearInst& gear) override {
        // The theft comes before the handover, so the gear given away can't be the piece that
        // comes back. If the enemy has no gear, the caster gets nothing in return.
        if (!Battle().GearMgr.GetAllGearForTeam(Enemy()).empty()) manager().Execute(cCommandGearStealRandom{Own()});
        manager().Execute(cCommandGearCopy{Enemy(), gear});
        // The enemy holds a copy, so the original still has to go. It leaves without reaching the
        // discard pile and without its death effect, as it counts as handed over and not as
        // broken.
        if (gear.IsInPlay())
            manager().Execute(cCommandGearDestroy{.Team = gear.Team, .InstId = gear.InstId, .AddToDiscardPile = false, .RunDeathEffect = false});
    }
};

RULE_CLASS(cSpellInst393, cTargetedSpell<CREATURE, ENEMY>) {
    bool CanTargetCreature(cSlotPos at) const override { return at.Team != Own(); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        HitSlots(1, MAGICAL, at);
        Give({{SLOW, 1}}, at);
    }
};

// Whoever dies of it leaves no corpse.
RULE_CLASS(cSpellInst394, cTargetedSpell<CREATURE, EITHER, ENEMY>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        // The flag must be cleared before the blow, as the death would come during it. It is
        // cleared only when the prediction says the blow kills: with 2 damage predicted, a
        // creature at 2 health loses its corpse, while one at 3 keeps the flag for a later death.
        if (cCreatureInst& creature = *LivingAt(at); creature.PredictDamageDealt(2, MAGICAL) >= creature.Health) creature.LeavesCorpse = false;
        HitSlots(2, MAGICAL, at);
    }
};

RULE_CLASS(cSpellInst395, cUntargetedSpell) {
    void ExecuteSpell() override {
        manager().Execute(cCommandGearDestroy{.Team = Enemy(), .InstId = -1});
        // The hero is hit whether or not any gear was there to destroy.
        HitHero(Int("Damage"), MAGICAL, Enemy());
    }
};

RULE_CLASS(cSpellInst396, cTargetedSpell<HERO_ABILITY, EITHER, ENEMY>) {
    // Unlike cSpellInst249 it doesn't ask whose ability it is, so both sides qualify. The null
    // test comes first, as not every ability works with charges.
    bool CanTargetHeroAbility(const cHeroAbility& ability) const override { return ability.AsCharge() && ability.AsCharge()->Charges > 0; }
    void ExecuteHeroAbilityTargetSpell(cHeroAbility& ability) override { AddCharges(-3, ability.Team, ability.AbilityIndex); }
};

RULE_CLASS(cSpellInst397, cTargetedSpell<CREATURE, FRIENDLY>) {
    bool CanTargetCreature(cSlotPos at) const override { return at.Team == Own() && LivingAt(at) && contains(GOOD_ALLIANCE, LivingAt(at)->Quorvan); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override { Give({{ATTACKUP, Int("Attack")}, {Name("Ability"), Int("Amount")}}, at); }
};

RULE_CLASS(cSpellInst398, cTargetedSpell<CREATURE_SLOT>) {
    cSpellInst398() { targetsEmptySlot = true; }
    bool CanTargetCreatureSlot(cSlotPos at) const override { return IsEmpty(at); }
    void ExecuteCreatureSlotTargetSpell(cSlotPos at) override { manager().Execute(cCommandSlotAddCreature{Int("Creature"), at}); }
};

}
CLASS_TABLE(spells_280_398)
