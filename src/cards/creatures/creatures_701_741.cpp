/*
 * Gives another group of creature cards their rules, from classes that merely inherit a ready-made
 * body to ones that rewrite a blow as it arrives. Damage hooks receive the damage by reference, so
 * lowering Amount there changes what the creature suffers. Turn hooks first ask MyTurn, and board
 * triggers first sort out the dead, the other team or the card itself. Strength that depends on
 * piles or enemies is computed in Modifier hooks at each question and kept nowhere.
 */
#include "shapes.h"
#include <set>

namespace {

RULE_CLASS(cCreatureInst701, cThickSkin<1>) {};
RULE_CLASS(cCreatureInst734, cThickSkin<3>) {};

RULE_CLASS(cCreatureInst702, cStructure) {};

// Hard to kill, but its hero suffers with every death of its side.
RULE_CLASS(cCreatureInst705, cCreatureInst) {
    // Its own death is paid for here and those of its companions in the trigger below, which asks
    // for another creature and a living card. Thus no death is charged twice.
    void Effect_ThisDeath() override { HitHero(1, UNAVOIDABLE, Own()); }
    void Trigger_CreatureDeath(cCreatureInst& creature, cSlotPos at) override {
        if (!IsAlive || !AnotherOfMyTeam(creature, at)) return;
        HitHero(1, UNAVOIDABLE, Own());
        NotifyUsedTurnEffect();
    }
    void Effect_ThisTakingDamage(cDamageData& damage) override {
        // A blow of 0 must leave here, or the next step would raise it to 1. Any larger physical
        // blow shrinks to 1, a 7 as well as a 2.
        if (damage.Type != PHYSICAL || damage.Amount <= 0) return;
        damage.Amount = 1;
        NotifyUsedTurnEffect();
    }
};

// Costs its hero some mana every turn.
RULE_CLASS(cCreatureInst715, cCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double) override {
        if (!MyTurn(team)) return;
        // The draw can be 0, and then the mana stays as it is though the effect is still
        // announced.
        const int lost{Random(0, 2)};
        AddMana(-lost, Own());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst717, cCreatureInst) {
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos at) override {
        if (!IsAlive || !AnotherOfMyTeam(creature, at) || !creature.HasSubtype("dragon")) return;
        Give({{HEALTH, 1}}, at);
        Give({{HEALTH, 1}}, Here());
        NotifyUsedTurnEffect();
    }
};

// Three fairies and wizards together find another card every turn.
RULE_CLASS(cCreatureInst719, cCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double) override {
        // Fairies and wizards go into one list, so a creature that is both counts once. The card
        // itself counts too if it is either.
        if (!MyTurn(team) || Living(Own(), [](const cCreatureInst& each) { return each.HasSubtype("fairy") || each.HasSubtype("wizard"); }).size() < 3) return;
        Draw(1, Own());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst721, cCreatureInst) { cCreatureInst721() { mDamageType = MAGICAL; } };

RULE_CLASS(cCreatureInst723, cCreatureInst) {
    void Effect_ThisEnter() override {
        HealHero(Count(Own(), "human"), Own());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst725, cCreatureInst) {
    void Effect_ThisEnter() override {
        // Null for an empty slot, which has to be ruled out before Quorvan is read.
        const cCreatureInst* const opposed = LivingAt(Opposed());
        if (!opposed || opposed->Quorvan != LIGHT) return;
        HitSlots(3, UNAVOIDABLE, Opposed());
        NotifyUsedTurnEffect();
    }
};

// Startled by every newcomer, it lashes out at anybody.
RULE_CLASS(cCreatureInst727, cCreatureInst) {
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos) override {
        if (!IsAlive || IsMe(creature)) return;
        // The draw between hero and slot comes first, so the number of creatures on the board does
        // not change how often a hero is hit.
        const int atHero{Random(0, 1)};
        if (atHero) HitHero(1, PHYSICAL, eTeam::None);
        else HitSlots(1, PHYSICAL, {RANDOMALL});
    }
};

