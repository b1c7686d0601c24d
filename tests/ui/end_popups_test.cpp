// What players read after battles outside of the campaign, and what they can do next.
#include "cDefDataMgr.h"
#include "cGameTest.h"
#include "frame/cPopupMgr.h"
#include "frame/cSceneMgr.h"
#include "popups/cmpPlayerProfilePopup.h"
#include "popups/rdrPlayer.h"
#include "screens/battle/cmpEndBattlePopup.h"
#include "screens/skirmish/cmpEndSkirmishBattlePopup.h"
#include "screens/store/sceneStore.h"
#include "screens/worldmap/scenedataWorldMap.h"
#include "smartfox/cQuorvansExceptionDecoder.h"
#include "smartfox/clients/cRealtimeBattleClient.h"

class EndPopups : public cGameTest {
protected:
    ~EndPopups() override { SetReplayCost(0); }
    static void SetReplayCost(int energy) { cGlobals::GameData->LadderData["Ladders"]["Ladder8"]["EnergyCost"] = energy; }
    static cConnectionMgr& Server() { return *cGlobals::ConnectionMgr; }
    static std::shared_ptr<cLadderBattleData> LadderBattle() {
        auto data = std::make_shared<cLadderBattleData>(cDeckDef(""), cDeckDef(""), 8);
        data->OpponentServerPlayerInfo = std::make_shared<cServerPlayerInfo>(cJson{7, "Wilhelmina_the3rd", 2512, 1, 134, 12000, 1, 3, 1480, 1490, 20, 5, 3});
        return data;
    }
    void Show(ui::Ref<cKivoComponent> popup) {
        Popups().ShowGenericKivoComponentPopup(popup);
        Pass(1);
    }
    void Show(cEndBattlePopupData data) { Show(ui::New<cmpEndBattlePopup>(std::move(data))); }
    void TapButton(const char* name) {
        Tap(*Popups().CurrentPopup()->Find(name));
        Pass(1);
    }
    static std::string Texts() {
        std::string texts;
        if (Popups().CurrentPopup())
            for (const auto& label : All<cKivoLabel>(*Popups().CurrentPopup())) texts += label->Text() + "|";
        return texts;
    }
};

TEST_F(EndPopups, LookRight) {
    const auto live = LadderBattle();
    live->IsLivePlay = true;
    Server().RealtimeBattleClient.OpponentForfeitted = true;
    Show({.BattleData = live, .Victory = true, .EarnedCurrencyAmount = 140, .RatingAdjusted = true, .RatingEarned = 32,
          .BonusCurrencyOne = 80, .BonusWinsLeft = 2});
    ExpectPicture("end_battle_won");
    Show({.BattleData = LadderBattle(), .EarnedCurrencyAmount = 15, .RatingAdjusted = true, .RatingEarned = -28, .DeckedOut = true});
    ExpectPicture("end_battle_lost");
    Show({.BattleData = LadderBattle(), .Victory = true, .EarnedCurrencyAmount = 40, .QuestProgressDelta = 1, .QuestCoinsRewarded = 120});
    ExpectPicture("end_battle_quest");
    SetReplayCost(30);                                  // more than the player has
    Show({.BattleData = LadderBattle(), .EarnedCurrencyAmount = 5, .AllowReplay = true, .ExtraHonorEarned = -12});
    ExpectPicture("end_battle_again");
    Show(ui::New<cmpEndSkirmishBattlePopup>(true));
    Pass(2);
    ExpectPicture("skirmish_won");
    Show(ui::New<cmpEndSkirmishBattlePopup>(false));
    Push("s.C", cSfsObject().PutInt("g", 0));
    ExpectPicture("skirmish_lost");
}

