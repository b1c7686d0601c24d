/*
 * Gives another group of creatures their rules, again by overriding hooks of the shared bases.
 * Several of them work on the card piles directly: placesOf() yields the positions of matching
 * cards, and takeFrom() removes one and hands back its id, so positions must be used before the
 * pile changes. Two classes are tied together by their ids and summon each other. Where an effect
 * happens both on entering and on later turns, the hooks lead to one common method. Bonuses from
 * the Modifier_ methods are worked out at each query and stored nowhere.
 */
#include "shapes.h"

namespace {

// As strong as it is gifted.
RULE_CLASS(cCreatureInst1212, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        // Four positive abilities give 4 attack and 4 health. The list is taken afresh at each
        // query, so losing one ability lowers both.
        return (name == ATTACK || name == HEALTH) && IsAlive && IsMe(creature) ? int(GetPositiveAbilities(*this).size()) : 0;
    }
};

// Two that turn into each other: the one by dying, the other by waiting.
RULE_CLASS(cCreatureInst1213, cCreatureInst) {
    void Effect_ThisDeath() override {
        const cSlotPos here = Here();
        // Without a corpse nothing would bring the card to the discard pile, so its id is added by
        // hand. The slot is cleared before the other creature is summoned into it.
        if (!RemoveCorpse(here)) Battle().Player(Own()).DiscardPile.push_back(DefId);       // a corpse goes there by itself
        Summon(1257, here);
        NotifyUsedTurnEffect();
    }
};
RULE_CLASS(cCreatureInst1257, cCounterCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double) override {
        if (!MyTurn(team) || IsTributePaid() || !PayTribute()) return;
        // The position is copied first, because it is needed after this creature has left the
        // slot.
        const cSlotPos here = Here();
        RemoveCreature(here);
        Summon(1213, here);
    }
};

RULE_CLASS(cCreatureInst1219, cCreatureInst) {
    // Reaches the enemies that are there at this moment. Those that enter later can move.
    void Effect_ThisEnter() override { Give({{IMMOBILE, 1}}, {TEAM, Enemy()}); }
};

RULE_CLASS(cCreatureInst1220, cCreatureInst) {
    void Effect_ThisDeath() override {
        for (int i = 0; i < 2; ++i) AddToHand(1040, Own());
        NotifyUsedTurnEffect();
    }
};

// Its blows against the enemy hero also break some cheap gear.
RULE_CLASS(cCreatureInst1221, cCreatureInst) {
    void Effect_ThisCreatureDealtBattleDamageToHero(cHeroInst& hero, cDamageData&) override {
        // A creature that did not survive its own blow breaks nothing.
        if (!IsAlive || hero.Team != Enemy()) return;
        // PickOne() gives null when no gear is cheap enough, and then nothing happens. A cost of 3
        // still qualifies, 4 does not.
        if (const cGearInst* gear = PickOne(gearOf(Enemy(), [](const cGearInst& each) { return each.ManaCost <= 3; }))) DestroyGear(*gear);
        NotifyUsedTurnEffect();
    }
};

// Nothing slows it, no mystical magic finds it, and whoever stands opposite is defenceless.
RULE_CLASS(cCreatureInst1225, cCreatureInst) {
    bool Condition_CanCreatureBeTargeted(const cCreatureSlotInst& slot, const cRuleObject* source) const override {
        // Refuses only if three things hold together: it is alive, the slot is its own, and the
        // source is mystical. The side of the source does not matter.
        return !(IsAlive && Holds(slot) && cBattleMgr::Source_GetQuorvan(source) == MYSTICAL);
    }
    // Steps in while the buff is still being added. The buff is passed by reference, so setting
    // its amount to 0 takes away its force, and other abilities pass untouched.
    void Trigger_CreatureAbilityBeingAdded(cCreatureInst& creature, cAbilityBuffInst& buff) override { if (IsMe(creature) && buff.Ability == SLOW) buff.Amount = 0; }
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        // Read it from the left: another ability, a dead owner or a creature not opposite gives 0.
        // What remains is DUST, lowered by 1, or RESIST, lowered by 99.
        return (name != DUST && name != RESIST) || !IsAlive || creature.Here() != Opposed() ? 0 : name == DUST ? -1 : -99;
    }
};

// Shakes the ground as it enters. Late in the battle it attacks at once.
RULE_CLASS(cCreatureInst1227, cCreatureInst) {
    void Effect_ThisEnter() override {
        HitSlots(2, MAGICAL, {ALLOTHER});
        NotifyUsedTurnEffect();
    }
    // Turn 9 gives nothing, turn 10 and later give haste, even if it entered long before.
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override { return name == HASTE && IsAlive && IsMe(creature) && Battle().CurrentTurnNumber >= 10 ? 1 : 0; }
};

