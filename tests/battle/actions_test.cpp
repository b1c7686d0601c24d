// Actions as texts and messages, and what the battle makes of them.
#include "cBattleScene.h"
#include "cSlowScreen.h"
#include "json.h"

namespace {

constexpr int CREATURE_CARD = 10, STIFF = 11, GEAR_CARD = 12, RECHARGER = 2161;

template<class T> cActionPtr make(T action) { return std::make_shared<T>(std::move(action)); }

TEST(Actions, AreTheSameInLogsAndMessages) {
    const std::tuple<cActionPtr, const char*, const char*> cases[]{
        {make(cCastCardBattleAction(THEIRS, cBattleAction::CASTING_CREATURE, 2, cActionTarget::Slot({THEIRS, 0}))), "0,1,0,2,1,0,false,false,false",
         R"({"a":0,"b":1,"p":"","q":"","e":false,"c":0,"i":2,"t":1,"s":0,"h":false,"d":false,"g":false})"},
        {make(cCastCardBattleAction(MINE, cBattleAction::CASTING_SPELL, 0, cActionTarget::Ability(THEIRS, 2))), "0,0,3,0,1,2,false,true,false",
         R"({"a":0,"b":0,"p":"","q":"","e":false,"c":3,"i":0,"t":1,"s":2,"h":false,"d":true,"g":false})"},
        {make(cHeroAbilityBattleAction(MINE, 1, cActionTarget::Gear(THEIRS, 200))), "2,0,1,1,200,false,true,false",
         R"({"a":2,"b":0,"p":"","q":"","e":false,"m":1,"t":1,"s":-56,"h":false,"g":true,"d":false})"},
        {make(cDiscardCardBattleAction(MINE, 3, true)), "1,0,3,true", R"({"a":1,"b":0,"p":"","q":"","e":false,"i":3,"w":true})"},
        {make(cRemoveCorpseBattleAction(MINE, 2)), "3,0,2", R"({"a":3,"b":0,"p":"","q":"","e":false,"s":2})"},
        {make(cMoveCreatureBattleAction(THEIRS, 2, 1)), "6,1,2,1", R"({"a":6,"b":1,"p":"","q":"","e":false,"n":2,"s":1})"},
        {make(cEndTurnBattleAction(MINE)), "4,0", R"({"a":4,"b":0,"p":"","q":"","e":false})"},
        {make(cStartTurnBattleAction(THEIRS, 60)), "8,1,60", R"({"a":8,"b":1,"p":"","q":"","e":false,"z":60})"},
    };
    cBattleScene scene;
    for (const auto& [action, log, message] : cases) {
        EXPECT_EQ(action->ToLogString(), log);
        EXPECT_EQ(cBattleAction::CreateFromLogString(log)->ToLogString(), log);
        const cJson sent = action->ToSFSObject();
        EXPECT_EQ(sent, cJson::parse(message)) << sent.dump();
        EXPECT_EQ(cBattleAction::CreateFromSFSObject(sent)->ToLogString(), log);
    }
    EXPECT_EQ(cEndTurnBattleAction(THEIRS).toString(), "Team: 1, Type: END_TURN");
}

TEST(Actions, BrokenOnesAreRefused) {
    cBattleScene scene;
    for (const char* text : {"9,0", "-1,0"}) EXPECT_THROW(cBattleAction::CreateFromLogString(text), cGameError) << text;
    for (const char* message : {R"({})", R"({"a":9})", R"({"a":"0"})"}) EXPECT_THROW(cBattleAction::CreateFromSFSObject(cJson::parse(message)), cGameError) << message;

    scene.Put(1, {MINE, 0});
    const std::string before = scene.Text();
    for (const char* text : {"", "x,0", "0,0", "0,0,0,0,7,0,false,false,false", "0,0,9,0,0,0,false,false,false", "0,7,0,0,0,0,false,false,false", "0,0,1,99,-1,-1,false,false,false",
                             "2,0,3,-1,-1,false,false,false", "2,0,-1,-1,-1,false,false,false", "1,0,-2,true", "1,0,77,true", "3,0,3", "5,0,-1", "6,0,0,5", "6,0,-1,0", "6,-1,0,1"}) {
        scene.Do(cBattleAction::CreateFromLogString(text));
        EXPECT_EQ(scene.Text(), before) << text;
    }
}

TEST(Actions, OfThePeerAreItsOwnAndInItsTurn) {
    cBattleScene scene;                                      // it is side 0's turn
    scene.Put(1, {MINE, 0});
    scene.Put(1, {THEIRS, 0});
    for (eTeam team : TEAMS) {
        const cActionPtr defend = make(cCreatureDefendBattleAction(team, 0));
        defend->CameFromRemotePlayer = true;
        EXPECT_FALSE(scene.Do(defend));
    }
    scene.EndTurn();
    const cActionPtr defend = make(cCreatureDefendBattleAction(THEIRS, 0));
    defend->CameFromRemotePlayer = true;
    EXPECT_TRUE(scene.Do(defend));
    EXPECT_TRUE(scene.At({THEIRS, 0})->SetToDefend);
}

TEST(Actions, MoveDefendAndBanish) {
    cBattleScene scene;
    scene.Define({.Id = CREATURE_CARD, .Health = 2});
    scene.Define({.Id = STIFF, .Abilities = {{IMMOBILE, 1}}});
    scene.Put(CREATURE_CARD, {MINE, 0});
    scene.Put(STIFF, {MINE, 1});
    EXPECT_TRUE(scene.Do(make(cMoveCreatureBattleAction(MINE, 1, 2))));        // done, although it stays
    EXPECT_EQ(scene.At({MINE, 1})->DefId, STIFF);
    EXPECT_TRUE(scene.Do(make(cMoveCreatureBattleAction(MINE, 0, 1))));
    EXPECT_EQ(scene.At({MINE, 1})->DefId, CREATURE_CARD);
    EXPECT_EQ(scene.At({MINE, 0})->DefId, STIFF);
    EXPECT_TRUE(scene.Do(make(cCreatureDefendBattleAction(MINE, 2))));         // nobody there

    scene.Hand(MINE, {1, CREATURE_CARD});
    const int mana = scene.Hero(MINE).Mana;
    EXPECT_TRUE(scene.Do(make(cDiscardCardBattleAction(MINE, 0, true))));
    EXPECT_EQ(scene.Battle().Player(MINE).BanishList.size(), 1u);
    EXPECT_EQ(scene.Hero(MINE).Mana, mana + 1);
    EXPECT_FALSE(scene.Cast(CREATURE_CARD, cActionTarget::Slot({MINE, 0})));   // taken, so it is not in the log either
    EXPECT_EQ(scene.Battle().ConvertActionsToString(), "6,0,1,2|6,0,0,1|5,0,2|1,0,0,true");
}

// Runs itself for ever.
struct cDeeper {
    void Execute(cCardBattle&) const { manager().Execute(*this); }
};
RULE_CLASS(cSpellInst2160, cUntargetedSpell) {
    void ExecuteSpell() override { manager().Execute(cDeeper{}); }
};
RULE_CLASS(cTestCommand, cTargetedAbility<CREATURE>) {
    void UseAbilityCreatureTarget(cSlotPos at) override { Battle().ForceCreatureSlotToAttack(at); }
};
RULE_CLASS(cCreatureInst2161, cCreatureInst) {
    void Effect_ThisCreatureDealtBattleDamageToHero(cHeroInst&, cDamageData&) override { AddCharges(1, Own()); }
};

}
CLASS_TABLE(actions_test)
namespace {

TEST(Actions, ThatNeverEndAreAnError) {
    registerClasses(actions_test());
    cBattleScene scene;
    scene.Define({.Id = 2160, .Kind = eCardType::SPELL});
    scene.Hand(MINE, {2160});
    EXPECT_THROW(scene.Cast(2160), cGameError);
    scene.EndTurn();                                         // what comes after it is done
    EXPECT_EQ(scene.Side(), THEIRS);
}

TEST(Actions, ACreatureIsNotCastAtGear) {
    cBattleScene scene;
    scene.Define({.Id = GEAR_CARD, .Kind = eCardType::GEAR});
    while (scene.Gear(GEAR_CARD, MINE).InstId < CREATURE_SLOTS) {}
    scene.Hand(MINE, {1});
    scene.Battle().CurrentPlayer().SelectCard(cGlobals::GameData->GetCardDef(1), 0);
    EXPECT_FALSE(scene.Cast(1, cActionTarget::Gear(MINE, CREATURE_SLOTS)));
    EXPECT_EQ(scene.Battle().CurrentPlayer().SelectedCard, nullptr);
}

// A commanded attack strikes when its ability has been paid for: here it fills an ability that is empty by then.
TEST(Actions, GoTheSameWayWithAndWithoutAScreen) {
    registerClasses(actions_test());
    for (const char* how : {"without a screen", "on a clone", "on a screen"}) {
        SCOPED_TRACE(how);
        cPumpedScheduler scheduler;
        cSlowScreen screen(scheduler);
        const bool isShown = how == std::string_view("on a screen");
        cSceneOptions options;
        options.Heroes[0].AbilityClass[0] = "cTestCommand";
        options.Heroes[0].AbilityParameters[0] = {{.Key = "Charges", .Number = 2}};
        if (isShown) options.Host.Scheduler = &scheduler;
        cBattleScene scene(options);
        if (isShown) scene.Battle().SetBattleUi(&screen);
        while (scheduler.RunNext()) {}
        scene.Define({.Id = RECHARGER});
        scene.Put(RECHARGER, {MINE, 1});
        scene.Hero(MINE).ModifyCharges(2);
        if (how == std::string_view("on a clone")) manager().CloneCurrentBattle();

        scene.Use(0, cActionTarget::Slot({MINE, 1}));
        for (int taps = 0; taps < 2; ++taps) scene.Do(make(cEndTurnBattleAction(MINE)));     // the second ends nothing, nor a turn of the other side
        scene.Do(make(cCreatureDefendBattleAction(MINE, 1)));                // too late: his turn is over by then
        while (scheduler.RunNext()) {}
        EXPECT_EQ(scene.Side(), THEIRS);
        EXPECT_FALSE(scene.At({MINE, 1})->SetToDefend);
        EXPECT_EQ(scene.Hero(MINE).GetAbility(0).AsCharge()->Charges, 2);     // another one in the attack phase
        manager().ResetBattleToOriginal();
        if (isShown) EXPECT_EQ(scene.Battle().ConvertActionsToString(), "2,0,0,0,1,false,false,false|4,0");
    }
}

}
