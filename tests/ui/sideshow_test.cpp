// The paddle game, on the stage by itself, played with keys alone.
#include "../online/whatIsThrown.h"
#include "breakout/cmpBreakout.h"
#include "breakout/cmpBreakoutUI.h"
#include "breakout/cmpItem.h"
#include "cGameTest.h"

using Item = cBreakoutItemDef;

class Sideshow : public cGameTest {
protected:
    static constexpr double FRAME = 1 / 60.;
    Sideshow() {
        Panel = app().stage->Add(ui::New<cmpBreakoutUI>());
        Panel->x = 340, Panel->y = 122;
    }
    void Play() {
        Tap(*app().stage->Find("play"));
        Pass(.6);
        ASSERT_EQ(Game().GameState(), cmpBreakout::STATE_PLAY);
    }
    cmpBreakout& Game() { return *Panel->Game(); }
    cmpPaddle& Paddle() { return *Game().Paddle(); }
    void Press(int key) { app().stage->Key(key), app().stage->KeyUp(key); }
    void Hold(int key, bool isHeld) {
        if (Game().IsKeyDown(key) == isHeld) return;
        if (isHeld) app().stage->Key(key);
        else app().stage->KeyUp(key);
    }
    // Follows the ball, and meets it now on one side, now on the other.
    void PlayFor(double seconds, const std::function<bool()>& isDone = [] { return false; }) {
        for (int frame = 0; frame < seconds / FRAME && !isDone(); ++frame) {
            const cmpBall& ball = *Game().Ball();
            const double aim = ball.CenterX() + (frame / 150 % 3 - 1) * Paddle().Width() / 4, off = aim - Paddle().CenterX();
            Hold(ui::key::SPACE, ball.StuckToPaddle());
            Hold(ui::key::LEFT, off < -6);
            Hold(ui::key::RIGHT, off > 6);
            Pass(FRAME);
        }
        for (const int key : {ui::key::SPACE, ui::key::LEFT, ui::key::RIGHT}) Hold(key, false);
    }
    std::map<std::pair<int, int>, int> Blocks() {       // health by row and column
        std::map<std::pair<int, int>, int> blocks;
        for (int row = 0; row < int(Game().EnemyRows().size()); ++row)
            for (int column = 0; column < Game().CurrentLevelDef().CellCols; ++column)
                if (const cmpEnemy* block = Game().GetEnemy(row, column)) blocks[{row, column}] = block->Health();
        return blocks;
    }
    static std::string TextsOn(const ui::Node& root) {
        std::string all;
        for (const auto& label : All<cKivoLabel>(root)) all += label->Text() + "|";
        return all;
    }
    ui::Ref<cmpBreakoutUI> Panel;
};

TEST_F(Sideshow, ADocumentThatLacksAKeyIsNamed) {
    const cJson whole = parseJson(readFile(SOURCE_DIR "/data/documents/breakout.json"));
    const auto faultWithout = [&](const char* list, const char* key) {
        cJson document = whole;
        (*list ? document[list][0] : document).erase(key);
        return whatIsThrown([&] { cBreakoutGameData{document}; });
    };
    EXPECT_EQ(faultWithout("", "MinPaddleAttack"), "");
    for (const auto& [list, key, record] : {std::tuple("", "ItemDropSpeed", "cGameData"), {"Items", "Points", "cBreakoutItemDef"},
                                            {"Enemies", "Health", "cBreakoutEnemyDef"}, {"Levels", "Cells", "cBreakoutLevelDef"}})
        EXPECT_EQ(faultWithout(list, key), std::string("JSON Parse Error: Object ") + record + " is lacking the property " + key);
}

TEST_F(Sideshow, LooksRight) {
    ExpectPicture("sideshow_menu");
    Play();
    Paddle().AddPowerup(Item::POWERUP_SLOW);
    Paddle().AddAbility(Item::ABILITY_OVERRUN);
    Pass(1.5);
    ExpectPicture("sideshow_play");
    Press('p');                                         // too short for a step
    EXPECT_EQ(Game().GameState(), cmpBreakout::STATE_PLAY);
    Hold('p', true);
    Pass(.1);
    Hold('p', false);
    ExpectPicture("sideshow_pause");
    Press('x');
    EXPECT_EQ(Game().GameState(), cmpBreakout::STATE_PLAY);
    Game().SetGameState(cmpBreakout::STATE_GAME_OVER);
    Pass(1.3);
    ExpectPicture("sideshow_end");
}

