/*
 * Gives a further group of creature cards their rules, many of them acting on entering, at the
 * start of their own turn or when told to defend. Two rely on state between calls:
 * cCreatureInst762 reads its SetToDefend flag in several hooks, and cCreatureInst770 carries a
 * flag from its play trigger to its play condition. The other bonuses are computed from the board,
 * the hand or the pile when asked, so they need no undoing. Searches and picks may come back
 * empty, and the methods then do nothing or leave early.
 */
#include "shapes.h"

namespace {

// While it defends, no physical blow hurts it and the enemy's creatures stay as they are. Its release releases everybody.
RULE_CLASS(cCreatureInst762, cCreatureInst) {
    bool Condition_CanCreatureDefend(const cCreatureSlotInst& slot) const override { return !Binds(slot); }
    bool Condition_CanCreatureBeMoved(const cCreatureSlotInst& slot) const override { return !Binds(slot); }
    void Effect_ThisTakingDamage(cDamageData& damage) override {
        if (!SetToDefend || damage.Type != PHYSICAL || damage.Amount <= 0) return;
        damage.Amount = 0;
        NotifyUsedTurnEffect();
    }
    void Trigger_CreatureSetToDefend(cCreatureInst& creature) override {
        // Goes on only when this card has just stopped defending, that is, when the trigger
        // arrives with the flag already false.
        if (!IsAlive || !IsMe(creature) || SetToDefend) return;
        // Reaches the living creatures of both teams, and writes the flag directly instead of
        // issuing a command for each.
        for (cCreatureInst* each : Living(eTeam::None)) each->SetToDefend = false;
    }
    // Both conditions above rest on this. It names the enemy's slots only, and lapses by itself
    // when the card dies or stops defending.
    bool Binds(const cCreatureSlotInst& slot) const { return IsAlive && SetToDefend && slot.At.Team != Own(); }
};

// Lays eggs, and thrives on what hatches.
RULE_CLASS(cCreatureInst766, cCreatureInst) {
    void Trigger_CreatureDeath(cCreatureInst& creature, cSlotPos at) override {
        if (!IsAlive || at.Team != Own() || !creature.HasSubtype("egg")) return;
        GiveTo(*this, {{ATTACKUP, 1}, {HEALTH, 1}});
        AddMana(1, Own());
    }
    void Effect_ThisEnter() override { Lay(); }
    void Effect_ThisStartTurn(eTeam team, double) override { if (MyTurn(team)) Lay(); }
    void Lay() {
        // With its side full it neither summons nor announces anything.
        if (EmptySlots(Own()).empty()) return;
        Summon(802, {Own(), -1});
        NotifyUsedTurnEffect();
    }
};

// Its attack lifts the good creatures of its side until the turn ends.
RULE_CLASS(cCreatureInst767, cCreatureInst) {
    cCreatureInst767() { HasOnAttackTrigger = true; }
    void Trigger_CreatureAttacking(cCreatureInst& creature, cSlotPos) override {
        if (!IsMe(creature)) return;
        // The filter applies to this card as well: it lifts itself only if it belongs to
        // GOOD_ALLIANCE.
        Give({{ATTACKUP, 1, 1}}, {TEAM, Own(), GOOD_ALLIANCE});
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst769, cCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double) override {
        if (!MyTurn(team)) return;
        manager().Execute(cCommandCreatureRemoveStatusEffects{1, NEGATIVE_EFFECTS,
            {RANDOMFROMTEAM, Own(), ALL_QUORVANS, isHarmed}});
        NotifyUsedTurnEffect();
    }
};

// The enemy plays one creature a turn.
RULE_CLASS(cCreatureInst770, cCreatureInst) {
    void Trigger_PlayerPlayedCard(const cCardDef& card, eTeam team) override {
        // Creatures played while this card was not alive are not noted, so one played before its
        // arrival leaves the enemy free to play another.
        if (!IsAlive || team == Own() || card.CardType != eCardType::CREATURE) return;
        mPlayedCreature = true;
        NotifyUsedTurnEffect();
    }
    bool Condition_CanPlayAnotherCard(const cCardDef& card, eTeam team) const override {
        // Refuses only a further creature from the enemy. Its other cards, and all cards of the
        // own side, are unaffected.
        return !(IsAlive && team != Own() && mPlayedCreature && card.CardType == eCardType::CREATURE);
    }
    // Cleared at the start of either team's turn, so the limit begins afresh each time.
    void Effect_ThisStartTurn(eTeam, double) override { mPlayedCreature = false; }
    // True once the enemy has played a creature this turn under the eyes of this card.
    bool mPlayedCreature = false;
};

// Leads the other zombies, and is the stronger for each.
RULE_CLASS(cCreatureInst772, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        if ((name != ATTACK && name != HEALTH) || !IsAlive) return 0;
        // The 1 taken off is the card itself, so this relies on its being a zombie. With three
        // zombies it gains 2 attack and 2 health, and each of the others 1 attack.
        if (IsMe(creature)) return Count(Own(), "zombie") - 1;
        return name == ATTACK && creature.Team == Own() && creature.HasSubtype("zombie") ? 1 : 0;
    }
};