// Both sides change their hands for two new cards.
RULE_CLASS(cCreatureInst1228, cCreatureInst) {
    void Effect_ThisEnter() override {
        // Takes the first card until the hand is empty; takeFrom() shortens the hand itself, so
        // the index stays 0. An empty hand skips the loop.
        for (eTeam team : {Own(), Enemy()})
            for (auto& hand = Battle().Player(team).Hand; !hand.empty();) manager().Execute(cCommandPlayerAddCardToDeck{takeFrom(hand, 0), team, POSITION_RANDOM});
        // Drawing waits until the hands are back in the decks. Otherwise the new cards would be
        // shuffled away too, and as it is, an old card may be drawn again.
        for (eTeam team : {Own(), Enemy()}) Draw(2, team);
        NotifyUsedTurnEffect();
    }
};

// Strikes armored creatures a second time, right through the armor.
RULE_CLASS(cCreatureInst1230, cCreatureInst) {
    void Trigger_CreatureDealtBattleDamageToCreature(cCreatureInst& attacker, cCreatureInst& target, cDamageData&) override {
        // Armor is read from the creature that was struck, while the second blow goes to the
        // opposite slot with the full attack of this moment.
        if (IsMe(attacker) && target.AbilityValue(ARMOR) > 0)
            manager().Execute(cCommandSlotDamageTarget{.Source = this, .Amount = Attack(), .DamageType = PHYSICAL, .Targets = Opposed(), .Piercing = true});
    }
};

RULE_CLASS(cCreatureInst1231, cCreatureInst) {
    void Effect_ThisEnter() override {
        auto& pile = Battle().Player(Own()).DiscardPile;
        const auto creatures = placesOf(pile, [](const cCardDef& card) { return card.CardType == eCardType::CREATURE; });
        // Discards are added at the end of the pile, so the last position is the latest creature.
        // With spell, creature, creature, spell the positions are 1 and 2, and the card at 2
        // returns.
        if (!creatures.empty()) AddToHand(takeFrom(pile, creatures.back()), Own());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst1232, cCreatureInst) {
    // Only its own blows weaken; those it receives do not.
    void Trigger_CreatureDealtBattleDamageToCreature(cCreatureInst& attacker, cCreatureInst& target, cDamageData&) override { if (IsMe(attacker)) GiveTo(target, {{WEAKENED, 1}}); }
};

RULE_CLASS(cCreatureInst1236, cCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double) override {
        if (!MyTurn(team)) return;
        // The healing is fixed at 1 and does not depend on what the enemy hero really loses.
        HealHero(1, Own());
        HitHero(1, UNAVOIDABLE, Enemy());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst1238, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        // Equal health is not enough. Haste vanishes as soon as its hero catches up.
        return name == HASTE && IsAlive && IsMe(creature) && Battle().Hero(Own()).Health < Battle().Hero(Enemy()).Health ? 1 : 0;
    }
};

// Takes the shape of the enemy's last discarded creature, turn after turn.
RULE_CLASS(cCreatureInst1240, cCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double) override {
        if (!MyTurn(team)) return;
        auto& pile = Battle().Player(Enemy()).DiscardPile;
        const auto creatures = placesOf(pile, [](const cCardDef& card) { return card.CardType == eCardType::CREATURE; });
        if (!creatures.empty()) {
            // The cast holds because the positions were filtered for creature cards.
            const auto& model = static_cast<const cCreatureCardDef&>(cardOf(pile[creatures.back()]));
            // Gifts are added to what is there, so the difference is given: with 3 health and a
            // model of 5 it gets 2, with a model of 1 it gets -2.
            GiveTo(*this, {{HEALTH, model.Health - Health}});
            GiveTo(*this, {{ATTACK, model.Attack - Attack()}});
            // The card is used up only after its values were read. Next turn the creature
            // discarded before it serves as the model.
            takeFrom(pile, creatures.back());
        }
        NotifyUsedTurnEffect();
    }
};

// Drinks from the enemy hero, and leads the other vampires.
RULE_CLASS(cCreatureInst1241, cCreatureInst) {
    void Trigger_HeroWasDealtDamage(cHeroInst& hero, cDamageData& damage) override {
        if (!IsAlive || hero.Team != Enemy() || !isFrom(damage, *this)) return;
        // Heals as much as the blow dealt, so 3 damage bring 3 health.
        HealHero(damage.Amount, Own());
        NotifyUsedTurnEffect();
    }
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        // Leaves itself out, so the bonus is for its companions alone.
        return (name == ATTACK || name == HEALTH) && IsAlive && creature.Team == Own() && !IsMe(creature) && creature.HasSubtype("vampire") ? 1 : 0;
    }
};

// Calls a servant or curses an enemy: as it comes, every turn, and as it goes.
RULE_CLASS(cCreatureInst1243, cCreatureInst) {
    void Effect_ThisEnter() override { CallOrCurse(); }
    void Effect_ThisStartTurn(eTeam team, double) override { if (MyTurn(team)) CallOrCurse(); }
    void Effect_ThisDeath() override { CallOrCurse(); }
    void CallOrCurse() {
        const bool canCall = !EmptySlots(Own()).empty(), canCurse = Count(Enemy()) > 0;
        bool calls = canCall;
        // Chance decides only if both are possible: 1 calls, 0 curses. If just one is possible,
        // that one happens, and if neither is, nothing does.
        if (canCall && canCurse) {
            const int drawn{Random(0, 1)};
            calls = drawn == 1;
        }
        if (calls) Summon(1259, {Own(), -1});
        else if (canCurse) Give({{CURSED, 1}}, {RANDOMFROMTEAM, Enemy()});
        NotifyUsedTurnEffect();
    }
};