TEST_F(Sideshow, TheFirstLevelFallsToKeysAlone) {
    Play();
    PlayFor(600, [&] { return Game().CurrentLevelNumber() == 2 || Game().GameState() == cmpBreakout::STATE_GAME_OVER; });
    EXPECT_EQ(Game().CurrentLevelNumber(), 2);
    EXPECT_GT(Game().Score(), 200);
    EXPECT_TRUE(Game().Ball()->StuckToPaddle());
}

TEST_F(Sideshow, TheBallMovesInEveryFrame) {
    Play();
    Hold(ui::key::SPACE, true);
    Pass(.3);
    const auto place = [&] { return Game().Ball()->Children()[0]->ToStage() * ui::Point{}; };
    const double pace = Game().GameData.BaseBallSpeed * FRAME;
    for (int frame = 0; frame < 30; ++frame) {
        const ui::Point before = place();
        Pass(FRAME);
        EXPECT_NEAR(std::hypot(place().x - before.x, place().y - before.y), pace, .01);
    }
}

TEST_F(Sideshow, ABlockPassesOnWhatItsPlayerHasLearned) {
    Play();
    Paddle().AddAbility(Item::ABILITY_SPLASH);
    Paddle().AddAbility(Item::ABILITY_OVERRUN);
    Paddle().ModAttack(1);                              // a block of the first level has 2
    auto expected = Blocks();
    PlayFor(20, [&] { return Blocks() != expected; });
    const auto now = Blocks();
    const auto struck = std::ranges::find_if(expected, [&](const auto& block) { return !now.contains(block.first); })->first;
    expected.erase(struck);
    EXPECT_EQ(now, expected) << "at first only the block itself";
    for (const auto& [row, column] : {std::pair(0, -1), std::pair(0, 1), std::pair(-1, 0), std::pair(1, 0)})
        if (const auto block = expected.find({struck.first + row, struck.second + column}); block != expected.end()) --block->second;
    Pass(.3);
    EXPECT_EQ(Blocks(), expected) << "then those around it, each once";
}

TEST_F(Sideshow, WhatIsCaughtIsTakenBackWhenItEnds) {
    Play();
    cmpPaddle& paddle = Paddle();
    const double width = paddle.Width(), center = paddle.CenterX(), speed = paddle.Speed();
    paddle.AddPowerup(Item::POWERUP_ANCIENTS_WILL);
    EXPECT_GT(paddle.Width(), width);
    EXPECT_EQ(paddle.CenterX(), center);
    paddle.AddPowerup(Item::POWERUP_STRANGE_CONCOCTION);        // never both
    EXPECT_LT(paddle.Width(), width);
    EXPECT_EQ(Game().ScoreMultiplier(), 3);
    EXPECT_EQ(paddle.Powerups().size(), 1u);
    paddle.AddPowerup(Item::POWERUP_HASTE);
    paddle.ModHealth(-1);                               // a lost life ends them all
    EXPECT_TRUE(paddle.Powerups().empty());
    EXPECT_EQ(paddle.Width(), width);
    EXPECT_EQ(paddle.Speed(), speed);
    EXPECT_EQ(Game().ScoreMultiplier(), 1);

    paddle.AddPowerup(Item::POWERUP_FIREBALL);
    const auto balls = [&] { return All<cmpBall>(Game()).size(); };
    PlayFor(20, [&] { return balls() > 1; });
    EXPECT_EQ(balls(), 3u);
    EXPECT_FALSE(paddle.HasPowerup(Item::POWERUP_FIREBALL)) << "it is used up";
}

