/*
 * Gives a third group of spell cards their effects, and adds two small bases for cards that differ
 * in little: one adds a random card from a fixed list to the hand, the other accepts targets on
 * the caster's side. The remaining spells plug into the shared targeted and untargeted shapes.
 * Several weigh up a hand, a pile or the battle before they act, and they take what they need from
 * a creature or card before they remove it. Choices that can find nothing are tested, so a cast
 * may do part of its work or none.
 */
#include "shapes.h"

namespace {

// Finds one of many spells and creatures.
template<std::size_t N> struct cFindingSpell : cUntargetedSpell {
    explicit cFindingSpell(const std::array<int, N>& cards) : mCards(cards) {}
    void ExecuteSpell() override {
        // Random can return its upper bound, so the last valid index is N - 1. The list must not
        // be empty.
        const int found{Random(0, int(N) - 1)};
        AddToHand(mCards[std::size_t(found)], Own());
    }

private:
    // A reference and not a copy, so the list must outlive the spell. The two lists below live as
    // long as the program.
    const std::array<int, N>& mCards;
};
// Card ids. The array counts its own entries and size() passes that number on as N, so the list
// can change without a change to the class.
constexpr std::array GOOD_FINDS{
    49, 65, 158, 68, 62, 69, 138, 145, 1009, 1050, 1011, 964, 1016, 1042, 1052, 1051, 1053, 988, 1059, 1067, 227, 226,
    286, 339, 234, 275, 335, 221, 220, 236, 265, 385, 420, 381, 402, 416, 383, 418, 562, 571, 634, 631, 640, 587, 596,
    588, 836, 888, 891, 1170, 1171, 1185, 1198, 1200};
constexpr std::array EVIL_FINDS{
    48, 140, 56, 55, 67, 132, 792, 956, 862, 1026, 1029, 1074, 1075, 1080, 1083, 1090, 1091, 1093, 850, 218, 235, 237,
    306, 338, 378, 516, 413, 369, 382, 417, 540, 747, 664, 608, 609, 611, 618, 824, 1032, 978, 1210, 1213, 1214, 1224,
    1226, 1227, 1228, 1239, 1241, 1243};
RULE_CLASS(cSpellInst1116, cFindingSpell<GOOD_FINDS.size()>) { cSpellInst1116() : cFindingSpell(GOOD_FINDS) {} };
RULE_CLASS(cSpellInst1117, cFindingSpell<EVIL_FINDS.size()>) { cSpellInst1117() : cFindingSpell(EVIL_FINDS) {} };

// Aimed at an own creature.
struct cFriendlySpell : cTargetedSpell<CREATURE, FRIENDLY> {
    bool CanTargetCreature(cSlotPos at) const override { return at.Team == Own(); }
};
RULE_CLASS(cSpellInst1160, cFriendlySpell) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override { Give({{ATTACKUP, 1}, {HEALTH, 1}, {INDESTRUCTIBLE, 1}}, at); }
};
RULE_CLASS(cSpellInst1168, cFriendlySpell) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override { manager().Execute(cCommandCreatureTurnInto{at, 326}); }
};
RULE_CLASS(cSpellInst1176, cFriendlySpell) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override { Give({{ATTACKUP, 1, 1}, {HEALTH, 1, 1}, {ARMOR, 2, 1}}, at); }
};