// Told to defend, it rams the opposite creature and is hurt as much itself.
RULE_CLASS(cCreatureInst728, cCreatureInst) {
    void Trigger_CreatureSetToDefend(cCreatureInst& creature) override {
        if (!IsAlive || !IsMe(creature) || !SetToDefend) return;
        // The opposite slot is struck first, while this card still stands. An empty slot opposite
        // does not spare it its own 2 damage.
        for (cSlotPos at : {Opposed(), Here()})
            manager().Execute(cCommandSlotDamageTarget{.Source = this, .Amount = 2, .DamageType = PHYSICAL, .Targets = at, .Piercing = true});
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst729, cCreatureInst) {
    void Trigger_PlayerPlayedCard(const cCardDef& card, eTeam team) override {
        if (!IsAlive || team != Own() || card.CardType == eCardType::CREATURE) return;
        Mill(1, Enemy());
        NotifyUsedTurnEffect();
    }
};

// Devours the world card in play.
RULE_CLASS(cCreatureInst730, cCreatureInst) {
    void Effect_ThisEnter() override {
        if (!Battle().World()) return;
        Battle().SetWorld(nullptr);
        GiveTo(*this, {{ATTACKUP, 1}});
    }
};

// Mills the enemy, and once more when the card has something in common with one discarded before.
RULE_CLASS(cCreatureInst731, cCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double) override {
        if (!MyTurn(team)) return;
        Mill(1, Enemy());
        NotifyUsedTurnEffect();
        // A reference, so it shows the pile as it is after the mill, with the newest card at the
        // back.
        const auto& pile = Battle().Player(Enemy()).DiscardPile;
        if (pile.empty()) return;
        const cSubtypes& wanted = *cardOf(pile.back()).Subtypes;
        // The search stops before the last card. Including it would compare the card with itself
        // and find a match whenever it has a subtype.
        const bool isKnown = std::any_of(pile.begin(), pile.end() - 1, [&](int id) { return shareSubtype(*cardOf(id).Subtypes, wanted); });
        if (isKnown) manager().Execute(cCommandPlayerMill{.Team = Enemy(), .Amount = 1, .IsCopy = true});
    }
};

// As strong as the discard piles are varied.
RULE_CLASS(cCreatureInst732, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        if ((name != ATTACK && name != HEALTH) || !IsAlive || !IsMe(creature)) return 0;
        // A set of bits, one for each card type, so repeats add nothing. Three creatures, two
        // spells and one piece of gear across both piles give 3.
        cCardTypes types = 0;
        for (eTeam team : TEAMS)
            for (int id : Battle().Player(team).DiscardPile) types |= setOf({cardOf(id).CardType});
        return std::popcount(types);
    }
};

RULE_CLASS(cCreatureInst733, cCreatureInst) {
    void Trigger_CreatureSetToDefend(cCreatureInst& creature) override {
        // SetToDefend is not asked, so the values are switched on taking up the defence and again
        // on leaving it.
        if (!IsAlive || !IsMe(creature)) return;
        manager().Execute(cCommandCreatureSwitchAttackAndHealth{.Targets = Here(), .Source = this});
        NotifyUsedTurnEffect();
    }
};

// Its hero takes the blows for it.
RULE_CLASS(cCreatureInst735, cCreatureInst) {
    void Effect_ThisTakingDamage(cDamageData& damage) override {
        // Other kinds of damage, such as UNAVOIDABLE, are not passed on and stay with the
        // creature.
        if (damage.Amount <= 0 || (damage.Type != MAGICAL && damage.Type != PHYSICAL)) return;
        // The hero must be charged before the amount is cleared, otherwise the command would carry
        // 0.
        manager().Execute(cCommandHeroDamage{damage.Source, damage.Amount, damage.Type, Own()});
        damage.Amount = 0;
        NotifyUsedTurnEffect();
    }
};

// A stage: whoever steps on it with two trades or more is applauded.
RULE_CLASS(cCreatureInst740, cStructure) {
    // Only its own slot is refused, and only while it lives. Every other slot gets true, so its
    // companions attack freely.
    bool Condition_CanCreatureAttack(const cCreatureSlotInst& slot) const override { return !IsAlive || !Holds(slot); }
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos) override {
        if (!IsAlive || IsMe(creature) || creature.Team != Own() || creature.Subtypes->size() < 2) return;
        GiveTo(*this, {{ATTACKUP, 1}});
        HitHero(1, PHYSICAL, Enemy());
        NotifyUsedTurnEffect();
    }
};

// The more kinds of enemies, the weaker its attack.
RULE_CLASS(cCreatureInst741, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        if (name != ATTACK || !IsAlive || !IsMe(creature)) return 0;
        // Subtypes shared by several enemies count once: a human wizard beside a plain human makes
        // two kinds and costs 2 attack. The views borrow the creatures' own strings, which is fine
        // as the set ends with this call.
        std::set<std::string_view> kinds;
        for (int i = 0; i < CREATURE_SLOTS; ++i)
            if (const cCreatureInst* enemy = LivingAt({Enemy(), i})) kinds.insert(enemy->Subtypes->begin(), enemy->Subtypes->end());
        // The size is unsigned, so it is made an int before the sign is turned.
        return -int(kinds.size());
    }
};

}
CLASS_TABLE(creatures_701_741)