TEST_F(EndPopups, LeadOn) {
    SetReplayCost(3);
    cSceneMgr::GetInstance().ShowScene(SCENE_TYPE_WORLD_MAP, std::make_shared<scenedataWorldMap>(*cGlobals::GameData->GetWorldMap(1)));
    const cEndBattlePopupData lost{.BattleData = LadderBattle(), .AllowReplay = true};
    const auto popup = ui::New<cmpEndBattlePopup>(lost);
    SignIn({250, 15, {2, 20, NOW}, 2, 0});              // while it waited
    Show(popup);
    TapButton("end_battle_defeat_replay_button");
    EXPECT_EQ(Popups().CurrentPopup(), popup) << "there is not enough energy";
    SignIn();
    Show(lost);
    EXPECT_THROW(TapButton("end_battle_defeat_replay_button"), cGameError) << "the map has no arenas";
    EXPECT_FALSE(Popups().IsShowingPopup());

    const auto next = ui::New<cKivoContainer>(10, 10);
    Popups().QueueGenericKivoComponentPopup(next);
    Show({.BattleData = LadderBattle()});
    TapButton("end_battle_defeat_store_button");
    EXPECT_NE(cSceneMgr::GetInstance().Current<sceneStore>(), nullptr);
    Show({.BattleData = LadderBattle()});
    Tap(Shown<rdrPlayer>());
    Pass(1);
    EXPECT_EQ(Popups().CurrentPopup(), next) << "the opponent's profile comes last";
    Popups().CloseGenericKivoComponentPopup();
    Popups().ShowNextPopup();
    EXPECT_NE(Find<cmpPlayerProfilePopup>(*app().stage), nullptr);
}

TEST_F(EndPopups, ARematchNeedsTwo) {
    const auto ask = [&] {
        Sent.clear();
        Show(ui::New<cmpEndSkirmishBattlePopup>(true));
    };
    const auto choice = [this] { return Sent.at(0).Text == "s.e" ? Sent[0].Data.GetInt("g") : -1; };
    Receive(roomJoined(9, "Battles"));
    ask();
    for (int tap = 0; tap < 2; ++tap) TapButton("yes");
    ASSERT_EQ(Sent.size(), 1u);
    EXPECT_EQ(Sent[0].Kind, cSfsMessage::LEAVE_ROOM);
    Sent.clear();
    Receive(roomLeft(9));
    EXPECT_EQ(choice(), 1);
    Answer({});
    TapButton("skirmish_rematch_popup_cancel_button");
    EXPECT_EQ(choice(), 0);
    EXPECT_TRUE(Popups().IsShowingPopup());
    Answer({});
    Pass(1);
    EXPECT_FALSE(Popups().IsShowingPopup());

    const std::string no = L("skirmish_rematch_popup_declined") + "|" + L("okay") + "|";
    ask();
    TapButton("yes");
    Receive(roomJoined(10, "Skirmish"));                // the lobby behind it has taken its time
    Answer(cSfsObject().PutShort("!", cQuorvansExceptionDecoder::ERROR_SKIRMISH_MATCH_DOESNT_EXIST));
    EXPECT_TRUE(Texts().ends_with(no));
    TapButton("okay");
    EXPECT_FALSE(Popups().IsShowingPopup());

    ask();
    TapButton("yes");
    Push("s.C", cSfsObject().PutInt("g", 0));           // at the same time
    Answer({});
    EXPECT_TRUE(Texts().ends_with(no));

    ask();
    Push("s.C", cSfsObject().PutInt("g", 1));
    Pass(2);
    EXPECT_TRUE(Texts().ends_with(L("skirmish_rematch_popup_accepted") + "|" + L("yes") + "|" + L("no") + "|"));

    Popups().CloseGenericKivoComponentPopup();
    Popups().QueueGenericKivoComponentPopup(ui::New<cmpEndSkirmishBattlePopup>(true));
    Popups().ShowNextPopup();
    Popups().MakeRoom();                                // for the second battle
    EXPECT_EQ(Popups().QueueLength(), 0) << "after it he would be asked about the first one, and refuse a third";
}
