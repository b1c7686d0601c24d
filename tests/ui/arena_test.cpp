// The arenas' screen, with a server that answers when the test says so.
#include "cDefDataMgr.h"
#include "cGameTest.h"
#include "frame/cPopupMgr.h"
#include "frame/cSceneMgr.h"
#include "screens/arena/rdrArenaQuest.h"
#include "screens/arena/sceneArena.h"

static cLadderQuest quest(int id, int target, int progress, int parameter = -1, int difficulty = 0, int coins = 0) {
    return cLadderQuest({id, target, progress, parameter, difficulty, coins, 0, 0, true});
}

class Arenas : public cGameTest {};

TEST_F(Arenas, QuestsSayWhatTheyWantAndWhatIsLeftToEarn) {
    EXPECT_EQ(quest(1, 3, 0).DescriptionLocalized(), "Win 3 arena battles.");
    EXPECT_EQ(quest(22, 5, 0).DescriptionLocalized(), "Play 5 battles. Arena: " + L("any") + ".");
    EXPECT_EQ(quest(22, 5, 0, 6).DescriptionLocalized(), "Play 5 battles. Arena: " + L("ladder_6_name") + ".");
    EXPECT_EQ(quest(10, 15, 0, 1).DescriptionLocalized(), "Play 15 " + L("cardtype_spell") + " cards in arena battles.");
    EXPECT_EQ(quest(24, 5, 0).DescriptionLocalized(), "Draw 3 or more cards in one turn. Turns needed: 5.");
    EXPECT_THROW(quest(99, 5, 0).DescriptionLocalized(), cGameError);

    EXPECT_EQ(rdrArenaQuest::GetCoinPoolRemaining(quest(1, 3, 1)), 66);                 // 100 coins: 33 a step
    EXPECT_EQ(rdrArenaQuest::GetCoinPoolRemaining(quest(1, 6, 2, -1, 2)), 132);         // 200 at that difficulty
    EXPECT_EQ(rdrArenaQuest::GetCoinPoolRemaining(quest(1, 3, 3)), 0);
}

TEST_F(Arenas, WithoutADeckEveryPanelInvites) {
    cSceneMgr::GetInstance().ShowScene(SCENE_TYPE_ARENA, std::make_shared<scenedataArena>());
    const auto panels = All<rdrArena>(*app().stage);
    ASSERT_EQ(panels.size(), cGlobals::GameData->DisplayArenas.size());
    for (const auto& panel : panels) EXPECT_EQ(panel->Arena().PlayerRating, -1);
    ASSERT_EQ(Sent.size(), 1u) << "only the quests are asked for";
    Answer(cSfsObject().PutInt("h", int(NOW)).PutText("c", cJson::array({{1, {1, 3, 3, -1, 0, 0, 2, 0, true}}, {4, {3, 4, 0, 0, 0, 0, 0, 0, false}}}).dump()));
    Pass(1.5);
    ExpectPicture("arena");
}