// Leaves a corpse in the enemy's way.
RULE_CLASS(cCreatureInst774, cCreatureInst) {
    void Effect_ThisEnter() override {
        if (!IsEmpty(Opposed())) return;
        // Alive = false lays the card down already dead. The slot was checked first, so nothing
        // standing there is replaced.
        manager().Execute(cCommandSlotPutCreatureInSlot{.CreatureDefId = 154, .At = Opposed(), .Alive = false});
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst775, cCreatureInst) {
    void Effect_ThisDeath() override { HitHero(2, UNAVOIDABLE, Enemy()); }
};

// Calls its discarded likes back to the hand.
RULE_CLASS(cCreatureInst777, cCreatureInst) {
    void Effect_ThisEnter() override {
        // The search returns the ids it found. Each goes to the hand with an announcement of its
        // own, and an empty result skips the loop.
        for (int card : manager().Execute(cCommandPlayerSearchDiscardForCard{.Team = Own(), .DefId = DefId, .Banish = true})) {
            AddToHand(card, Own());
            NotifyUsedTurnEffect();
        }
    }
};

// Robs the opposite creature of its good effects, on entering and every turn.
RULE_CLASS(cCreatureInst779, cCreatureInst) {
    void Effect_ThisEnter() override {
        manager().Execute(cCommandCreatureRemoveStatusEffects{1, setOf({BLESSED, ATTACKUP}),
            {SINGLETARGET, Opposed(), ALL_QUORVANS, [](const cCreatureInst& each) { return hasAny(each, ALL_STATUS_EFFECTS_POSITIVE); }}});
        NotifyUsedTurnEffect();
    }
    void Effect_ThisStartTurn(eTeam team, double) override { if (MyTurn(team)) Effect_ThisEnter(); }
};

// Remembers each discarded copy of itself.
RULE_CLASS(cCreatureInst782, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        if (name != ATTACK || !IsAlive || !IsMe(creature)) return 0;
        const auto& pile = Battle().Player(Own()).DiscardPile;
        return int(std::count(pile.begin(), pile.end(), DefId));
    }
};

RULE_CLASS(cCreatureInst784, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        // Each card in the own hand costs 1 attack, so four cards mean 4 less. The cast comes
        // before the minus because the size is unsigned.
        return name == ATTACK && IsAlive && IsMe(creature) ? -int(Battle().Player(Own()).Hand.size()) : 0;
    }
};

// A friend of the mighty: it finds one in the deck, and strengthens them all.
RULE_CLASS(cCreatureInst787, cCreatureInst) {
    void Effect_ThisEnter() override {
        // The 5 is the same threshold as in the modifier below. Change both together, or it will
        // fetch creatures it does not strengthen.
        manager().Execute(cCommandPlayerSearchDeckForCard{Own(), {.Types = setOf({eCardType::CREATURE}), .MinMana = 5}});
        NotifyUsedTurnEffect();
    }
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        // The card is not excluded, so it strengthens itself too if it costs 5 or more.
        return (name == ATTACK || name == HEALTH) && IsAlive && creature.Team == Own() && creature.ManaCost >= 5 ? 1 : 0;
    }
};

RULE_CLASS(cCreatureInst788, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        // Depends on a living creature opposite at the moment of asking, so the 3 attack go when
        // that slot empties.
        return name == ATTACK && IsAlive && IsMe(creature) && LivingAt(Opposed()) ? 3 : 0;
    }
};

