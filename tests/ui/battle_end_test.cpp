// Battles outside of the campaign, and lessons: what the servers hear of their end, what the player reads and keeps.
#include "../online/cScriptedServices.h"
#include "cBattleMgr.h"
#include "cDefDataMgr.h"
#include "cGameTest.h"
#include "cWorldMap.h"
#include "frame/cPopupMgr.h"
#include "frame/cSceneMgr.h"
#include "frame/cTutorialSequenceMgr.h"
#include "screens/battle/battleHost.h"
#include "screens/battle/cmpEndBattlePopup.h"
#include "screens/battle/cmpTieBreakerPopup.h"
#include "screens/battle/scenedataBattle.h"
#include "services/cAmfMgr.h"
#include "smartfox/cQuorvansExceptionDecoder.h"

class BattleEnd : public cGameTest {
protected:
    static constexpr int ME = 12, THEM = 7, BEGINNERS = 6, STANDARD = 8;
    using eWinner = cCardBattle::eWinner;
    using cTexts = std::vector<std::string>;

    BattleEnd() {
        cAmfMgr::End();
        cGlobals::AsyncGatewayAddress = mServices.Address() + "/asyncGateway.php";
        cGlobals::AuthPlayerId = ME;
    }
    ~BattleEnd() override {
        cAmfMgr::End();
        cGlobals::AuthPlayerId = -1;
        cGlobals::GameData->LadderData = mLadders;
        cGlobals::GameData->WeeklyLadderRolledOver = false;
        cBattleMgr::ResetTeams();
    }
    static cConnectionMgr& Server() { return *cGlobals::ConnectionMgr; }
    static cPopupMgr& Popups() { return cPopupMgr::GetInstance(); }
    static bool HasLeft() { return cSceneMgr::GetInstance().StackSize() == 0; }

    template <class Data, class... Arguments> std::shared_ptr<Data> Battle(Arguments... arguments) {
        const cDeckDef& deck = *player().GetDeckByIndex(0);
        auto data = std::make_shared<Data>(deck, deck, arguments...);
        data->OpponentServerPlayerInfo = std::make_shared<cServerPlayerInfo>(cJson{THEM, "Anna of the Hollow", 1512, 1, 34, 120, 1, 3, 1480, 1490, 20, 5, 3});
        data->StartSeed = 3;
        return data;
    }
    std::shared_ptr<cLadderBattleData> LadderBattle(int ladder, bool isLive = false) {
        auto data = Battle<cLadderBattleData>(ladder);
        data->OpponentId = THEM, data->WeeklyId = 5, data->MyRank = 40, data->OpponentRank = 30, data->IsLivePlay = isLive;
        return data;
    }
    std::shared_ptr<cWarBattleData> WarBattle() {
        return Battle<cWarBattleData>(std::make_shared<cGuildWar>(cGuildWar{.InitiatorGuildId = 90, .OpponentGuildId = 80}), THEM);
    }
    void End(std::shared_ptr<cBattleData> data, eWinner winner) {
        mBattle = cCardBattle::Start(std::move(data), playersBattleHost());
        cSceneMgr::GetInstance().ShowScene(SCENE_TYPE_BATTLE, std::make_shared<scenedataBattle>(mBattle));
        mBattle->GameOver = true;
        mBattle->GameWinner = winner;
        mBattle->UpdateDisplay();
        Pass(3);
    }

    static void Push(const std::string& command, const cSfsObject& parameters) { Server().Connection.OnResponseCB(command, parameters); }
    static void Join(int id, const std::string& group, const cSfsObject& variables = {}) { Server().Connection.OnJoinRoomCB({id, 2, group, group, variables}); }
    static cSfsObject GameOver(eTeam winner, bool isForfeit = false) {
        return cSfsObject().PutByte("w", std::int8_t(winner)).PutBool("j", isForfeit).PutInt("r", 1540).PutInt("d", 28).PutInt("c", 40)
            .PutText("k", "[290,15,[20,20,0],2,0]").PutInt("b", 0).PutInt("m", 0).PutBool("C", false).PutInt("F", 0).PutInt("G", 0);
    }

    // The popups that wait, in order: their texts.
    static cTexts Queued() {
        cTexts all;
        while (Popups().QueueLength() > 0) {
            Popups().CloseGenericKivoComponentPopup();
            Popups().ShowNextPopup();
            all.push_back(Texts());
        }
        return all;
    }
    static std::string Texts() {                        // of the popup that shows
        std::string texts;
        if (Popups().CurrentPopup())
            for (const auto& label : All<cKivoLabel>(*Popups().CurrentPopup())) texts += label->Text() + "|";
        return texts;
    }
    // The reports of battles, once the service has them.
    std::vector<std::pair<std::string, cJson>> Reports(std::size_t count) {
        std::vector<std::pair<std::string, cJson>> reports;
        for (int turn = 0; turn < 1000 && reports.size() < count; ++turn) {
            app().http.Wait(std::chrono::steady_clock::now() + std::chrono::milliseconds(5));
            app().Turn(0);
            for (auto& [method, arguments] : mServices.Calls()) reports.emplace_back(method.substr(method.find('.') + 1), arguments.at(2));
        }
        return reports;
    }

    cScriptedServices mServices;
    const cJson mLadders = cGlobals::GameData->LadderData;
    std::shared_ptr<cCardBattle> mBattle;
};

TEST_F(BattleEnd, ALaddersServerHearsTheResultAndTellsWhatItHasBrought) {
    Join(4, "Arena6");
    End(LadderBattle(BEGINNERS), cCardBattle::COMPUTER_WON);
    ASSERT_EQ(Sent.size(), 1u);
    EXPECT_EQ(Sent[0].Text, "l.b");
    EXPECT_EQ(Sent[0].Room, 4);
    EXPECT_EQ(Sent[0].Data, cSfsObject().PutInt("i", THEM).PutByte("b", 0).PutInt("v", 5).PutText("w", SerializeJson(mBattle->GetBattleStats())));
    EXPECT_FALSE(HasLeft());

    cSfsObject reply = cSfsObject().PutInt("x", BEGINNERS).PutShort("r", 1478).PutInt("s", 9).PutInt("d", -22).PutInt("h", 5)
        .PutText("c", "[255,15,[20,20,0],2,0]").PutInt("t", 0).PutInt("u", 3).PutInt("y", 0).PutInt("z", 0);
    Push("l.b", cSfsObject(reply).PutInt("x", 3));      // of a ladder that is closed
    EXPECT_FALSE(HasLeft());
    Answer(reply);
    EXPECT_TRUE(HasLeft());
    EXPECT_EQ(player().GetLadderRating(BEGINNERS), 1478);
    EXPECT_EQ(player().CurrencyOne(), 255);
    EXPECT_EQ(Queued(), cTexts{"Defeat|Your opponent|Anna of the Hollow|34|1480|120||5|Rating|22|OK|Once more?|Replay|"});

    const auto reports = Reports(1);
    ASSERT_EQ(reports.size(), 1u);
    EXPECT_EQ(reports[0].first, "LogLadderBattle");
    const cJson& record = reports[0].second;
    EXPECT_EQ(record["BattleType"], "LADDER_6");
    EXPECT_EQ((cJson{record["Team0Rank"], record["Team1Rank"], record["Team0PlayerId"], record["Team1PlayerId"], record["WinningTeam"]}),
              (cJson{40, 30, ME, THEM, 1}));
}
