// Cards on their way between deck, hand, discard pile and banish list.
#include "cBattleScene.h"
#include "cWitness.h"

namespace {

constexpr int EAR = 930;
// Adds nothing to the witness; it gives it a gear id under which a scene can put it into play.
RULE_CLASS(cGearInst930, cWitness) {};
// Brings a card back to the hand from which one was discarded.
RULE_CLASS(cGearInst931, cGearInst) {
    // The draw in answer may overfill the hand and cause another discard, which would lead back
    // here. The flag lets just the first discard be answered.
    void Trigger_PlayerDiscard(eTeam team, const cCardDef&) override { if (IsFirst) Again(team); }
private:
    bool IsFirst = true;
    void Again(eTeam team) {
        // Cleared before the draw, not after it, because the trigger can be entered again while
        // the card is being drawn.
        IsFirst = false;
        Draw(1, team);
    }
};

}
CLASS_TABLE(piles_test)
namespace {

using cCards = std::vector<int>;
using cNotes = cWitness::cNotes;

// 2: a dear bird, 3: a dark beast, 4: gear, 5: a spell; side 0 holds nothing.
class cPileScene : public cBattleScene {
public:
    // The classes are registered before the gear with its own class enters play. Costs, colours
    // and subtypes are spread so that each search below has a single right answer.
    cPileScene() {
        registerClasses(piles_test());
        Define({.Id = 2, .Cost = 6, .Quorvan = LIGHT, .Subtypes = {"bird"}});
        Define({.Id = 3, .Cost = 3, .Quorvan = DARK, .Subtypes = {"beast", "token"}});
        Define({.Id = 4, .Kind = eCardType::GEAR, .Cost = 2, .Quorvan = DARK});
        Define({.Id = 5, .Kind = eCardType::SPELL, .Cost = 0, .Quorvan = LIGHT});
        for (int gear : {EAR, 931}) Define({.Id = gear, .Kind = eCardType::GEAR});
        // The witness sits with the other side, so that gear counted for MINE is just what a test
        // has played.
        Gear(EAR, THEIRS);
        Hand(MINE, {});
        // Taking the notes also empties them. What was noted while the scene was set up is thrown
        // away here, so a test sees its own events alone.
        cWitness::TakeNotes();
    }
    cPlayer& Player(eTeam team = MINE) { return Battle().Player(team); }
    // Copies the pile from front to back, and the front is the bottom. The last number in an
    // expected deck is therefore the next card to be drawn.
    static cCards All(const cList<int>& pile) { return {pile.begin(), pile.end()}; }
    cCards Hand() { return All(Player().Hand); }
    cCards Deck() { return All(Player().Deck); }
    cCards Discarded() { return All(Player().DiscardPile); }
    using cBattleScene::Deck, cBattleScene::Hand;
};

// ------------------------------------------------------------------ before the game
TEST(Piles, OpeningHandComesFromTheTop) {
    cPileScene scene;
    const cDeckDef deck(std::string("deck"));
    cBattleData data(deck, deck);
    data.StartSeed = 5;
    const auto deal = [&](eTeam team) {
        // Hand and deck are laid out anew for each deal, so two deals differ by the seed and the
        // side and not by what an earlier one left.
        scene.Player(team).Hand = {};
        scene.Player(team).Deck = {1, 2, 3, 4, 5};
        scene.Player(team).PreGameSetup(data);
        return scene.All(scene.Player(team).Hand);
    };
    EXPECT_EQ(deal(MINE), deal(MINE));
    EXPECT_NE(deal(MINE), deal(THEIRS));                     // each side shuffles with a seed of its own
    data.TutorialPlayerDeck = {1, 2, 3, 4};
    // A tutorial deck replaces the player's own and is not shuffled: three cards come off the
    // back, 4, then 3, then 2.
    EXPECT_EQ(deal(MINE), (cCards{4, 3, 2}));
    data.TutorialPlayerDeck = {1};
    // With fewer than three cards the deal stops early, and running out at this stage does not
    // cost the game.
    EXPECT_EQ(deal(MINE), (cCards{1}));
    EXPECT_FALSE(scene.Player().IsDead());
}

// ------------------------------------------------------------------ the hand
TEST(Piles, SixthCardIsSeenBeforeTheOldestGoes) {
    cPileScene scene;
    scene.Hand(MINE, {1, 2, 3, 4, 5});
    scene.Deck(MINE, {1, 3});
    manager().Execute(cCommandPlayerDrawCard{1, MINE});
    // The drawn card joins the hand first, so the witness sees six. Then the front card, which is
    // the oldest, goes to the discard pile.
    EXPECT_EQ(cWitness::TakeNotes(), (cNotes{"drawn, hand of 6", "discarded 1"}));
    EXPECT_EQ(scene.Hand(), (cCards{2, 3, 4, 5, 3}));
    EXPECT_EQ(scene.Discarded(), (cCards{1}));
    EXPECT_EQ(scene.Player().StatCardsDrawnThisTurn, 2);     // with the one at the start of the turn
}

TEST(Piles, EmptyDeckLosesTheGame) {
    cPileScene scene;
    scene.Deck(MINE, {});
    scene.Player().DrawCard(true);
    EXPECT_FALSE(scene.Player().IsDead());
    scene.Deck(THEIRS, {2});
    // With the last argument true the card comes from the other side's deck, since MINE has none
    // left. The next such draw finds both decks empty and loses the game.
    manager().Execute(cCommandPlayerDrawCard{1, MINE, true});
    EXPECT_EQ(scene.Hand(), (cCards{2}));
    EXPECT_FALSE(scene.Player().IsDead());
    manager().Execute(cCommandPlayerDrawCard{1, MINE, true});
    scene.Settle();
    EXPECT_EQ(scene.Battle().GameWinner, cCardBattle::COMPUTER_WON);
}

TEST(Piles, DiscardFromTheHand) {
    cPileScene scene;
    // Yields the id of the card that left, or -1 if none did. Index -1 asks for a random card,
    // which is why it costs a random number.
    const auto discard = [&](int index, bool banish = false) { return manager().Execute(cCommandPlayerDiscardCard{index, MINE, banish}); };
    auto seed = scene.Battle().Progress.Seed;
    EXPECT_EQ(discard(-1), -1);
    EXPECT_EQ(scene.DrawsSince(seed), 1);                    // an empty hand costs the random number too
    scene.Hand(MINE, {2, 3, 4});
    // Three cards have the indices 0 to 2, so 3 is out of range: nothing leaves the hand and
    // nobody is told.
    EXPECT_EQ(discard(3), -1);
    EXPECT_EQ(discard(1), 3);
    EXPECT_EQ(cWitness::TakeNotes(), (cNotes{"discarded 3"}));
    EXPECT_EQ(discard(0, true), 2);
    // A banished card skips the discard pile, and the witness hears of no discard.
    EXPECT_EQ(cWitness::TakeNotes(), cNotes{});
    EXPECT_EQ(scene.Hand(), (cCards{4}));
    EXPECT_EQ(scene.All(scene.Player().BanishList), (cCards{2}));
}

TEST(Piles, ADiscardedCardHasLeftBeforeAnybodyHearsOfIt) {
    cPileScene scene;
    scene.Gear(931, MINE);
    scene.Hand(MINE, {1, 2, 3, 4, 5});
    scene.Deck(MINE, {1, 2});
    // Card 3 leaves four cards, and the drawn 2 makes five. Were 3 still in the hand during the
    // trigger, the draw would make six and drive out card 1.
    manager().Execute(cCommandPlayerDiscardCard{2, MINE});   // so the draw in answer finds room
    EXPECT_EQ(scene.Hand(), (cCards{1, 2, 4, 5, 2}));
    EXPECT_EQ(scene.Discarded(), (cCards{3}));
}

TEST(Piles, SwitchedHandsKeepTheirOrder) {
    cPileScene scene;
    scene.Hand(MINE, {1, 2});
    scene.Hand(THEIRS, {3, 4, 5});
    // Switching a side with itself must change nothing, least of all empty the hand.
    manager().Execute(cCommandPlayerSwitchHands{MINE, MINE});
    EXPECT_EQ(scene.Hand(), (cCards{1, 2}));
    manager().Execute(cCommandPlayerSwitchHands{THEIRS, MINE});
    EXPECT_EQ(scene.Hand(), (cCards{3, 4, 5}));
    EXPECT_EQ(scene.All(scene.Player(THEIRS).Hand), (cCards{1, 2}));
}

// ------------------------------------------------------------------ searches
TEST(Piles, DeckIsSearchedFromTheBottom) {
    // Criteria of different kinds must all hold, so light gear finds nothing here, while one
    // matching subtype of several is enough and case is ignored. A cost of 0 is a real criterion
    // and leads to the spell.
    const std::vector<std::pair<cCardSearch, cCards>> cases{
        {{}, {1}},
        {{.Types = setOf({eCardType::GEAR, eCardType::SPELL})}, {4}},
        {{.Quorvans = setOf({LIGHT})}, {2}},
        {{.Subtypes = {"dragon", "Beast"}}, {3}},
        {{.DefId = 5}, {5}},
        {{.ExcludeDefId = 1}, {2}},
        {{.SpecificManaCost = 0}, {5}},
        {{.MinMana = 2, .MaxMana = 5}, {3}},
        {{.Types = setOf({eCardType::GEAR}), .Quorvans = setOf({LIGHT})}, {}},
    };
    for (std::size_t i = 0; i < cases.size(); ++i) {
        SCOPED_TRACE(i);
        cPileScene scene;
        scene.Deck(MINE, {1, 2, 3, 4, 5, 1, 2, 3, 4, 5});
        manager().Execute(cCommandPlayerSearchDeckForCard{MINE, cases[i].first});
        EXPECT_EQ(scene.Hand(), cases[i].second);
        // Ten cards in both piles together show that the card was moved and not copied, and that a
        // failed search loses none.
        EXPECT_EQ(scene.Deck().size() + scene.Hand().size(), 10u);
        EXPECT_EQ(cWitness::TakeNotes().size(), scene.Hand().size());
    }
}

TEST(Piles, DiscardPileIsSearchedFromTheBottom) {
    cPileScene scene;
    const auto search = [&](cCommandPlayerSearchDiscardForCard which) { return manager().Execute(which); };
    scene.Player().DiscardPile = {5, 3, 2, 3, 4};
    EXPECT_EQ(search({.Team = MINE}), (cCards{5, 3, 2, 3, 4}));
    EXPECT_EQ(search({.Team = MINE, .Types = setOf({eCardType::CREATURE}), .Quorvans = setOf({DARK})}), (cCards{3, 3}));
    // A given id overrides the other criteria: card 3 is a creature and is still found when gear
    // is asked for.
    EXPECT_EQ(search({.Team = MINE, .Types = setOf({eCardType::GEAR}), .DefId = 3}), (cCards{3, 3}));
    // The limit takes the match nearest the bottom, so the first 3 goes and the one behind the 2
    // stays.
    EXPECT_EQ(search({.Team = MINE, .DefId = 3, .Banish = true, .Limit = 1}), (cCards{3}));
    EXPECT_EQ(scene.Discarded(), (cCards{5, 2, 3, 4}));
    EXPECT_EQ(scene.All(scene.Player().BanishList), (cCards{3}));
}

// ------------------------------------------------------------------ deck and discard pile
TEST(Piles, Mill) {
    cPileScene scene;
    scene.Deck(MINE, {2, 3});
    // Three are asked for and two are there: the mill takes what it can from the top and, unlike a
    // draw, does not lose the game.
    EXPECT_EQ(manager().Execute(cCommandPlayerMill{MINE, 3}), (cCards{3, 2}));
    EXPECT_EQ(scene.Discarded(), (cCards{3, 2}));
    EXPECT_EQ(cWitness::TakeNotes(), (cNotes{"milled 2"}));
    EXPECT_EQ(manager().Execute(cCommandPlayerMill{MINE, 3}), cCards{});
    EXPECT_EQ(cWitness::TakeNotes(), (cNotes{"milled 0"}));
    // The last argument silences the report. Without it even a mill of nothing is announced, as
    // the note just above shows.
    manager().Execute(cCommandPlayerMill{MINE, 3, true});
    EXPECT_EQ(cWitness::TakeNotes(), cNotes{});
    EXPECT_FALSE(scene.Player().IsDead());
}

TEST(Piles, CardsComeBackFromTheDiscardPile) {
    cPileScene scene;
    const auto take = [&](cCommandPlayerRemoveCardsFromDiscardPile which) {
        // The pile is refilled before each call, so every result is to be read against {2, 3, 4}.
        scene.Player().DiscardPile = {2, 3, 4};
        return manager().Execute(which);
    };
    EXPECT_EQ(take({.Team = MINE, .Amount = 2}), (cCards{4, 3}));
    // Without a deck or a hand to go to, the cards end up banished.
    EXPECT_EQ(scene.All(scene.Player().BanishList), (cCards{4, 3}));
    scene.Deck(MINE, {1, 1});
    take({.Team = MINE, .Amount = 1, .ToDeckOf = MINE, .Position = POSITION_BOTTOM});
    take({.Team = MINE, .Amount = 1, .ToDeckOf = MINE, .Position = POSITION_TOP});
    EXPECT_EQ(scene.Deck(), (cCards{4, 1, 1, 4}));
    scene.Hand(MINE, {5, 1, 1, 1, 1});
    EXPECT_EQ(take({.Team = MINE, .Amount = 1, .ToHandOf = MINE}), (cCards{4}));
    EXPECT_EQ(scene.Hand(), (cCards{1, 1, 1, 1, 4}));
    // The returned 4 was the sixth card in the hand, so the oldest, 5, was discarded onto the pile
    // that 4 had just left.
    EXPECT_EQ(scene.Discarded(), (cCards{2, 3, 5}));
    const auto seed = scene.Battle().Progress.Seed;
    // Nine are asked for and three are there. Each of the three costs two random numbers, hence
    // the 6 below.
    EXPECT_EQ(take({.Team = MINE, .Amount = 9, .ToDeckOf = THEIRS, .Position = POSITION_RANDOM, .Random = true}).size(), 3u);
    EXPECT_EQ(scene.DrawsSince(seed), 6);                    // which card, and where to
}

TEST(Piles, CreaturesComeFromTheTopOfTheDeckAndGearFromTheBottom) {
    cPileScene scene;
    const cCards deck{4, 2, 3, 4, 3, 2};
    scene.Player().Deck = deck;
    manager().Execute(cCommandPlayerPlayCreatureFromDeck{.At = {MINE, 1}, .MaxMana = 5});
    // From the back, card 2 costs 6 and is passed over, and the 3 before it fits the limit of 5.
    // The gear search then starts at the front and takes the 4 there, leaving the other one.
    EXPECT_EQ(scene.At({MINE, 1})->DefId, 3);
    manager().Execute(cCommandPlayerPlayGearFromDeck{.Team = MINE, .Quorvans = setOf({DARK})});
    EXPECT_EQ(scene.Battle().GearMgr.GetAllGearForTeam(MINE).size(), 1u);
    EXPECT_EQ(scene.Deck(), (cCards{2, 3, 4, 2}));
    EXPECT_EQ(cWitness::TakeNotes(), (cNotes{"entered 3", "gear entered 1"}));

    for (int slot = 0; slot < CREATURE_SLOTS; ++slot) scene.Put(1, {MINE, slot});
    manager().Execute(cCommandPlayerPlayCreatureFromDeck{.At = {MINE, -1}, .DefId = 3});
    EXPECT_EQ(scene.Deck(), (cCards{2, 4, 2}));              // without an empty slot the card is lost
}

}
