// Gear, world cards and battle-wide effects: how they enter, how long they stay, and how they leave.
#include "cBattleScene.h"
#include "cWitness.h"
#include "effects/challengeEffects.h"

namespace {

// Puts gear, world cards and battle-wide effects into play and checks who is touched, how many
// turns they last and what they leave in hands and piles. The scene defines cheap, dear, token and
// protecting gear beside worlds of different length, and its helpers list them by card number.
// Random numbers are counted from a seed that is read after the preparations, since the number
// used is part of the tested behaviour. Several tests work on a clone of the battle and must
// return to the original before they use references taken from it.
constexpr int EAR = 960, TOOL = 961, DEAR = 962, TOKEN = 963, GUARDED = 964, RUNE = 970, SHORT_RUNE = 971, PYRE = 972;

RULE_CLASS(cGearInst960, cWitness) {};
// Takes a counter when it enters; its end brings a card.
RULE_CLASS(cGearInst962, cGearInst) {
    // Adds to the counter instead of setting it, so a copy that brings counters along ends up with
    // one more than its source.
    void Effect_ThisEnter() override { ++ChargeCounters; }
    void Effect_ThisDeath() override { Draw(1, Own()); }
};
// While it is there, gear of its side can neither be destroyed nor stolen, but by itself.
RULE_CLASS(cGearInst964, cGearInst) {
    // Refuses for its whole side, itself included, so it can only leave the board through a
    // self-destruction, which gets past this condition.
    bool Condition_CanGearBeDestroyed(const cGearInst& gear) const override { return gear.Team != Team; }
    // Judged by cost and not by side: gear that costs 1 or less cannot be stolen, while the dear
    // one at 4 can.
    bool Condition_CanGearBeStolen(const cGearInst& gear) const override { return gear.ManaCost > 1; }
    // Looks at neither argument, so the end of the other side's turn removes it as well.
    void Effect_ThisEndTurn(eTeam, double) override { DestroyMyself(); }
};
// Burns the hero of the other side at each start.
RULE_CLASS(cWorldInst972, cWorldInst) {
    // The handler of the base class runs first, so the burn is added to it instead of replacing
    // it. The target follows from who played the world, not from whose turn starts.
    void Effect_ThisStartTurn(eTeam team, double turn) override {
        cWorldInst::Effect_ThisStartTurn(team, turn);
        HitHero(1, MAGICAL, Enemy());
    }
};

}
CLASS_TABLE(gear_test)
namespace {

using cCards = std::vector<int>;
using cNotes = cWitness::cNotes;

class cGearScene : public cBattleScene {
public:
    cGearScene() {
        registerClasses(gear_test());
        for (int gear : {EAR, TOOL, GUARDED}) Define({.Id = gear, .Kind = eCardType::GEAR});
        // The only gear here with a cost of 4 and a subtype, so that limits on cost or subtype can
        // single it out.
        Define({.Id = DEAR, .Kind = eCardType::GEAR, .Cost = 4, .Subtypes = {"relic"}});
        Define({.Id = TOKEN, .Kind = eCardType::GEAR, .Token = true});
        for (int world : {RUNE, PYRE}) Define({.Id = world, .Kind = eCardType::WORLD});
        Define({.Id = SHORT_RUNE, .Kind = eCardType::WORLD, .TurnDuration = 0});
    }
    // Keeps the order in which the battle lists the gear, and the tests compare that order too.
    cCards Cards(eTeam team) {                               // of its gear
        cCards cards;
        for (const cGearInst* gear : Battle().GearMgr.GetAllGearForTeam(team)) cards.push_back(gear->DefId);
        return cards;
    }
    cCards Discarded(eTeam team) {
        const auto& pile = Battle().Player(team).DiscardPile;
        return {pile.begin(), pile.end()};
    }
    // The -1 stands for no world in play.
    int WorldCard() { return Battle().World() ? Battle().World()->DefId : -1; }
};

// ------------------------------------------------------------------ gear
TEST(Gear, IdsRiseWhateverTheSide) {
    cGearScene scene;
    EXPECT_EQ(scene.Gear(TOOL, THEIRS).InstId, 0);
    cGearInst& dear = scene.Gear(DEAR, MINE);
    EXPECT_EQ(dear.InstId, 1);
    // Gear created in the clone gets number 2. After the return the original hands out 2 again, so
    // the clone has not moved its count.
    manager().CloneCurrentBattle();
    EXPECT_EQ(scene.Gear(TOOL, MINE).InstId, 2);
    manager().ResetBattleToOriginal();
    dear.ChargeCounters = 5;
    const cGearInst& copy = manager().Execute(cCommandGearCopy{THEIRS, dear, true});
    EXPECT_EQ(copy.InstId, 2);
    EXPECT_EQ(copy.ChargeCounters, 6);                       // those of the source, then its own entry
    EXPECT_EQ(scene.Cards(THEIRS), (cCards{TOOL, DEAR}));
}

TEST(Gear, HearsOfItsOwnEntryAndEnd) {
    cGearScene scene;
    // Called for its side effect: notes left by earlier tests are thrown away.
    cWitness::TakeNotes();
    const cGearInst& ear = manager().Execute(cCommandGearCreate{EAR, MINE});
    // The result names the side that lost the gear.
    EXPECT_EQ(manager().Execute(cCommandGearDestroy{.Team = MINE, .InstId = ear.InstId}), MINE);
    EXPECT_EQ(cWitness::TakeNotes(), (cNotes{"gear entered 0", "gear lost 0"}));
    EXPECT_EQ(scene.Discarded(MINE), (cCards{EAR}));
    EXPECT_THROW(manager().Execute(cCommandGearDestroy{.Team = MINE, .InstId = ear.InstId}), cGameError);
}

TEST(Gear, Destroy) {
    // Own: a tool, a dear one, a token. The other side has a guarded tool.
    struct cCase { const char* Name; cCommandGearDestroy Command; cCards Left, LeftThere; int Draws; };
    // Numbers run across both sides in the order of creation: 0 to 2 are the tool, the dear one
    // and the token, 3 is the guard and 4 the other side's tool. Naming a piece uses no random
    // number. Destroying a whole side uses one, and both sides two, although nothing is left to
    // chance.
    for (const cCase& c : std::vector<cCase>{
             {"by id", {.Team = MINE, .InstId = 1}, {TOOL, TOKEN}, {GUARDED, TOOL}, 0},
             {"protected", {.Team = THEIRS, .InstId = 4}, {TOOL, DEAR, TOKEN}, {GUARDED, TOOL}, 0},
             {"by itself", {.Team = THEIRS, .InstId = 4, .SelfDestroy = true}, {TOOL, DEAR, TOKEN}, {GUARDED}, 0},
             {"all of a side", {.Team = MINE, .InstId = -1, .DestroyAll = true}, {}, {GUARDED, TOOL}, 1},
             {"cheap ones", {.Team = MINE, .InstId = -1, .DestroyAll = true, .MaxMana = 1}, {DEAR}, {GUARDED, TOOL}, 1},
             {"dear ones", {.Team = MINE, .InstId = -1, .DestroyAll = true, .MinMana = 4}, {TOOL, TOKEN}, {GUARDED, TOOL}, 1},
             {"everything", {.Team = eTeam::None, .InstId = -1, .DestroyAll = true, .SelfDestroy = true}, {}, {}, 2},
         }) {
        SCOPED_TRACE(c.Name);
        cGearScene scene;
        for (int gear : {TOOL, DEAR, TOKEN}) scene.Gear(gear, MINE);
        for (int gear : {GUARDED, TOOL}) scene.Gear(gear, THEIRS);
        // Read beforehand, because the end of the dear gear puts a card into its owner's hand.
        const std::size_t hand = scene.Battle().Player(MINE).Hand.size();
        const auto seed = scene.Battle().Progress.Seed;
        manager().Execute(c.Command);
        EXPECT_EQ(scene.DrawsSince(seed), c.Draws);
        EXPECT_EQ(scene.Cards(MINE), c.Left);
        EXPECT_EQ(scene.Cards(THEIRS), c.LeftThere);

        cCards discarded;                                    // a token leaves no card
        // Works out the expected pile from what is missing on the board. The token is left out of
        // the list, so it is never expected there.
        for (int gear : {TOOL, DEAR}) if (std::find(c.Left.begin(), c.Left.end(), gear) == c.Left.end()) discarded.push_back(gear);
        EXPECT_EQ(scene.Discarded(MINE), discarded);
        // One card more only if the dear gear is among the destroyed.
        EXPECT_EQ(scene.Battle().Player(MINE).Hand.size(), hand + std::size_t(std::count(discarded.begin(), discarded.end(), DEAR)));
    }
}

// A number of -1 without DestroyAll asks for a random piece. One side uses one number and both
// sides two, even if there is no gear at all, so the random sequence moves on by the same amount
// whatever is on the board.
TEST(Gear, RandomPickAlwaysCostsItsNumbers) {
    cGearScene scene;
    const auto destroy = [&](eTeam team) {
        const auto seed = scene.Battle().Progress.Seed;
        const eTeam loser = manager().Execute(cCommandGearDestroy{.Team = team, .InstId = -1});
        return std::pair(loser, scene.DrawsSince(seed));
    };
    EXPECT_EQ(destroy(MINE), std::pair(eTeam::None, 1));
    EXPECT_EQ(destroy(eTeam::None), std::pair(eTeam::None, 2));
    scene.Gear(TOOL, THEIRS);
    EXPECT_EQ(destroy(eTeam::None), std::pair(THEIRS, 2));
}

TEST(Gear, Steal) {
    cGearScene scene;
    scene.Gear(TOOL, THEIRS);
    scene.Gear(DEAR, THEIRS).ChargeCounters = 3;
    auto seed = scene.Battle().Progress.Seed;
    // The relic costs 4, so a limit of 3 leaves no candidate, and in that case no random number is
    // used.
    manager().Execute(cCommandGearStealRandom{.CasterTeam = MINE, .MaxCost = 3, .Subtype = "relic"});
    EXPECT_EQ(scene.DrawsSince(seed), 0);
    EXPECT_EQ(scene.Cards(MINE), cCards{});
    manager().Execute(cCommandGearStealRandom{.CasterTeam = MINE, .MaxCost = 4, .Subtype = "relic"});
    EXPECT_EQ(scene.Cards(MINE), (cCards{DEAR}));
    // The counters move along, and they stay at 3 rather than 4: a stolen piece does not count as
    // entering again.
    EXPECT_EQ(scene.Battle().GearMgr.GetAllGearForTeam(MINE)[0]->ChargeCounters, 3);
    EXPECT_EQ(scene.Cards(THEIRS), (cCards{TOOL}));
    // Theft is not a destruction, so the former owner's pile stays empty.
    EXPECT_EQ(scene.Discarded(THEIRS), cCards{});

    scene.Gear(DEAR, THEIRS);
    scene.Gear(GUARDED, THEIRS);                             // the thief gets a copy, and the owner keeps the original
    // Without limits the choice is still certain, since the tool and the guard are too cheap to be
    // stolen. The guard also forbids destroying the dear gear, so it stays where it is while the
    // thief receives another.
    manager().Execute(cCommandGearStealRandom{.CasterTeam = MINE});
    EXPECT_EQ(scene.Cards(MINE), (cCards{DEAR, DEAR}));
    EXPECT_EQ(scene.Cards(THEIRS), (cCards{TOOL, DEAR, GUARDED}));
    // The guard removes itself at this turn's end; the gear it protected stays.
    scene.EndTurn();
    EXPECT_EQ(scene.Cards(THEIRS), (cCards{TOOL, DEAR}));
}

TEST(Gear, ReturnsToAFullHand) {
    cGearScene scene;
    const int gear = scene.Gear(DEAR, MINE).InstId;
    // Five cards make a full hand, and the odd one in front shows which card has to give way.
    scene.Hand(THEIRS, {RUNE, 1, 1, 1, 1});
    // The gear has no faction, so excluding NONE spares it and nothing moves.
    manager().Execute(cCommandGearReturnGearToHand{.Team = MINE, .InstId = gear, .HandOf = THEIRS, .ExcludedQuorvans = setOf({NONE})});
    EXPECT_EQ(scene.Cards(MINE), (cCards{DEAR}));
    manager().Execute(cCommandGearReturnGearToHand{.Team = MINE, .InstId = gear, .HandOf = THEIRS});
    EXPECT_EQ(scene.Cards(MINE), cCards{});
    // The gear joins at the back and the front card is pushed out to the pile. It goes to the hand
    // that was named, not to that of its owner.
    EXPECT_EQ(scene.Battle().Player(THEIRS).Hand, (cList<int>{} = {1, 1, 1, 1, DEAR}));
    EXPECT_EQ(scene.Discarded(THEIRS), (cCards{RUNE}));
    EXPECT_EQ(scene.Discarded(MINE), cCards{});
}

// ------------------------------------------------------------------ worlds
TEST(Worlds, StayForTheirTurns) {
    cGearScene scene;
    scene.World(RUNE);                                       // for three starts
    for (int turn = 0; turn < 3; ++turn) {
        scene.EndTurn();
        EXPECT_EQ(scene.WorldCard(), RUNE);
    }
    scene.EndTurn();
    EXPECT_EQ(scene.WorldCard(), -1);
    scene.World(RUNE);
    // A new world takes the place of the old one at once. With a duration of 0 it is gone at the
    // next start.
    scene.World(SHORT_RUNE);
    EXPECT_EQ(scene.WorldCard(), SHORT_RUNE);
    scene.EndTurn();
    EXPECT_EQ(scene.WorldCard(), -1);
    // Gear is not a world, so playing it as one is refused with an exception.
    EXPECT_THROW(scene.World(TOOL), cGameError);
}

TEST(Worlds, ActForWhoeverPlayedThem) {
    cGearScene scene;
    scene.World(PYRE, THEIRS);
    // The same card acts twice here, as the opponent's world and as a lasting effect for the other
    // side, so each hero is burned by only one of them.
    scene.Battle().AddGlobalEffect(cGlobalEffectRuneWord(cWorldInst::GetSpecificWorldInst(scene.Define({.Id = PYRE, .Kind = eCardType::WORLD}), MINE)));
    for (int turn = 0; turn < 4; ++turn) scene.EndTurn();
    // The world is there for three of the four starts and takes 1 health at each.
    EXPECT_EQ(scene.Hero(MINE).Health, cBattleScene::HERO_HEALTH - 3);
    EXPECT_EQ(scene.Hero(THEIRS).Health, cBattleScene::HERO_HEALTH - 4);       // that of a challenge never ends
}

// ------------------------------------------------------------------ effects
TEST(Effects, LastForStartsOfEitherSide) {
    for (int turns : {-1, 0, 1, 2}) {
        cGearScene scene;
        scene.Battle().AddGlobalEffect(cGlobalEffectCostReducer(turns, MINE, {.Amount = -1}));
        int ends = 0;
        // Five rounds are the limit, because an effect with -1 turns never ends. Otherwise it is
        // gone after one start more than its number: 0 gives 1, and 2 gives 3.
        for (; ends < 5 && !scene.Battle().Effects().empty(); ++ends) scene.EndTurn();
        EXPECT_EQ(ends, turns < 0 ? 5 : turns + 1);
    }
}

TEST(Effects, CheaperCardsAreCounted) {
    cGearScene scene;
    scene.Define({.Id = 2, .Cost = 4});
    scene.Define({.Id = 3, .Cost = 5});
    const auto cost = [](int card, eTeam team = MINE) { return manager().GetModifiedCardCost(cGlobals::GameData->GetCardDef(card), team); };
    scene.Battle().AddGlobalEffect(cGlobalEffectCostReducer(1, MINE, {.Amount = -2, .Uses = 2, .Types = setOf({eCardType::CREATURE}), .MinManaCost = 5}));
    // Card 2 at 4 is below the minimum of 5, card 3 falls from 5 to 3, the other side pays in
    // full, and gear is not a creature. Asking for a price spends no use.
    EXPECT_EQ((std::array{cost(2), cost(3), cost(3, THEIRS), cost(DEAR)}), (std::array{4, 3, 5, 4}));
    scene.Mana(MINE, 20);
    scene.Hand(MINE, {TOOL, 2, 3, 3});
    // Being gear, this spends no use, so both are still there for the creatures.
    scene.Cast(TOOL);
    scene.Cast(2, cActionTarget::Slot({MINE, 0}));           // too cheap to be reduced, but it spends a use
    EXPECT_EQ(cost(3), 3);
    scene.Cast(3, cActionTarget::Slot({MINE, 1}));
    EXPECT_EQ(scene.Hero(MINE).Mana, 20 - 1 - 4 - 3);
    // The two creatures have spent both uses, and the full price is back.
    EXPECT_EQ(cost(3), 5);
}

// Each effect, what is played under it, and what comes of it.
TEST(Effects, AnswerWhatIsPlayed) {
    cGearScene scene;
    const cCardDef &dark = scene.Define({.Id = 522, .Kind = eCardType::SPELL, .Quorvan = DARK}), &light = scene.Define({.Id = 523, .Kind = eCardType::SPELL, .Quorvan = LIGHT});
    // Only announces the card. Nothing is paid and no card leaves the hand, so a change in a hand
    // comes from the effects.
    const auto play = [](const cCardDef& card, eTeam team) { manager().Notify_PlayerPlayedCard(card, team); };
    const auto hand = [&](eTeam team) { return scene.Battle().Player(team).Hand.size(); };
    cCardBattle& battle = scene.Battle();

    scene.Hand(THEIRS, {1, 1});
    scene.Hand(MINE, {});
    battle.AddGlobalEffect(cGlobalEffectPlayedTreat(1, MINE));
    // Neither a light card of its own side nor a dark one of the other sets off the first effect;
    // only a dark card of its own side costs the opponent a card.
    play(light, MINE);
    play(dark, THEIRS);
    EXPECT_EQ(hand(THEIRS), 2u);
    play(dark, MINE);
    EXPECT_EQ(hand(THEIRS), 1u);
    battle.AddGlobalEffect(cGlobalEffectPlayedTrick(1, MINE));
    play(light, MINE);
    EXPECT_EQ(hand(MINE), 1u);

    // No turn ends in this test, so the earlier effects remain. This one needs both the right side
    // and the right faction to deal its 2 damage.
    battle.AddGlobalEffect(cGlobalEffectShockOnPlay(1, MINE, 2, setOf({LIGHT})));
    play(dark, MINE);
    play(light, THEIRS);
    EXPECT_EQ(scene.Hero(THEIRS).Health, cBattleScene::HERO_HEALTH);
    play(light, MINE);
    EXPECT_EQ(scene.Hero(THEIRS).Health, cBattleScene::HERO_HEALTH - 2);

    battle.AddGlobalEffect(cGlobalEffectPlayedSpellLink(1, MINE));
    scene.Deck(MINE, {523, 522, 1, 522, 1, 1, 1, 1});
    // Clears away the cards gained above, so that the hand shows only what the link fetches.
    scene.Hand(MINE, {});
    play(dark, MINE);
    manager().CloneCurrentBattle();                          // a clone knows that it has been used
    play(dark, MINE);
    // The first 522 has been fetched past the 523 in front of it, and the second play brings
    // nothing more.
    EXPECT_EQ(scene.Battle().Player(MINE).Hand, (cList<int>{} = {522}));
    manager().ResetBattleToOriginal();
    EXPECT_EQ(battle.Player(MINE).Deck, (cList<int>{} = {523, 1, 522, 1, 1, 1, 1}));
}

TEST(Effects, StrengthenTheNextCreatureOnly) {
    cGearScene scene;
    scene.Define({.Id = 2, .Quorvan = LIGHT});
    scene.Battle().AddGlobalEffect(cGlobalEffectBuffNextCreature(MINE, ATTACKUP, 2, GOOD_ALLIANCE));
    scene.Put(2, {THEIRS, 0});
    scene.Put(1, {MINE, 0});
    scene.Put(2, {MINE, 1});
    scene.Put(2, {MINE, 2});
    scene.Settle();
    // The other side's creature and the one without the faction get nothing and do not use up the
    // effect. The first light creature of the own side has 1 + 2 = 3 attack, and the next is back
    // to 1.
    EXPECT_EQ((std::array{scene.At({THEIRS, 0})->Attack(), scene.At({MINE, 0})->Attack(), scene.At({MINE, 1})->Attack(), scene.At({MINE, 2})->Attack()}),
              (std::array{1, 1, 3, 1}));
}

TEST(Effects, HandsChangeAtTheEndOfOneTurn) {
    cGearScene scene;
    scene.Battle().AddGlobalEffect(cGlobalEffectSwitchHandsEOT(1, MINE, THEIRS));
    scene.Hand(MINE, {RUNE, RUNE});
    scene.Hand(THEIRS, {TOOL});
    scene.EndTurn();
    EXPECT_EQ(scene.Battle().Player(MINE).Hand, (cList<int>{} = {TOOL}));
    scene.EndTurn();
    // The hands are not changed back at the second end of turn; the 1 at the back is a card drawn
    // since.
    EXPECT_EQ(scene.Battle().Player(THEIRS).Hand, (cList<int>{} = {RUNE, RUNE, 1}));
}

TEST(Effects, AChallengeHurtsOtherFactions) {
    cGearScene scene;
    scene.Define({.Id = 2, .Health = 3, .Quorvan = LIGHT});
    scene.Define({.Id = 3, .Health = 3, .Quorvan = DARK});
    scene.Battle().AddGlobalEffect(cGlobalEffectNonQuorvanTakesDamage(LIGHT));
    scene.Put(2, {MINE, 0});
    scene.Put(3, {MINE, 1});
    scene.At({MINE, 0})->SetToDefend = scene.At({MINE, 1})->SetToDefend = true;
    scene.EndTurn();
    // The two creatures differ only in faction, so the single point lost by the dark one, and by
    // the hero, comes from the challenge.
    EXPECT_EQ(scene.At({MINE, 0})->Health, 3);
    EXPECT_EQ(scene.At({MINE, 1})->Health, 2);
    EXPECT_EQ(scene.Hero(MINE).Health, cBattleScene::HERO_HEALTH - 1);
}

}