RULE_CLASS(cCreatureInst789, cCreatureInst) {
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos) override {
        // There is no IsMe test, so its own arrival adds a charge if it costs 5 or more.
        if (!IsAlive || creature.Team != Own() || creature.ManaCost < 5) return;
        AddCharges(1, Own());
        NotifyUsedTurnEffect();
    }
};

// Brave next to the mighty.
RULE_CLASS(cCreatureInst790, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        if ((name != ATTACK && name != HEALTH && name != RANGED) || !IsAlive || !IsMe(creature)) return 0;
        // All slots of its side are searched, not just the neighbouring ones. The first match
        // decides, so a second mighty friend adds nothing to the 1 attack, 1 RANGED and 2 health.
        for (int i = 0; i < CREATURE_SLOTS; ++i)
            if (const cCreatureInst* friendly = LivingAt({Own(), i}); friendly && friendly->ManaCost >= 5) return name == HEALTH ? 2 : 1;
        return 0;
    }
};

// Spits at an enemy every turn, and poisons itself.
RULE_CLASS(cCreatureInst792, cCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double) override {
        if (!MyTurn(team)) return;
        HitSlots(1, PHYSICAL, {RANDOMCREATUREORHEROFROMTEAM, Enemy()});
        GiveTo(*this, {{POISONED, 1}});
        NotifyUsedTurnEffect();
    }
};

// Straps powder to whoever faces a new enemy.
RULE_CLASS(cCreatureInst793, cCreatureInst) {
    void Trigger_CreatureEntered(cCreatureInst&, cSlotPos at) override {
        // The own creature with the newcomer's slot number: an enemy entering slot 2 concerns
        // whoever stands in own slot 2, possibly this card. A dead card, a newcomer of the own
        // side and an empty slot all end as null.
        cCreatureInst* const facing = IsAlive && at.Team != Own() ? LivingAt({Own(), at.Slot}) : nullptr;
        if (!facing) return;
        GiveTo(*facing, {{VOLATILE, 2}});
        NotifyUsedTurnEffect();
    }
};

// A powder keg: fuller every turn, and any physical blow sets it off.
RULE_CLASS(cCreatureInst794, cCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double) override { if (MyTurn(team)) GiveTo(*this, {{VOLATILE, 1}}); }
    // The size of the blow does not matter as long as it is above 0. Magical damage does not set
    // it off here.
    void Effect_ThisTakingDamage(cDamageData& damage) override { if (damage.Type == PHYSICAL && damage.Amount > 0) HitSlots(1, DESTROY, Here()); }
};

// Told to defend, it scratches the enemy hero and runs home.
RULE_CLASS(cCreatureInst797, cCreatureInst) {
    void Trigger_CreatureSetToDefend(cCreatureInst& creature) override {
        if (!IsMe(creature)) return;
        NotifyUsedTurnEffect();
        HitHero(1, PHYSICAL, Enemy());
        // Comes last because the steps before it are the deeds of a card still on the board.
        manager().Execute(cCommandSlotReturnCreatureToHand{.At = Here(), .HandOf = Own()});
    }
};

// Picks up a subtype from its company.
RULE_CLASS(cCreatureInst799, cCreatureInst) {
    void Effect_ThisEnter() override {
        // Collects the subtypes of its companions that it does not have yet, each once, so that a
        // common one is no likelier to be picked. Two humans and an elf leave one entry for each
        // kind.
        std::vector<std::string> found;
        const auto isIn = [](const cSubtypes& list, const std::string& subtype) { return std::ranges::find(list, subtype) != list.end(); };
        for (const cCreatureInst* friendly : Living(Own(), [&](const cCreatureInst& each) { return !IsMe(each); }))
            for (const std::string& subtype : *friendly->Subtypes)
                if (!isIn(found, subtype) && !isIn(*Subtypes, subtype)) found.push_back(subtype);
        const auto learnt = PickOne(found);
        // Nothing is learnt when it stands alone or its companions have only subtypes it already
        // has.
        if (!learnt) return;
        AddSubtype(*learnt);
        NotifyUsedTurnEffect();
    }
};

}
CLASS_TABLE(creatures_762_799)