// Stronger for each of its name.
RULE_CLASS(cCreatureInst1246, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        if ((name != ATTACK && name != HEALTH) || !IsAlive || !IsMe(creature)) return 0;
        // Compares names, not ids, so different cards that share a name count as well.
        const auto isLikeMe = [&](const cCreatureSlotInst& slot) { return slot.HasLiving() && slot.Creature()->Card->CardName == Card->CardName; };
        // The count includes this creature, hence the 1 taken off: with three of the name in play
        // each such creature gets 2.
        return int(std::ranges::count_if(Battle().CreatureSlotMgr.GetTeamSlots(Own()), isLikeMe)) - 1;
    }
};

RULE_CLASS(cCreatureInst1247, cCreatureInst) {
    // Grows only while a world is in play, no matter who brought it.
    void Effect_ThisStartTurn(eTeam team, double) override { if (MyTurn(team) && Battle().World()) Give({{ATTACK, 1}, {HEALTH, 1}}, Here()); }
};
RULE_CLASS(cCreatureInst1249, cCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double) override { if (MyTurn(team)) Give({{ATTACK, 1}, {HEALTH, 1}}, Here()); }
    // Speaks only for its own slot. Entering with 3 health it could attack after two turns of
    // growth, and damage that takes it below 5 holds it back again.
    bool Condition_CanCreatureAttack(const cCreatureSlotInst& slot) const override { return !Holds(slot) || Health >= 5; }
};

RULE_CLASS(cCreatureInst1251, cCreatureInst) {
    void Effect_ThisEnter() override {
        manager().Execute(cCommandGearStealRandom{.CasterTeam = Own(), .Subtype = "relic"});
        NotifyUsedTurnEffect();
    }
};

// There shall be no other legends in play. It finds its side's in the deck, one every turn.
RULE_CLASS(cCreatureInst1253, cCreatureInst) {
    void Effect_ThisEnter() override {
        for (eTeam team : TEAMS) {
            for (int i = 0; i < CREATURE_SLOTS; ++i) {
                const cCreatureInst* const other = Battle().Slot({team, i}).Creature();
                // An empty slot yields null, and this creature has to be spared, as it may be a
                // legend itself.
                if (other && !IsMe(*other) && IsLegend(*other->Card)) RemoveCreature({team, i}, true);
            }
            destroyGearWhere(team, [](const cGearInst& each) { return IsLegend(*each.Card); });
        }
        // The world belongs to neither side, so it is looked at once, after the loop over the
        // teams.
        if (Battle().World() && IsLegend(*Battle().World()->Card)) Battle().SetWorld(nullptr);
        NotifyUsedTurnEffect();
    }
    void Effect_ThisStartTurn(eTeam team, double) override {
        if (!MyTurn(team)) return;
        auto& deck = Battle().Player(Own()).Deck;
        const auto legends = placesOf(deck, IsLegend);
        // Takes the first legend in the order of the deck, and nothing if none is left.
        if (!legends.empty()) AddToHand(takeFrom(deck, legends.front()), Own());
        NotifyUsedTurnEffect();
    }
    // Being static, it can be handed to placesOf() as it is and called from a lambda that captures
    // nothing.
    static bool IsLegend(const cCardDef& card) { return card.Rarity == eRarities::LEGENDARY; }
};

// Stands alone: no hand, no companions, and nobody can aim at it.
RULE_CLASS(cCreatureInst1254, cCreatureInst) {
    void Effect_ThisEnter() override {
        Forsake();
        NotifyUsedTurnEffect();
    }
    // Repeated every turn, so cards and companions gained since then go as well.
    void Effect_ThisStartTurn(eTeam team, double) override { if (MyTurn(team)) Forsake(); }
    void Forsake() {
        // The number is fixed beforehand because the hand shrinks with each discard. Counting up
        // against the live size would stop after two of four cards.
        for (auto left = Battle().Player(Own()).Hand.size(); left > 0; --left) DiscardRandom(Own());
        HitSlots(1, DESTROY, {ALLOTHER, Own()});
    }
    // Its own side cannot aim at it either, as the source is ignored.
    bool Condition_CanCreatureBeTargeted(const cCreatureSlotInst& slot, const cRuleObject*) const override { return !Holds(slot); }
};

// Answers whoever aims at it.
RULE_CLASS(cCreatureInst1255, cCreatureInst) {
    // The source is not passed on: hitSomebody() gets just this creature, the amount and the kind
    // of damage.
    void Trigger_CreatureTargeted(cCreatureInst& creature, const cRuleObject*) override { if (IsAlive && IsMe(creature)) hitSomebody(*this, 2, MAGICAL); }
};

}
CLASS_TABLE(reborn_creatures_1212_1257)