TEST_F(Sideshow, AnItemIsCaughtByItsLeftEdge) {
    Play();
    const int attack = Paddle().Attack();
    const auto drop = [&](double beside) {
        const auto item = ui::New<cmpItem>(Game(), Game().GameData.GetItemDef(Item::ITEM_ATTACK));
        item->PlaceAt(Paddle().x + beside, Paddle().y - 60);
        Pass(1.5);
        EXPECT_FALSE(item->Parent());
    };
    drop(-1);
    EXPECT_EQ(Paddle().Attack(), attack);
    EXPECT_EQ(Game().Score(), 0);
    drop(1);
    EXPECT_EQ(Paddle().Attack(), attack + 1);
    EXPECT_EQ(Game().Score(), 50);
}

TEST_F(Sideshow, SomeBlocksMendAndSomeReturn) {
    Play();
    const auto& rules = Game().GameData;
    const auto block = [&](int kind) { return ui::New<cmpEnemy>(Game(), rules.GetEnemyDef(kind), Game().CurrentLevelDef(), 0, 0); };
    const auto armoured = block(cBreakoutEnemyDef::ARMOURED), mending = block(cBreakoutEnemyDef::REGENERATING), returning = block(cBreakoutEnemyDef::REASSEMBLING);
    armoured->UpdateHealth(-5);
    EXPECT_EQ(armoured->Health(), rules.GetEnemyDef(cBreakoutEnemyDef::ARMOURED).Health - 1);
    Paddle().AddAbility(Item::ABILITY_PIERCE);
    armoured->UpdateHealth(-5);
    EXPECT_TRUE(armoured->IsDead());

    const int whole = mending->Health();
    mending->UpdateHealth(-2);
    Game().SetGameState(cmpBreakout::STATE_PAUSED);     // also while nothing else moves
    Pass(.7);
    EXPECT_EQ(mending->Health(), whole - 1);
    Pass(2);
    EXPECT_EQ(mending->Health(), whole - 1);

    returning->UpdateHealth(-99);
    Pass(.4);
    EXPECT_TRUE(returning->IsDead());
    Pass(.2);
    EXPECT_EQ(returning->Health(), returning->EnemyDef().Health);
    EXPECT_NE(returning->EnemyDef().DefId, cBreakoutEnemyDef::REASSEMBLING);
}

TEST_F(Sideshow, TheLastBallEndsTheGameAndAnotherOneBegins) {
    Play();
    Paddle().ModAttack(3);
    Paddle().ModHealth(1 - Paddle().Health());
    Game().UpdateScore(70);
    Hold(ui::key::LEFT, true);
    for (int tries = 0; tries < 100 && Game().GameState() == cmpBreakout::STATE_PLAY; ++tries) {
        Press(ui::key::SPACE);
        Hold(ui::key::SPACE, true);
        Pass(1);
    }
    ASSERT_EQ(Game().GameState(), cmpBreakout::STATE_GAME_OVER);
    const ui::Ref finished(&Game());
    const int score = finished->Score();
    Pass(.15 * 8 + 2.2);
    EXPECT_TRUE(finished->CleanedUp());
    EXPECT_EQ(Game().GameState(), cmpBreakout::STATE_MENU);
    EXPECT_NE(TextsOn(*Panel).find("|" + std::to_string(score) + "|"), std::string::npos) << "until the next game";
    Play();
    EXPECT_NE(TextsOn(*Panel).find("|0|"), std::string::npos);
    EXPECT_EQ(Paddle().Attack(), Game().GameData.BasePaddleAttack);

    Panel->CleanUp();                                   // as the lobby does, at any time
    Press(ui::key::SPACE);
    Pass(3);
}

TEST_F(Sideshow, AllLevelsCanBePlayedThrough) {
    Play();
    Paddle().AddAbility(Item::ABILITY_PIERCE);
    const int levels = int(Game().GameData.LevelOrder.size());
    for (int level = 1; level <= levels; ++level) {
        EXPECT_EQ(Game().CurrentLevelNumber(), level);
        EXPECT_GT(Blocks().size(), 10u);
        for (const auto& [place, health] : Blocks()) Game().GetEnemy(place.first, place.second)->UpdateHealth(-health);
        Pass(.1);
    }
    EXPECT_EQ(Game().CurrentLevelNumber(), 1) << "then the first one again";
}
