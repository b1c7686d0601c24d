#include "cGameServerTest.h"
#include "cScriptedServices.h"
#include "cUtils.h"
#include "portal/cIOSPortalInst.h"
#include "services/cAmfMgr.h"
#include "services/cLogServices.h"

namespace {
using Services = cScriptedServices;

struct ServicesTest : testing::Test, iOnlineScreen {
    ServicesTest() {
        cGlobals::AsyncGatewayAddress = services.Address() + "/asyncGateway.php";
        cGlobals::AuthPlayerId = 12;
        cGlobals::AuthToken = "secret";
        cGlobals::OnlineScreen = this;
        cGlobals::TimeMgr = &clock;
        clock.InitializeWithServerTime(1000);
        ui::App::onError = [this](std::exception_ptr error) { told += whatIsThrown([&] { std::rethrow_exception(error); }) + "; "; };
    }
    ~ServicesTest() override {
        ui::App::onError = nullptr;
        cGlobals::OnlineScreen = nullptr;
        cGlobals::TimeMgr = nullptr;
        cAmfMgr::End();
        cErrorLogAmfMgr::End();
    }
    void SetInput(bool on) override { isInputOn = on; }
    cAmfMgr& Game() { return cAmfMgr::GetInstance(); }
    cBaseAmfService::cAnswered Tell(const std::string& name) {
        return [=, this](const cServiceResult& result) { told += name + " " + result.result + "; "; };
    }
    // Until everything that was asked has an answer.
    std::string Told(std::size_t answers) {
        for (int turn = 0; turn < 2000 && std::ranges::count(told, ';') < std::ptrdiff_t(answers); ++turn) {
            app.http.Wait(std::chrono::steady_clock::now() + std::chrono::milliseconds(5));
            app.Turn(0);
        }
        EXPECT_TRUE(isInputOn);
        return std::exchange(told, {});
    }
    std::string Calls() {
        std::string methods;
        for (const auto& [method, arguments] : services.Calls()) methods += method.substr(method.find('.') + 1) + " ";
        return methods;
    }

    cScriptedServices services;
    ui::App app;
    cTimeMgr clock{app.time};
    std::string told;
    bool isInputOn = true;
};

TEST_F(ServicesTest, CallsGoOutOneByOne) {
    Game().GetMailbox([this](const cServiceResult&) {
        told += "first; ";
        Game().GetNews(Tell("asked meanwhile"));
        EXPECT_EQ(Calls(), "GetMailbox ");
    });
    Game().ClaimDailyRandomReward(3, Tell("second"));
    EXPECT_FALSE(isInputOn);
    EXPECT_EQ(Told(3), "first; second OK; asked meanwhile OK; ");
    Game().ClaimDailyRandomReward(3, nullptr);
    Game().GetGameUrls(Tell("urls"));
    Told(1);
    const auto calls = services.Calls();
    EXPECT_EQ(calls[2].first, "cQuorvansSyncService.ClaimDailyRandomReward");
    EXPECT_EQ(calls[2].second, cJson({12, "secret", 3}));
    EXPECT_EQ(calls[3].second, cJson::array({58}));     // without a token
}

TEST_F(ServicesTest, ABrokenNetworkGetsASecondChance) {
    services.Answer({Services::NoNetwork()});
    Game().GetNews(Tell("news"));
    Game().GetMailbox(Tell("mail"));
    EXPECT_EQ(Told(2), "news OK; mail OK; ");
    std::string report;
    for (const auto& [method, arguments] : services.Calls())
        if (method == "cQuorvansErrorLogService.LogError") report += arguments.dump();
    EXPECT_EQ(report, R"([12,"secret","NET_STATUS retry: Transferred a partial file, error",)"
                      R"("{\"call\":\"cQuorvansSyncService.GetNews\",\"currentScene\":\"null\"}"])");

    services.Answer({Services::NoNetwork()});
    Game().GetMailbox(Tell("mail"));                    // must not be carried out twice
    Game().GetNews(Tell("news"));
    EXPECT_EQ(Told(1), "NET_STATUS error: Transferred a partial file, error; ");
    EXPECT_EQ(Calls(), "GetMailbox ");
    Game().GetNews(Tell("more news"));                  // the queue moves on with the next call
    EXPECT_EQ(Told(2), "news OK; more news OK; ");
}

TEST_F(ServicesTest, ResultsAreErrorsOrReachWhoAsked) {
    cIOSSyncService accounts;
    const std::string fault = "Exception: 7\nd\n:";
    struct cCase {
        const char* Result;
        std::string Game, FailureWanted, Accounts;
    };
    for (const cCase& c : std::initializer_list<cCase>{
             {"OK", "it OK; ", "it OK; ", "it OK; "}, {"BANNED", "it BANNED; ", "it BANNED; ", "it BANNED; "},
             {"FAILED", "Sync AMF failure; ", "it FAILED; ", "it FAILED; "},
             {"AUTHENTICATION FAILED", "AUTH_FAILED; ", "AUTH_FAILED; ", "it AUTHENTICATION FAILED; "},
             {"WRONG_VERSION", "WRONG_VERSION; ", "WRONG_VERSION; ", "WRONG_VERSION; "}}) {
        const auto answer = Services::Result(c.Result, nullptr, 5000);
        services.Answer({answer, answer, answer});
        clock.InitializeWithServerTime(1000);
        Game().GetMailbox(Tell("it"));
        EXPECT_EQ(Told(1), c.Game);
        EXPECT_EQ(clock.CurrentTime(), c.Game.starts_with("it") ? 5000 : 1000);
        Game().IsPlayerNameAvailable("Ada", Tell("it"));
        EXPECT_EQ(Told(1), c.FailureWanted);
        accounts.Login("a@b", "password", Tell("it"));
        EXPECT_EQ(Told(1), c.Accounts);
    }
    Calls();
    services.Answer({Services::Amf("/onStatus", {{"code", 7}, {"description", "d"}})});
    Game().GetNews(Tell("news"));
    EXPECT_EQ(Told(1), fault + "; ");
    EXPECT_EQ(Calls(), "GetNews ");                     // a server that answers is not asked again
}

TEST_F(ServicesTest, ASecondTapBuysNothing) {
    Game().PurchaseItem("gem", true, Tell("first"));
    Game().PurchaseItem("gem", true, Tell("second"));
    EXPECT_EQ(Told(1), "first OK; ");
    Game().GetNews(Tell("news"));
    Game().PurchaseItem("gem", true, Tell("third"));
    EXPECT_EQ(Told(2), "news OK; third OK; ");
    EXPECT_EQ(Calls(), "PurchaseItem GetNews PurchaseItem ");
}

TEST_F(ServicesTest, ThePasswordItselfStaysHere) {
    cIOSSyncService accounts;
    accounts.Login("a@b.c", "password", Tell("in"));
    Told(1);
    const cJson sent = services.Calls()[0].second;
    EXPECT_EQ(sent[0], "a@b.c");
    EXPECT_EQ(sent[1], sha256Hex("a@b.cmK4vR8tQ2xW7bN5zpassword"));
    EXPECT_EQ(sent[2], 58);
}

}
