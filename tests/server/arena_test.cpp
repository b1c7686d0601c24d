// The arenas, as a client without a deck sees them. Whole evenings are played by the pilot.
#include "cGameClient.h"
#include "cServerErrors.h"
#include "cServerProcess.h"
#include <gtest/gtest.h>

using enum cServerErrors::eError;

TEST(Arenas, DealQuestsForADayAndPayWhatIsCollectedOnce) {
    cServerProcess server;
    cWebClient account(server.Address());
    account.Register("quests@example.org");
    cGameClient game(account);
    game.Login();
    const cSfsObject heroes = cSfsObject().PutText("i", "[0,1,2]");
    const cSfsObject dealt = game.Do("A.b", heroes);
    const cJson quests = cJson::parse(dealt.GetText("c"));
    ASSERT_EQ(quests.size(), 7u);
    for (const cJson& pair : quests) {
        EXPECT_EQ(pair[1][2], 0) << "nothing is done yet";
        EXPECT_EQ(pair[1][8], pair[0] < 4) << "the others open with a rating";
    }
    EXPECT_FALSE(dealt.Has("g"));
    EXPECT_EQ(game.Do("A.b", heroes).GetText("c"), dealt.GetText("c")) << "for a day";
    EXPECT_TRUE(game.Do("A.c", cSfsObject().PutInt("d", 1)).Has("!")) << "nothing to collect";
    for (const char* forAdministrators : {"A.1", "C.1"}) EXPECT_EQ(game.Do(forAdministrators).GetInt("!"), ERROR_FEATURE_DISABLED_ERROR);
}
