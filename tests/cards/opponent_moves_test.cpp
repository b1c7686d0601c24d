// What the computer opponent decides about single creatures and targets: each row is a small board and its answer.
#include "RegisterClasses.h"
#include "ai/cAiBattleComparator.h"
#include "ai/cAiPlaySequence.h"
#include "ai/cScriptedPlaySequence.h"
#include "ai/chooseTargets.h"
#include "cBattleScene.h"
#include "json.h"

namespace {

// A position is a side and a slot counted from 0, and equal slot numbers face each other: FOE in
// slot 1 stands opposite MIDDLE. In the expected strings further down, MINE prints as 0 and THEIRS
// as 1.
constexpr cSlotPos LEFT{MINE, 0}, MIDDLE{MINE, 1}, RIGHT{MINE, 2}, LEFT_FOE{THEIRS, 0}, FOE{THEIRS, 1};

// A board with empty hands and 20 mana for both sides, so a row's answer depends on what that row
// adds. The loops build a new scene for each row, and nothing carries over from one board to the
// next.
struct cMovesScene : cBattleScene {
    cMovesScene() : cBattleScene(Options()) {
        for (eTeam team : TEAMS) {
            Hand(team, {});
            Mana(team, 20);
        }
    }
    // Every creature gets a card definition of its own, even when two have the same numbers. The
    // counter is raised before use, so the first creature of a scene is card 2001 and the second
    // 2002; the lesson moves below name 2001 and depend on this.
    cCreatureInst& Stand(int attack, int health, cSlotPos at, std::vector<std::pair<eAbilities, int>> abilities = {}) {
        const int id = ++mLastId;
        Define({.Id = id, .Attack = attack, .Health = health, .Abilities = std::move(abilities)});
        return Put(id, at);
    }

private:
    // The argument of the base constructor is evaluated before that constructor runs, so the
    // classes are registered before the battle scene is built. It has to be static because no
    // member of the scene exists yet at that point.
    static cSceneOptions Options() {
        RegisterClasses();
        return {};
    }
    int mLastId = 2000;                                  // no card has rules from here on
};

// ------------------------------------------------------------------ who stays back and blocks
TEST(ComputerOpponentDefends, WithWhomItWouldLoseForNothing) {
    // Slots lists one's own creatures that should stay back, and an empty list means that all may
    // attack. In the last row only slot 0 is held: its 1/1 faces a 3/3, while the 5/5 in the
    // middle faces a 1/1 and the 1/1 on the right faces nobody.
    const struct {
        const char* What;
        std::function<void(cMovesScene&)> Stand;
        std::vector<int> Slots;
    } cases[]{
        {"who would fall and leave the foe standing", [](cMovesScene& s) { s.Stand(1, 1, MIDDLE), s.Stand(3, 3, FOE); }, {1}},
        {"who survives attacks", [](cMovesScene& s) { s.Stand(1, 4, MIDDLE), s.Stand(3, 3, FOE); }, {}},
        {"who takes the foe along attacks", [](cMovesScene& s) { s.Stand(3, 1, MIDDLE), s.Stand(3, 3, FOE); }, {}},
        {"nobody could block this one", [](cMovesScene& s) { s.Stand(1, 1, MIDDLE), s.Stand(3, 3, FOE, {{UNBLOCKABLE, 1}}); }, {}},
        {"nor a flier, from the ground", [](cMovesScene& s) { s.Stand(1, 1, MIDDLE), s.Stand(3, 3, FOE, {{FLYING, 1}}); }, {}},
        {"but an archer could", [](cMovesScene& s) { s.Stand(1, 1, MIDDLE, {{RANGED, 1}}), s.Stand(3, 3, FOE, {{FLYING, 1}}); }, {1}},
        {"who burns itself up attacks", [](cMovesScene& s) { s.Stand(1, 1, MIDDLE, {{IMMOLATE, 5}}), s.Stand(3, 3, FOE); }, {}},
        {"each is judged by itself", [](cMovesScene& s) { s.Stand(1, 1, LEFT), s.Stand(3, 3, LEFT_FOE), s.Stand(5, 5, MIDDLE), s.Stand(1, 1, FOE), s.Stand(1, 1, RIGHT); }, {0}},
    };
    for (const auto& [what, stand, slots] : cases) {
        SCOPED_TRACE(what);
        cMovesScene scene;
        stand(scene);
        // Two clones are needed: the first keeps the position before the turn ends, the second
        // takes the end of the turn. With a single clone, the comparator would get the same battle
        // as before and after.
        manager().CloneCurrentBattle();
        cCardBattle& position = manager().CurrentBattle();
        manager().CloneCurrentBattle();
        manager().Execute(cCommandBattleEndTurn{});
        EXPECT_EQ(cAiBattleComparator(position, manager().CurrentBattle()).WhichCreatureSlotsShouldDefend, slots);
        // Only now may the clones go, since position refers to one of them and the comparison
        // above still reads it.
        manager().ReleaseClones();
    }
}

// ------------------------------------------------------------------ where it aims, and how many random numbers that takes
TEST(ComputerOpponentAims, AtWhatACardIsFor) {
    constexpr int GIFT = 682, FROST = 393, FLAME = 977;  // spells: for one's own creature, at an enemy's, and at anybody
    constexpr int THROWN = 616, SHELTERED = 505;
    // The action names only the side, the kind of cast and hand card 0. Its target is left for
    // chooseTargets to fill in.
    const auto cast = [](cBattleAction::eCastingType type) { return std::make_shared<cCastCardBattleAction>(MINE, type, 0); };
    // Rows share these two objects, so a target written in one row is still there in the next.
    // That is why the check reads the target only when chooseTargets returned true.
    const auto creature = cast(cBattleAction::CASTING_CREATURE), spell = cast(cBattleAction::CASTING_SPELL);
    const struct {
        const char* What;
        cActionPtr Action;
        std::function<void(cMovesScene&)> Stand;
        std::string Target;                              // side and slot, or "none"
        int Draws;
    } cases[]{
        {"a creature goes where somebody stands opposite", creature, [](cMovesScene& s) { s.Hand(MINE, {1}), s.Stand(1, 1, FOE); }, "0 1", 1},
        {"one that splashes into the middle", creature, [](cMovesScene& s) {
            s.Define({.Id = 3000, .Abilities = {{SPLASH, 1}}});
            s.Hand(MINE, {3000});
            s.Stand(1, 1, LEFT_FOE);
        }, "0 1", 0},
        {"nowhere when all is full", creature, [](cMovesScene& s) { s.Hand(MINE, {1}), s.Stand(1, 1, LEFT), s.Stand(1, 1, MIDDLE), s.Stand(1, 1, RIGHT); }, "none", 0},
        {"a gift for its own", spell, [](cMovesScene& s) {
            // Gift and frost are defined alike except for their ids, and both meet the same board.
            // Yet one must go to slot 2 of its own side and the other to slot 1 of the enemy's.
            s.Define({.Id = GIFT, .Kind = eCardType::SPELL});
            s.Hand(MINE, {GIFT});
            s.Stand(1, 1, RIGHT), s.Stand(1, 1, FOE);
        }, "0 2", 1},
        {"frost for the enemy's", spell, [](cMovesScene& s) {
            s.Define({.Id = FROST, .Kind = eCardType::SPELL});
            s.Hand(MINE, {FROST});
            s.Stand(1, 1, RIGHT), s.Stand(1, 1, FOE);
        }, "1 1", 1},
        {"but not at a corpse; it has looked for gear, too", spell, [](cMovesScene& s) {
            s.Define({.Id = FROST, .Kind = eCardType::SPELL});
            s.Hand(MINE, {FROST});
            s.PutCorpse(1, FOE);
        }, "none", 1},
        {"a flame for either side at the enemy hero", spell, [](cMovesScene& s) {
            s.Define({.Id = FLAME, .Kind = eCardType::SPELL});
            s.Hand(MINE, {FLAME});
            s.Stand(1, 1, RIGHT), s.Stand(1, 1, FOE);
        }, "1 -1", 0},
        {"a thrown card at whom it may hit", spell, [](cMovesScene& s) {
            // The sheltered creatures stand in enemy slots 0 and 2, which leaves the plain 1/1 in
            // slot 1 as the expected target.
            for (int id : {THROWN, SHELTERED}) s.Define({.Id = id, .Kind = id == THROWN ? eCardType::SPELL : eCardType::CREATURE});
            s.Hand(MINE, {THROWN});
            s.Put(SHELTERED, LEFT_FOE), s.Stand(1, 1, FOE), s.Put(SHELTERED, {THEIRS, 2});
        }, "1 1", 2},
        {"a card that cannot be paid", creature, [](cMovesScene& s) { s.Hand(MINE, {1}), s.Mana(MINE, 0); }, "none", 0},
    };
    for (const auto& [what, action, stand, target, draws] : cases) {
        SCOPED_TRACE(what);
        cMovesScene scene;
        // The actions are cast for MINE, so that side must be the one on turn.
        ASSERT_EQ(scene.Side(), MINE);
        stand(scene);
        manager().CloneCurrentBattle();
        // The seed is read after the board is set up, so random numbers used by the set-up do not
        // count towards Draws.
        const std::int32_t seed = scene.Battle().Progress.Seed;
        const bool hasTarget = chooseTargets(*action);
        EXPECT_EQ(hasTarget ? std::to_string(int(action->TargetTeam)) + " " + std::to_string(action->TargetSlot) : "none", target);
        EXPECT_EQ(scene.DrawsSince(seed), draws);
        manager().ReleaseClones();
    }
}

// Slots 1 and 2 are both free, but the creature from slot 0 is expected in slot 1, opposite the
// foe. Both actions start with -1 for whatever chooseTargets has to find; of three equal cards the
// discard takes index 2, the last.
TEST(ComputerOpponentAims, MovesIntoAGapAndThrowsTheNewestCardAway) {
    cMovesScene scene;
    scene.Stand(1, 1, LEFT), scene.Stand(1, 1, FOE);
    scene.Hand(MINE, {1, 1, 1});
    manager().CloneCurrentBattle();
    cMoveCreatureBattleAction move(MINE, -1, -1);
    EXPECT_TRUE(chooseTargets(move));
    EXPECT_EQ(std::pair(move.SourceSlot, move.TargetSlot), std::pair(0, 1));
    cDiscardCardBattleAction discard(MINE, -1, true);
    EXPECT_TRUE(chooseTargets(discard));
    EXPECT_EQ(discard.HandIndex, 2);
    manager().ReleaseClones();
}

TEST(ComputerOpponentPlans, LeaveAStepOutAndPlayTheSameCards) {
    constexpr int NEEDLESS = 3000, MEANT = 3001;
    cMovesScene scene;
    for (int id : {NEEDLESS, MEANT}) scene.Define({.Id = id});
    scene.Hand(MINE, {NEEDLESS, MEANT});
    manager().CloneCurrentBattle();
    cAiPlaySequence plan(10);
    // Both steps say hand index 0: once the first card is played, the second moves up into its
    // place.
    for (int i = 0; i < 2; ++i) ASSERT_TRUE(plan.PlayAction(std::make_shared<cCastCardBattleAction>(MINE, cBattleAction::CASTING_CREATURE, 0)));
    // Puts both cards back in hand, so that the plan is replayed from the position it was made
    // for.
    manager().ResetBattleToOriginal();
    manager().CloneCurrentBattle();
    // Without step 0 the needless card stays at index 0, where the second step once found the
    // other card. The replay must therefore follow the card and not the recorded index, or 3000
    // would be played and 3001 left over.
    EXPECT_TRUE(plan.PlayAgainWithout(0));
    EXPECT_EQ(manager().CurrentBattle().Player(MINE).Hand, (cList<int>{} = {NEEDLESS}));
    manager().ReleaseClones();
}

// ------------------------------------------------------------------ the moves of lessons
TEST(ScriptedOpponent, DoesEachKindOfMoveOrSaysWhyNot) {
    constexpr int SPELL = 393, GEAR = 2100;
    const struct {
        const char *Move, *Outcome;                      // the action as it is logged, or the error
    } cases[]{
        {R"({"Type": "PlayCreatureToBlock", "CardId": 1})", "CAST 0 slot 1"},
        {R"({"Type": "PlayCreatureToBlockCreature", "CardId": 1, "TargetDefId": 2001})", "CAST 0 slot 1"},
        {R"({"Type": "PlayCreatureToBlockCreature", "CardId": 1, "TargetDefId": 7})", "Scripted AI trying to block missing creature: 7"},
        {R"({"Type": "PlayCreatureNoOpposing", "CardId": 1})", "CAST 0 slot 2"},
        {R"({"Type": "PlayCreatureSlot", "CardId": 1, "Slot": 2})", "CAST 0 slot 2"},
        {R"({"Type": "PlayCreatureSlot", "CardId": 1, "Slot": 0})", "Scripted AI trying to play creature in occupied slot slot: 0"},
        {R"({"Type": "PlayCreatureSlot", "CardId": 1, "Slot": 3})", "Scripted AI trying to get unknown creature slot: 3"},
        {R"({"Type": "PlayGear", "CardId": 2100})", "CAST 2 slot -1"},
        {R"({"Type": "SetToDefend", "Slot": 0})", "DEFEND 0"},
        {R"({"Type": "CastSpellOnCreatureSlot", "CardId": 393, "Team": 1, "Slot": 1})", "CAST 1 slot 1"},
        {R"({"Type": "CastSpellOnCreature", "CardId": 393, "Team": 1, "TargetDefId": 2001})", "CAST 1 slot 1"},
        {R"({"Type": "BanishCard", "CardId": 393})", "DISCARD 1"},
        {R"({"Type": "PlayCreatureSlot", "CardId": 99, "Slot": 2})", "Scripted AI trying to play card which isn't in his hand.  ID: 99"},
        {R"({"Type": "Dance"})", "Scripted AI doesn't know how to play move of type: Dance"},
    };
    for (const auto& [move, outcome] : cases) {
        SCOPED_TRACE(move);
        cMovesScene scene;
        // The order matters: the foe comes first and so becomes card 2001, which the moves name as
        // their target. With one's own slot 0 taken and slot 1 facing the foe, slot 2 is the only
        // free one with nobody opposite.
        scene.Stand(1, 1, FOE), scene.Stand(1, 1, LEFT);
        scene.Define({.Id = SPELL, .Kind = eCardType::SPELL});
        scene.Define({.Id = GEAR, .Kind = eCardType::GEAR});
        // The place in this list is the number in the outcome: the creature is 0, the spell 1 and
        // the gear 2.
        scene.Hand(MINE, {1, SPELL, GEAR});
        std::string result;
        try {
            // The script is a list of moves, so the single move is wrapped in an array. The
            // sequence is a temporary, and the pointer keeps the action alive after it is gone.
            const cActionPtr action = cScriptedPlaySequence(cJson::array({cJson::parse(move)})).PeekAtNextSequenceStep();
            if (action->Type == cBattleAction::CAST) result = "CAST " + std::to_string(action->HandIndex) + " slot " + std::to_string(action->TargetSlot);
            if (action->Type == cBattleAction::DEFEND_CREATURE) result = "DEFEND " + std::to_string(action->Slot);
            if (action->Type == cBattleAction::DISCARD) result = "DISCARD " + std::to_string(action->HandIndex);
        } catch (const cGameError& error) {
            // A move that cannot be done is reported by its message, so errors and actions are
            // compared in the same way. An action of any other type would leave the result empty
            // and fail the row.
            result = error.what();
        }
        EXPECT_EQ(result, outcome);
    }
}

}