// Removes a token, creature or gear.
RULE_CLASS(cSpellInst1163, cTargetedSpell<CREATUREORGEAR, EITHER, ENEMY>) {
    // A creature counts as a token through its card or through a subtype that it was given later,
    // as spell 1067 does with its copy.
    bool CanTargetCreature(cSlotPos at) const override { return LivingAt(at) && (LivingAt(at)->Card->Token || LivingAt(at)->HasSubtype("token")); }
    bool CanTargetGear(const cGearInst& gear) const override { return gear.Card->HasSubtype("token"); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override { HitSlots(0, DESTROY, at); }
    void ExecuteGearTargetSpell(cGearInst& gear) override { DestroyGear(gear); }
};

// Nothing protects gear from it, and nothing is left.
RULE_CLASS(cSpellInst1167, cTargetedSpell<GEAR>) {
    bool CanTargetGear(const cGearInst&) const override { return true; }
    void ExecuteGearTargetSpell(cGearInst& gear) override {
        // Sends the command itself instead of calling DestroyGear, because it has to keep the card
        // out of the discard pile.
        manager().Execute(cCommandGearDestroy{.Team = gear.Team, .InstId = gear.InstId, .AddToDiscardPile = false, .SelfDestroy = true});
    }
};

RULE_CLASS(cSpellInst1170, cUntargetedSpell) {
    void ExecuteSpell() override { HitSlots(4, PHYSICAL, {ALL}); }
};

RULE_CLASS(cSpellInst1178, cTargetedSpell<CREATURE, EITHER, FRIENDLY>) {
    bool CanTargetCreature(cSlotPos) const override { return true; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        // Clears the bad effects first, so that the clearing cannot touch what is given next.
        manager().Execute(cCommandCreatureRemoveStatusEffects{1, NEGATIVE_EFFECTS, at});
        Give({{PURESOUL, 1}, {SUPPORT, 1}}, at);
    }
};

// A card for a mana, and another one when it is a beast.
RULE_CLASS(cSpellInst1188, cUntargetedSpell) {
    void ExecuteSpell() override {
        Draw(1, Own());
        AddMana(-1, Own());
        const auto& hand = Battle().Player(Own()).Hand;
        // A drawn card goes to the end of the hand, which is why the last one is looked at.
        // Calling back() on an empty hand is undefined, so emptiness is tested first.
        if (!hand.empty() && cardOf(hand.back()).HasSubtype("beast")) Draw(1, Own());
    }
};

// Mills the enemy for each creature that its caster has in play and in hand.
RULE_CLASS(cSpellInst1191, cUntargetedSpell) {
    void ExecuteSpell() override {
        const auto inHand = placesOf(Battle().Player(Own()).Hand, [](const cCardDef& card) { return card.CardType == eCardType::CREATURE; }).size();
        // With 3 creatures in play and 2 creature cards in hand the enemy loses 5 cards.
        Mill(Count(Own()) + int(inHand), Enemy());
    }
};

RULE_CLASS(cSpellInst1192, cUntargetedSpell) {
    void ExecuteSpell() override { Give({{SLOW, 1}, {DUST, 1}}, {TEAM, Enemy()}); }
};

RULE_CLASS(cSpellInst1195, cUntargetedSpell) {
    // In the discard pile this card could be shuffled back into the deck by another copy, again
    // and again. Banishing it prevents that.
    cSpellInst1195() { BanishWhenCast = true; }
    void ExecuteSpell() override {
        // takeFrom shortens the pile by its first card on every round, which is what ends the
        // loop. An empty pile means no round at all.
        for (auto& pile = Battle().Player(Own()).DiscardPile; !pile.empty();)
            manager().Execute(cCommandPlayerAddCardToDeck{takeFrom(pile, 0), Own(), POSITION_RANDOM});
    }
};

// A creature starts its life again.
RULE_CLASS(cSpellInst1200, cTargetedSpell<CREATURE>) {
    bool CanTargetCreature(cSlotPos) const override { return true; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        // Kept in a local, because the creature is gone by the time it is summoned again. The new
        // one is made from this id, so it does not take over the old one's state.
        const int card = LivingAt(at)->DefId;
        RemoveCreature(at);
        Summon(card, at, true);
        if (cCreatureInst* reborn = Battle().Slot(at).Creature()) reborn->NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cSpellInst1201, cTargetedSpell<HERO_ABILITY, ENEMY>) {
    // AsCharge gives null for an ability of another kind, so it is tested before Charges is read.
    // At least one charge is needed, or there would be nothing to take.
    bool CanTargetHeroAbility(const cHeroAbility& ability) const override { return ability.AsCharge() && ability.AsCharge()->Charges > 0; }
    void ExecuteHeroAbilityTargetSpell(cHeroAbility& ability) override {
        AddCharges(-1, ability.Team, ability.AbilityIndex);
        // The gain is random among the caster's abilities and need not match the one that lost the
        // charge.
        AddRandomCharge(1, Own());
    }
};

RULE_CLASS(cSpellInst1208, cTargetedSpell<CREATURE, EITHER, FRIENDLY>) {
    bool CanTargetCreature(cSlotPos) const override { return true; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override { Give({{ATTACKUP, 2}, {HEALTH, 1}, {POISONED, 1}}, at); }
};

// Fires all keywords of an own creature at the enemy hero.
RULE_CLASS(cSpellInst1211, cTargetedSpell<CREATURE, FRIENDLY>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        // The command returns what it removed, and the number of entries becomes the damage: three
        // entries make 3. The high Count is there so that none is held back.
        const auto removed = manager().Execute(cCommandCreatureRemoveAbilities{.Ability = NO_ABILITY, .Targets = at, .Count = 999, .Source = this}).size();
        HitHero(int(removed), MAGICAL, Enemy());
    }
};

RULE_CLASS(cSpellInst1216, cTargetedSpell<CREATURE, EITHER, ENEMY>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override { HitSlots(5, MAGICAL, at); }
};

RULE_CLASS(cSpellInst1217, cUntargetedSpell) {
    void ExecuteSpell() override { Give({{IMMOLATE, 1}}, {TEAM, Enemy()}); }
};

RULE_CLASS(cSpellInst1222, cTargetedSpell<CREATURE, EITHER, ENEMY>) {
    // Exactly 3, so cheaper creatures are out of reach too.
    bool CanTargetCreature(cSlotPos at) const override { return StatAt(at, MANACOST) == 3; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override { HitSlots(99, DESTROY, at); }
};

// One great moment, and the end.
RULE_CLASS(cSpellInst1224, cTargetedSpell<CREATURE, FRIENDLY>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        Give({{ATTACKUP, 3}, {HEALTH, 3}}, at);
        Battle().Slot(at).Creature()->DestroyAtEndOfTurn = true;
    }
};

// Strikes the enemy's gear, creatures and hero, one of each.
RULE_CLASS(cSpellInst1226, cUntargetedSpell) {
    void ExecuteSpell() override {
        // PickOne gives null when the enemy has no gear of cost 3 or less. The other two strikes
        // follow all the same.
        if (const cGearInst* gear = PickOne(gearOf(Enemy(), [](const cGearInst& each) { return each.ManaCost <= 3; }))) DestroyGear(*gear);
        HitSlots(2, MAGICAL, {RANDOMFROMTEAM, Enemy()});
        HitHero(2, MAGICAL, Enemy());
    }
};

RULE_CLASS(cSpellInst1234, cTargetedSpell<CREATURE, EITHER, ENEMY>) {
    bool CanTargetCreature(cSlotPos) const override { return true; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        HitSlots(2, UNAVOIDABLE, at);
        // A fixed amount that does not depend on how much of the damage went through.
        HealHero(2, Own());
    }
};

// The enemy discards the card that costs the most, at the price of a health.
RULE_CLASS(cSpellInst1235, cUntargetedSpell) {
    void ExecuteSpell() override {
        // Paid before the enemy's hand is looked at, so it is also due when that hand is empty.
        HitHero(1, UNAVOIDABLE, Own());
        const auto& hand = Battle().Player(Enemy()).Hand;
        int best = 0, place = 0;
        for (int i = 0; i < int(hand.size()); ++i) {
            const int cost = cardOf(hand[std::size_t(i)]).ManaCost;
            if (cost < best) continue;
            // With costs of 2, 5 and 5 the place moves to 1, and then to 2 if the draw gives 1. If
            // every card costs 0 the place is still a valid one, as it starts at the first card.
            if (cost == best) {
                const int tie{Random(0, 1)};
                if (tie == 0) continue;
            }
            best = cost;
            place = i;
        }
        if (!hand.empty()) manager().Execute(cCommandPlayerDiscardCard{place, Enemy()});
    }
};

// Trades an own creature for cards, more of them for a big one.
RULE_CLASS(cSpellInst1237, cTargetedSpell<CREATURE, FRIENDLY>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        // Read before the kill, as the slot may no longer hold the creature afterwards.
        const int cost = StatAt(at, MANACOST);
        // Draws only if the destruction took effect. A cost of 5 brings 3 cards, a cost of 4
        // brings 2.
        if (HitSlots(0, DESTROY, at) > 0) Draw(cost >= 5 ? 3 : 2, at.Team);
    }
};

RULE_CLASS(cSpellInst1239, cUntargetedSpell) {
    void ExecuteSpell() override { eachLiving(Enemy(), [&](const cCreatureInst& each) { HitSlots(each.ManaCost <= 2 ? 2 : 1, UNAVOIDABLE, each.Here()); }); }
};

// The enemy discards a spell. Then all discarded spells are gone for good, with every copy in the deck.
RULE_CLASS(cSpellInst1242, cUntargetedSpell) {
    void ExecuteSpell() override {
        cPlayer& enemy = Battle().Player(Enemy());
        const auto isSpell = [](const cCardDef& card) { return card.CardType == eCardType::SPELL; };
        // Comes first, so that the discarded spell already lies in the pile when the pile is
        // searched. Without a spell in hand this step is skipped and the rest still runs.
        if (const auto place = PickOne(placesOf(enemy.Hand, isSpell))) manager().Execute(cCommandPlayerDiscardCard{int(*place), Enemy()});
        std::vector<int> forgotten;
        // The largest int serves as no limit. The ids are collected as the cards leave the pile,
        // and a repeated id does no harm because the list is only searched.
        takeMatching(enemy.DiscardPile, eCardType::SPELL, std::numeric_limits<int>::max(), [&](int card) { forgotten.push_back(card); });
        // Compares by id, so one discarded spell takes all its copies out of the deck. Copies in
        // the hand stay.
        std::erase_if(enemy.Deck, [&](int card) { return std::ranges::find(forgotten, card) != forgotten.end(); });
    }
};

// Builds a creature as big and as gifted as the battle is old.
RULE_CLASS(cSpellInst1252, cUntargetedSpell) {
    bool CanCastNoTargetSpell() const override { return !EmptySlots(Own()).empty(); }
    void ExecuteSpell() override {
        const auto at = PickOne(EmptySlots(Own()));
        if (!at) return;
        const int size = int(Battle().CurrentTurnNumber);
        // On turn 7 the creature gets a ReassembleValue of 7 and a mana cost of 7, and the loop
        // below then asks for 7 random keywords.
        manager().Execute(cCommandSlotPutCreatureInSlot{.CreatureDefId = 1256, .At = *at, .ReassembleValue = size, .ForcedManaCost = size});
        for (int i = 0; i < size; ++i) giveRandomKeyword(*this, *at);
    }
};

}
CLASS_TABLE(reborn_spells_1116_1252)
