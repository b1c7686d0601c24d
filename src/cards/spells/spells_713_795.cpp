/*
 * Holds the rules of single spells, one class for each. An untargeted spell acts in ExecuteSpell;
 * a targeted one first answers through its CanTarget method whether a slot or hero is allowed, and
 * then receives the chosen one in its matching Execute method. The classes keep no results between
 * casts: they read the battle as it stands and change it through shared helpers such as HitSlots
 * and Give or through manager commands. Where a spell has several steps, a later one often works
 * on what an earlier one left behind.
 */
#include "shapes.h"

namespace {

RULE_CLASS(cSpellInst713, cUntargetedSpell) {
    void ExecuteSpell() override {
        // The hand is looked at first, so an enemy without cards takes 2 damage, and one with
        // cards loses a card but no health.
        if (Battle().Player(Enemy()).Hand.empty()) HitHero(2, PHYSICAL, Enemy());
        else DiscardRandom(Enemy());
    }
};

RULE_CLASS(cSpellInst714, cTargetedSpell<CREATURE, ENEMY>) {
    bool CanTargetCreature(cSlotPos at) const override { return at.Team != Own(); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        HitSlots(2, PHYSICAL, at);
        HitHero(1, PHYSICAL, at.Team);
    }
};

// Poisons an own creature together with the one opposite.
RULE_CLASS(cSpellInst716, cTargetedSpell<CREATURE, FRIENDLY>) {
    bool CanTargetCreature(cSlotPos at) const override { return at.Team == Own(); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        Give({{POISONED, 1}}, at);
        Give({{POISONED, 1}}, {OPPOSITE, at});
    }
};

RULE_CLASS(cSpellInst718, cTargetedSpell<CREATURE, EITHER, FRIENDLY>) {
    bool CanTargetCreature(cSlotPos) const override { return true; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        // Either subtype is enough, and having both still brings only 1 health. Any other creature
        // gets TRAMPLE with a HEALTH amount of 0.
        const bool isHuge = LivingAt(at)->HasSubtype("giant") || LivingAt(at)->HasSubtype("titan");
        Give({{TRAMPLE, 1}, {HEALTH, isHuge ? 1 : 0}}, at);
    }
};

RULE_CLASS(cSpellInst720, cUntargetedSpell) {
    // A single fairy is enough for the second mana; five of them still bring 2.
    void ExecuteSpell() override { AddMana(Count(Own(), "fairy") > 0 ? 2 : 1, Own()); }
};

RULE_CLASS(cSpellInst722, cUntargetedSpell) {
    void ExecuteSpell() override { HitSlots(1, MAGICAL, {RANDOMCREATUREORHEROFROMTEAM, Enemy()}); }
};

// Armors a good creature with the number of its companions.
RULE_CLASS(cSpellInst724, cTargetedSpell<CREATURE, FRIENDLY>) {
    // The slot may hold nothing living, so LivingAt is tested before its faction is read.
    bool CanTargetCreature(cSlotPos at) const override { return at.Team == Own() && LivingAt(at) && contains(GOOD_ALLIANCE, LivingAt(at)->Quorvan); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override { Give({{ARMOR, Count(Own())}}, at); }
};

RULE_CLASS(cSpellInst726, cUntargetedSpell) {
    void ExecuteSpell() override { Give({{CURSED, 1}}, {TEAM, Enemy()}); }
};

// The more gear the enemy has, the more it hurts, up to 5.
RULE_CLASS(cSpellInst742, cUntargetedSpell) {
    // size() is unsigned and std::min needs two values of one type, hence the int. Seven pieces of
    // gear give 5 damage, three give 3 and none give 0.
    void ExecuteSpell() override { HitHero(std::min(5, int(Battle().GearMgr.GetAllGearForTeam(Enemy()).size())), PHYSICAL, Enemy()); }
};

// Strengthens a creature, and its kin on the caster's side.
RULE_CLASS(cSpellInst743, cTargetedSpell<CREATURE, EITHER, FRIENDLY>) {
    bool CanTargetCreature(cSlotPos) const override { return true; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        // This is a reference and not a copy. It is read again for each creature in the loop, so
        // the target's subtypes have to stay alive until the loop is done.
        const cSubtypes& kin = *LivingAt(at)->Subtypes;
        Give({{ATTACKUP, 1}, {HEALTH, 1}}, at);
        eachLiving(Own(), [&](const cCreatureInst& each) {
            // The target matches its own subtypes, so without the test of the slot one on the
            // caster's side would be strengthened twice. A target on the enemy's side has had its
            // bonus above, and its kin are still looked for on the caster's side.
            if (each.Here() != at && shareSubtype(*each.Subtypes, kin)) Give({{ATTACKUP, 1}, {HEALTH, 1}}, each.Here());
        });
    }
};

// Shuffles all discarded spells into the deck, and finds another.
RULE_CLASS(cSpellInst744, cUntargetedSpell) {
    cSpellInst744() { BanishWhenCast = true; }
    void ExecuteSpell() override {
        takeMatching(Battle().Player(Own()).DiscardPile, eCardType::SPELL, ALL_OF_THEM, [&](int card) {
            manager().Execute(cCommandPlayerAddCardToDeck{card, Own(), POSITION_RANDOM});
        });
        // The search comes after the shuffle, so the spells that just went back can be found too.
        // Cards with this spell's own DefId are left out, or one copy could fetch the next.
        manager().Execute(cCommandPlayerSearchDeckForCard{Own(), {.Types = setOf({eCardType::SPELL}), .ExcludeDefId = DefId}});
    }
    // takeMatching wants an upper limit, and no pile comes near the greatest int, so this one
    // never cuts the taking short.
    static constexpr int ALL_OF_THEM = std::numeric_limits<int>::max();
};

// Sews a creature together from up to five discarded ones.
RULE_CLASS(cSpellInst745, cTargetedSpell<CREATURE_SLOT, FRIENDLY>) {
    cSpellInst745() { targetsEmptySlot = true; }
    bool CanTargetCreatureSlot(cSlotPos at) const override { return IsEmpty(at); }
    void ExecuteCreatureSlotTargetSpell(cSlotPos at) override {
        int parts = 0;
        // The callback only counts, so parts ends between 0 and 5: two creatures in the pile give
        // 2. Nothing here puts the taken cards anywhere else.
        takeMatching(Battle().Player(Own()).DiscardPile, eCardType::CREATURE, 5, [&](int) { ++parts; });
        Summon(803, at);
        cCreatureInst* const sewn = Battle().Slot(at).Creature();
        // The slot is read after the summon and can still be empty, in which case there is nobody
        // to strengthen.
        if (!sewn) return;
        GiveTo(*sewn, {{ATTACK, parts}});
        sewn->NotifyUsedTurnEffect();
    }
};

// Lifts up the good creatures of its side. Humans become angels.
RULE_CLASS(cSpellInst746, cUntargetedSpell) {
    void ExecuteSpell() override {
        eachLiving(Own(), [&](cCreatureInst& each) {
            // This return leaves only the lambda, so the loop goes on with the next creature.
            if (!contains(GOOD_ALLIANCE, each.Quorvan)) return;
            Give({{HEALTH, 1}}, each.Here());
            each.Heal(99);
            // Good creatures of other kinds stop here, with the health and the healing but without
            // wings.
            if (!each.HasSubtype("human")) return;
            Give({{FLYING, 1}}, each.Here());
            each.AddSubtype("angel");
        });
    }
};

// Throws a card away for a blow.
RULE_CLASS(cSpellInst747, cTargetedSpell<CREATURE, EITHER, ENEMY>) {
    // This card itself still takes up a place in the hand, so a second one is needed to throw
    // away.
    bool Condition_CanPlayThisCard() const override { return Battle().Player(Own()).Hand.size() > 1; }
    bool CanTargetCreature(cSlotPos) const override { return true; }
    // The discard is the price and is paid first. A result of -1 means that no card went, and then
    // there is no blow.
    void ExecuteCreatureTargetSpell(cSlotPos at) override { if (DiscardRandom(Own()) != -1) HitSlots(3, UNAVOIDABLE, at); }
};

RULE_CLASS(cSpellInst765, cUntargetedSpell) {
    void ExecuteSpell() override { eachLiving(eTeam::None, [&](const cCreatureInst& each) { if (each.HasSubtype("egg")) HitSlots(1, DESTROY, each.Here()); }); }
};

// Its strength is what its caster has of one faction, creatures and gear.
template<eQuorvans Source> struct cDevotionSpell : cTargetedSpell<CREATURE, EITHER, ENEMY> {
    // Both kinds add up: two creatures and one piece of gear of Source give 3. It is counted anew
    // at each call, so it follows the board.
    int Devotion() const {
        return Count(Own(), setOf({Source})) + int(gearOf(Own(), [](const cGearInst& gear) { return gear.Card->Quorvan == Source; }).size());
    }
};
RULE_CLASS(cSpellInst771, cDevotionSpell<LIGHT>) {
    // With a devotion of 3, creatures that cost up to 3 can be chosen; with 0, only those that
    // cost nothing.
    bool CanTargetCreature(cSlotPos at) const override { return StatAt(at, MANACOST) <= Devotion(); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override { RemoveCreature(at, true); }
};
RULE_CLASS(cSpellInst776, cDevotionSpell<DARK>) {
    bool CanTargetCreature(cSlotPos) const override { return true; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override { HitSlots(Devotion(), UNAVOIDABLE, at); }
};

RULE_CLASS(cSpellInst778, cTargetedSpell<HERO, EITHER, FRIENDLY>) {
    bool CanTargetHero(eTeam) const override { return true; }
    void ExecuteHeroTargetSpell(eTeam team) override {
        // The mill goes first, so the draw works on the deck that it leaves.
        Mill(3, team);
        Draw(1, team);
    }
};

// Each side's oldest discarded spells go back into its deck, and creatures from the bottom of the deck are discarded.
RULE_CLASS(cSpellInst781, cUntargetedSpell) {
    cSpellInst781() { BanishWhenCast = true; }
    void ExecuteSpell() override {
        for (eTeam team : TEAMS) {
            cPlayer& player = Battle().Player(team);
            // Taking starts at the front, which is the oldest end of the pile and the bottom of
            // the deck, since new discards are pushed to the back. At most two cards go, and they
            // return to the deck of team, not of the caster.
            takeMatching(player.DiscardPile, eCardType::SPELL, 2, [&](int card) { manager().Execute(cCommandPlayerAddCardToDeck{card, team, POSITION_RANDOM}); });
            takeMatching(player.Deck, eCardType::CREATURE, 2, [&](int card) { player.DiscardPile.push_back(card); });
        }
    }
};

// A fork of lightning. It is stronger when that side's hero has no mana left.
RULE_CLASS(cSpellInst783, cTargetedSpell<CREATURE, EITHER, ENEMY>) {
    bool CanTargetCreature(cSlotPos) const override { return true; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        // Mana is read once, before the first hit, so the hits below share one value: 2 against a
        // side whose hero has 0 mana, 1 against one with 3.
        const int damage = Battle().Hero(at.Team).Mana == 0 ? 2 : 1;
        HitSlots(damage, MAGICAL, at);
        HitSlots(damage, MAGICAL, {ADJACENT, at});
        HitHero(damage, MAGICAL, Enemy());
    }
};

RULE_CLASS(cSpellInst786, cTargetedSpell<CREATURE, EITHER, FRIENDLY>) {
    bool CanTargetCreature(cSlotPos) const override { return true; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override { Give({{ATTACKUP, 2}, {IMMOBILE, 1}}, at); }
};

RULE_CLASS(cSpellInst795, cUntargetedSpell) {
    void ExecuteSpell() override {
        // The amount of poison does not matter, anything above 0 is deadly, and the caster's own
        // creatures are not spared.
        eachLiving(eTeam::None, [&](const cCreatureInst& each) { if (each.AbilityValue(POISONED) > 0) HitSlots(1, DESTROY, each.Here()); });
    }
};

}
CLASS_TABLE(spells_713_795)
