// What only administrators can do, and who hears of it.
#include "cGameClient.h"
#include "cServerErrors.h"
#include "cServerProcess.h"
#include <gtest/gtest.h>

namespace {
class Administrators : public testing::Test {
protected:
    struct cPerson {
        cPerson(const cServerProcess& server, const std::string& email) : Web(server.Address()) {
            Web.Register(email);
            Game.emplace(Web);
            Game->Login();
        }
        cWebClient Web;
        std::optional<cGameClient> Game;
    };
    cServerProcess mServer;
    cPerson mAnna{mServer, "anna@example.org"}, mBert{mServer, "bert@example.org"};
    cSfsObject About(int player) { return cSfsObject().PutInt("a", player); }
    int Refusal(const std::string& command, const cSfsObject& parameters) { return errorIn(mAnna.Game->Do(command, parameters)); }
    std::string NextPush() {
        const cSfsObject push = mBert.Game->Next(cSfsMessage::COMMAND);
        const cSfsObject& data = push.GetObject("p");
        return push.GetText("c") + " " + (data.Has("d") ? data.GetText("d") : data.GetText("p")) + (data.Has("l") ? std::to_string(data.GetInt("l")) : "");
    }
};
}

TEST_F(Administrators, ChangeWhatOthersHave) {
    using enum cServerErrors::eError;
    for (const char* command : {"K.a", "K.b", "K.c", "K.d", "K.e", "K.f", "K.g", "K.h", "K.i", "K.j", "K.k", "K.l", "K.m"})
        EXPECT_EQ(Refusal(command, About(mBert.Web.Player)), ERROR_FEATURE_DISABLED_ERROR) << command;
    mServer.SetState(mAnna.Web.Player, "flags", "1");
    EXPECT_EQ(Refusal("K.i", About(999)), ERROR_ADMIN_TARGET_PLAYER_NOT_FOUND);
    EXPECT_EQ(Refusal("K.g", About(mBert.Web.Player).PutInt("e", 999).PutInt("h", 1)), ERROR_INVALID_AMOUNT);
    EXPECT_EQ(Refusal("K.d", cSfsObject().PutInt("e", 999)), ERROR_TOURNAMENT_DOES_NOT_EXIST);

    EXPECT_EQ(Refusal("K.g", About(mBert.Web.Player).PutInt("e", 1).PutInt("h", 3)), 0);
    EXPECT_EQ(Refusal("K.h", About(mBert.Web.Player).PutInt("e", 2).PutInt("h", 40)), 0);
    EXPECT_EQ(Refusal("K.i", About(mBert.Web.Player).PutInt("h", 25)), 0);
    const cSfsObject facts = mAnna.Game->Do("K.f", About(mBert.Web.Player));
    EXPECT_EQ(facts.GetText("g"), "[[[1,3]],[[2,40]],1,0]");
    EXPECT_EQ(facts.GetInt("i"), 25);

    EXPECT_EQ(Refusal("K.c", About(mBert.Web.Player).PutInt("b", 1).PutInt("c", 3)), 0);
    EXPECT_EQ(NextPush(), "K.1 c");
    EXPECT_NE(mBert.Game->Do("H.a", cSfsObject().PutInt("a", 1)).GetText("c").find("[1,3,0,true]"), std::string::npos);
    EXPECT_EQ(Refusal("K.a", About(mBert.Web.Player)), 0);
    EXPECT_EQ(NextPush(), "K.1 a");
    EXPECT_EQ(mBert.Game->Do("H.a", cSfsObject().PutInt("a", 1)).GetText("c"), "[[1,1,0,false]]");
}

TEST_F(Administrators, SpeakToEverybody) {
    mServer.SetState(mAnna.Web.Player, "flags", "1");
    mAnna.Game->Do("K.m", cSfsObject().PutText("p", "Lamps out at midnight"));
    EXPECT_EQ(NextPush(), "K.2 Lamps out at midnight");
    mAnna.Game->Send(cSfsMessage::Request("K.l", cSfsObject().PutInt("l", 90)));
    EXPECT_EQ(NextPush(), "K.1 l90");
}
