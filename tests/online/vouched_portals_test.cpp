// The portals whose site vouches for its players.
#include "cPortalOffer.h"
#include "cPortalStandIns.h"
#include "cServerProcess.h"
#include "cServicesBetween.h"
#include "cServicesTest.h"
#include "cUnseenGame.h"
#include "portal/cPortalMgr.h"

namespace {
using Services = cScriptedServices;

struct cSite {
    const char* Type;
    cJson Options;                                      // what its page knows of the player
    cJson Login, Register;                              // what our service hears of him
    const char* Refusal;
};
const std::vector<cSite>& sites() {
    static const std::vector<cSite> all{
        {"armor", {{"user_id", "a7"}, {"auth_token", "t"}}, {"a7", "t", 58}, {"fox", "a7", "fox", "t"}, "ArmorGames authentication failed"},
        {"facebook", nullptr, {"f1", "t", nullptr, 58}, {"", "f1", "t", "female", nullptr}, "Facebook authentication failed"},
        {"kongregate", nullptr, {7, "t", 58}, {"fox", 7, "fox", "t"}, "Zera authentication failed"},
        {"newgrounds", {{"session_id", "s"}, {"user_name", "owl"}, {"user_id", "7"}}, {"s", "owl", 7, 58}, {"fox", "s", "fox", 7},
         "Newgrounds authentication failed"},
        {"r2games", {{"user_id", "7"}, {"timestamp", "8"}, {"signature", "x"}}, {7, 8, "x", 58}, {"", 7, 8, "x", 0, "eng"},
         "R2Games authentication failed"},
        {"yahoo", {{"usertoken", "u"}}, {"u", 58}, {"", "u"}, "Yahoo authentication failed"}};
    return all;
}
const cJson NAMES{{"armorUsername", "fox"}, {"newgroundsUsername", "fox"}};     // that our service tells, even of those whom it does not know

bool beginsWith(const cJson& list, const cJson& beginning) {
    return list.size() >= beginning.size() && std::equal(beginning.begin(), beginning.end(), list.begin());
}

// What the test's server does when a site vouches for somebody: it has him under an address of his own.
cAmfMessage vouched(const std::string& site, bool isNew) {
    const std::string email = site + "@example.org";
    if (isNew) return {"cQuorvansIpadSyncService.RegisterStage3", "/1", {email, "digest", nullptr, {{"language", "eng"}, {"clientVersion", 58}}}};
    return {"cQuorvansIpadSyncService.Login", "/1", {email, "digest", 58}};
}

class cVouchedStart : public testing::Test {
protected:
    ~cVouchedStart() override {
        iKongregateApi::Api = nullptr;
        iZevuKit::Make = nullptr;
        cWebPage::Page = nullptr;
    }
    void ExpectToPlay(const cSite& site, bool isNew) {
        cPortalMgr::GetInstance().Initialize(site.Type, site.Options);
        cUnseenGame game(mServices.Address());
        EXPECT_TRUE(game.Play()) << game.Seen();
        std::string told;
        for (const auto& [method, arguments] : mServices.Calls()) {
            if (method.ends_with("SyncService.Login")) EXPECT_EQ(arguments, site.Login);
            if (method.ends_with("SyncService.Register")) EXPECT_TRUE(beginsWith(arguments, site.Register)) << arguments;
            if (method.ends_with(".LogSession") && asText(arguments[3]).starts_with("REGISTER_")) told += asText(arguments[3]) + " ";
        }
        EXPECT_EQ(told, isNew ? "REGISTER_STARTED REGISTER_SUCCESS " : "");
    }
    const cServerProcess mServer;
    cServicesBetween mServices{mServer.Address()};
    std::string mTold, mPage;
};

TEST_F(cVouchedStart, LeadsOldAndNewPlayersIntoTheGame) {
    iKongregateApi::Api = std::make_unique<cTestKongregate>(mTold);
    for (const cSite& site : sites())
        for (const bool isNew : {true, false}) {
            SCOPED_TRACE(std::string(site.Type) + (isNew ? ", new" : ""));
            if (std::string_view(site.Type) == "facebook") cWebPage::Page = std::make_unique<cTestFacebookPage>(mPage);
            mServices.Otherwise = [&](const cAmfMessage& call) {
                const std::string target = toLower(call.Target);
                if (!target.starts_with("cquorvans" + std::string(site.Type) + "syncservice.")) return mServices.PassOn(call);
                if (isNew && target.ends_with(".login")) return Services::Result("NOT REGISTERED", NAMES)(call);
                cAmfMessage passed = vouched(site.Type, isNew);
                passed.Response = call.Response;
                return mServices.PassOn(passed);
            };
            ExpectToPlay(site, isNew);
        }
    EXPECT_TRUE(mTold.starts_with("initialized=1 connect achievements_earned=0 ")) << mTold;
}

TEST_F(cVouchedStart, GoesThroughThePageOfZevu) {
    iZevuKit::Make = [](std::function<void()> ready) {
        ui::App::Current().time.After(.1, std::move(ready));
        return std::make_unique<cTestZevuKit>();
    };
    for (const bool isNew : {true, false}) {
        auto made = std::make_unique<cTestPage>(mTold);
        cTestPage& page = *made;
        cWebPage::Page = std::move(made);
        const auto answer = [&](const char* callback, const cJson& result) { page.Callbacks[callback]({result.dump()}); };
        const auto pass = [&] {
            const cAmfMessage call = vouched("zevu", isNew);
            return cWebClient(mServer.Address()).Result(call.Target, call.Body);
        };
        page.Answers["ZevuLogin"] = [&](const cJson&) { answer("ZevuLoginCB", isNew ? cJson{{"result", "NOT REGISTERED"}} : pass()); };
        page.Answers["ZevuRegister"] = [&](const cJson&) { answer("ZevuRegisterCB", pass()); };
        ExpectToPlay({"zevu", nullptr, nullptr, nullptr, ""}, isNew);
        EXPECT_TRUE(mTold.starts_with(isNew ? "ZevuLogin[58] ZevuRegister[\"name of z7\",{" : "ZevuLogin[58] ")) << mTold;
        mTold.clear();
    }
}

class cVouchedPortals : public cServicesTest {
protected:
    cVouchedPortals() {
        iKongregateApi::Api = std::make_unique<cTestKongregate>(mTold);
        iZevuKit::Make = [this](std::function<void()> ready) {
            mReady = std::move(ready);
            return std::make_unique<cTestZevuKit>();
        };
        auto page = std::make_unique<cTestFacebookPage>(mTold);
        Page = page.get();
        cWebPage::Page = std::move(page);
        cWebPage::ServerPathAddress = "http://site";
    }
    ~cVouchedPortals() override {
        cPortalMgr::End();
        cDataLogAmfMgr::End();
        iKongregateApi::Api = nullptr;
        iZevuKit::Make = nullptr;
        cWebPage::Page = nullptr;
        cTestZevuKit::IdCode = cTestZevuKit::ProfileCode = 1;
        cPortalListings::ProductIdToZevuItems.clear();
    }
    void ShowBanned() override { mTold += "banned; "; }
    void ShowPaymentFailed() override { mTold += "not paid; "; }
    void ShowMessage(const cMessage& message) override { mTold += message.MessageKey + "; "; }
    void HideProcessingOverlay() override { mTold += "free "; }
    void ShowKongregateGuest(std::function<void()> logIn) override { mTold += "guest; ", mLogIn = std::move(logIn); }
    void HideKongregateGuest() override { mTold += "no guest "; }
    cPortalInst& Portal(const std::string& type, const cJson& options = nullptr) {
        cPortalMgr::End();
        cPortalMgr::GetInstance().Initialize(type, options);
        return cPortalMgr::GetInstance().Portal();
    }
    std::string CallsToPortal() {
        std::string calls = Calls();
        for (const char* log = "LogSession "; calls.find(log) != std::string::npos;) calls = replaceFirst(calls, log, "");
        return calls;
    }
    cTestPage* Page;
    std::function<void()> mReady, mLogIn;
};
const auto stranger = [](const cPortalLogin&) { ADD_FAILURE() << "is let in"; };

TEST_F(cVouchedPortals, TellARefusedPlayerWhy) {
    const auto unknown = Services::Result("NOT REGISTERED");
    const auto banned = Services::Amf("/onResult", {{AMF_CLASS, "cServiceResult"}, {"result", "FAILED"}, {"message", "BANNED"}, {"data", nullptr}});
    for (const cSite& site : sites()) {
        const std::string refused = site.Refusal + std::string("; ");
        struct cCase {
            std::vector<Services::cAnswer> Answers;
            std::string Told, Calls;
        };
        for (const cCase& c : std::initializer_list<cCase>{
                 {{banned}, "banned; ", "Login "}, {{Services::Result("FAILED")}, refused, "Login "},
                 {{Services::Result("AUTHENTICATION FAILED")}, "AUTH_FAILED; ", "Login "},
                 {{unknown, unknown}, refused, "Login Register "}, {{unknown, banned}, "banned; ", "Login Register "}}) {
            std::size_t asked = 0;
            mServices.Otherwise = [&](const cAmfMessage& call) {
                return call.Target.ends_with(".LogSession") ? Services::Result("OK")(call) : c.Answers.at(asked++)(call);
            };
            Portal(site.Type, site.Options).Login(stranger);
            mTold.clear();                              // Kongregate has more to tell
            EXPECT_EQ(Told(1), c.Told) << site.Type;
            EXPECT_EQ(CallsToPortal(), c.Calls) << site.Type;
        }
        iKongregateApi::Api = nullptr;
        if (!std::set<std::string_view>{"facebook", "yahoo"}.contains(site.Type))   // there, page or server say so
            EXPECT_EQ(whatIsThrown([&] { Portal(site.Type).Login(stranger); }), site.Refusal);
        iKongregateApi::Api = std::make_unique<cTestKongregate>(mTold);
    }
}

TEST_F(cVouchedPortals, OfZevuReadsTheAnswersOfPageAndKit) {
    struct cCase {
        const char* Answer;
        int IdCode, ProfileCode;
        const char* Told;
    };
    for (const cCase& c : std::initializer_list<cCase>{
             {"", 1, 1, "ZevuLogin[58] zevu_failed_authentication_message; "}, {"", 2, 1, "zevu_failed_get_self_id_message; "},
             {"", 1, 2, "zevu_failed_get_self_id_message; "}, {R"({"result": "FAILED", "message": "BANNED"})", 1, 1, "ZevuLogin[58] banned; "},
             {R"({"result": "AUTHENTICATION FAILED"})", 1, 1, "ZevuLogin[58] AUTH_FAILED; "},
             {R"({"result": "FAILED"})", 1, 1, "ZevuLogin[58] ZevU authentication failed; "}}) {
        cTestZevuKit::IdCode = c.IdCode, cTestZevuKit::ProfileCode = c.ProfileCode;
        Page->Answers["ZevuLogin"] = [&](const cJson&) { Page->Callbacks["ZevuLoginCB"]({c.Answer}); };
        Portal("zevu").Login(stranger);
        if (const std::string error = whatIsThrown(mReady); !error.empty()) mTold += error + "; ";
        EXPECT_EQ(Told(1), c.Told);
    }
    cTestZevuKit::IdCode = cTestZevuKit::ProfileCode = 1;

    cPortalInst& portal = cPortalMgr::GetInstance().Portal();
    const auto tell = [this](const cPortalPlayers& friends) {
        for (const auto& each : friends) mTold += each->GetPortalId() + (each->IsAppUser ? " plays, " : ", ");
    };
    portal.SocialGetFriends(cPortalInst::FRIEND_LIST_IN_GAME, tell);
    portal.SocialGetFriends(cPortalInst::FRIEND_LIST_GIFTS, tell);
    tell(portal.CachedAppFriends());
    for (const char* text : {"kind", "rude"}) portal.ValidateInputText(text, [this](bool isGood) { mTold += isGood ? "good " : "bad "; });
    cTestZevuKit::IdCode = 2;
    portal.ValidateInputText("kind", [this](bool isGood) { mTold += isGood ? "good" : "bad"; });
    EXPECT_EQ(Told(0), "owl plays, owl plays, cat plays, owl plays, good bad bad");
}

// What each portal does to sell something. "OK" comes by mailbox, and nothing where no money has been taken.
TEST_F(cVouchedPortals, SellWhatTheirSiteIsPaidFor) {
    cPortalListings::ProductIdToZevuItems.emplace("gems&more", cZevuItemDef(
        {{"skuId", 900}, {"skuUnitPrice", 50}, {"itemId", 1}, {"name", "Gems"}, {"imageUrl", "gems.png"}}));
    const std::string paypal = R"(dg.startFlow["http://site/paypal.php?itemId=gems%26more&playerId=12"] )";
    const std::string zevu = R"(ZevuPayment[900,1,50,"Gems","gems.png"] )";
    struct cCase {
        const char *Type, *Callback;
        cJson Arguments;
        std::string Told, Calls;
    };
    const std::string check = "CheckMailboxForPurchases ";
    for (const cCase& c : std::initializer_list<cCase>{
             {"armor", "paypalPaymentComplete", {true}, paypal + "gems OK; ", check},
             {"newgrounds", "paypalPaymentComplete", {false}, paypal + "not paid; ", ""},
             {"r2games", "", {}, "gems FAILED; ", ""},
             {"kongregate", "", {}, R"(sells["gems&more"] gems OK; )", check},
             {"zevu", "ZevuPaymentSuccessCB", {}, zevu + "gems OK; ", check},
             {"zevu", "ZevuPaymentFailedCB", {1, "no"}, zevu + "free zevu_payment_error_message; ", ""}}) {
        Portal(c.Type).PurchasePremiumItem("gems&more", Tell("gems"));
        if (*c.Callback) Page->Callbacks.at(c.Callback)(c.Arguments);
        EXPECT_EQ(Told(1), c.Told) << c.Type;
        EXPECT_EQ(CallsToPortal(), c.Calls) << c.Type;
    }

    mServices.Answer({Services::Result("OK", {{"purchaseParams", {{"name", "Gems"}, {"price", 5}}}, {"orderid", 77}})});
    Page->Answers["purchaseYahoo"] = [this](const cJson&) { Page->Callbacks.at("stepTwoPurchaseCB")(nullptr); };
    Portal("yahoo").PurchasePremiumItem("gems", Tell("gems"));
    EXPECT_EQ(Told(1), R"(purchaseYahoo["Gems","5","77"] gems OK; )");
    EXPECT_EQ(mServices.Calls()[1].second, (cJson{12, "secret", {{"name", "Gems"}, {"price", 5}}}));

    static_cast<cTestKongregate&>(*iKongregateApi::Api).IsRich = false;
    Portal("kongregate").PurchasePremiumItem("gems", Tell("gems"));
    cWebPage::Page = nullptr;
    for (const char* type : {"armor", "yahoo", "zevu"}) Portal(type).PurchasePremiumItem("gems&more", Tell(type));
    EXPECT_EQ(Told(4), "sells[\"gems\"] gems FAILED; armor FAILED; yahoo FAILED; zevu FAILED; ");
}

TEST_F(cVouchedPortals, OfKongregateWaitUntilAGuestHasLoggedIn) {
    auto& api = static_cast<cTestKongregate&>(*iKongregateApi::Api);
    api.IsStranger = true;
    mServices.Otherwise = Services::Result("FAILED");
    Portal("kongregate").Login(stranger);
    api.OnLogin();                                      // still a guest, who sees it once
    EXPECT_EQ(Told(1), "initialized=1 connect guest; ");
    EXPECT_EQ(Calls(), "");
    mLogIn();
    EXPECT_EQ(Told(1), "no guest Zera authentication failed; ");
    EXPECT_EQ(Calls(), "Login ");
}

TEST_F(cVouchedPortals, MayOpenAPageOfOffers) {
    struct : cPortalInst {
        bool IsSuperRewardsEnabled() const override { return true; }
    } portal;
    cGlobals::ClientIp.clear();
    portal.LoadSuperRewardPage();
    portal.ShowSuperRewards([this] { mTold += "closed; "; });
    for (int i = 0; i < 2; ++i) Page->Callbacks.at("SuperRewardsClosed")(nullptr);
    EXPECT_EQ(Told(1), R"(LoadSuperRewardPage["12",""] ShowSuperRewards[] closed; )");
}

}
