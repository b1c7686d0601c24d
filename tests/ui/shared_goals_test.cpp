// Goals on a portal that has walls, where the player can share them.
#include "cBattleData.h"
#include "cDefDataMgr.h"
#include "cShopTest.h"
#include "cWorldMap.h"
#include "frame/boasts.h"
#include "frame/cAchievementMgr.h"
#include "frame/socialGoals.h"
#include "portal/cPortalMgr.h"
#include "smartfox/clients/cZoneCampaignClient.h"
#include "smartfox/clients/cZoneSocialClient.h"

namespace {

class cWalls : public cPortalInst {
public:
    explicit cWalls(std::vector<cSocialPost>& posts) : mPosts(posts) { mSelf->UserName = "Rowan"; }
    std::string LocalizePrice(int price) const override { return std::to_string(price); }
    std::shared_ptr<cPortalPlayer> SelfPortalPlayer() const override { return mSelf; }
    cPortalPlayers CachedAppFriends() const override { return {mSelf}; }        // any will do
    bool HasWallposts() const override { return true; }
    bool IsAllowWallposts(std::string_view) const override { return true; }
    void SocialPostToFeed(const cSocialPost& post, std::function<void()>) override { mPosts.push_back(post); }

private:
    std::vector<cSocialPost>& mPosts;
    const std::shared_ptr<cPortalPlayer> mSelf = std::make_shared<cPortalPlayer>();
};

class SharedGoals : public cShopTest {
protected:
    SharedGoals() { cPortalMgr::GetInstance().Initialize("walls", std::make_unique<cWalls>(Posts)); }
    ~SharedGoals() override { cPortalMgr::End(); }
    void CloseNews() {
        Popups().ShowNextPopup();
        Pass(1);
        Press("okay");
        Pass(1);
    }
    static void Befriend(const std::map<int, std::string>& names) {
        for (const auto& [id, name] : names) {
            auto friendly = std::make_shared<cPortalPlayer>();
            friendly->UserName = name;
            cGlobals::ConnectionMgr->ZoneSocialClient.SocialFriendInfo.push_back({friendly, cServerPlayerInfo({id, name})});
        }
    }
    std::vector<cPortalInst::cSocialPost> Posts;
};

TEST_F(SharedGoals, CountOnceTheirNewsHaveClosed) {
    cAchievementMgr& goals = *cGlobals::AchievementMgr;
    player().SetPlayerStatistic("WINS", 1);
    for (int check = 0; check < 2; ++check) goals.CheckAchievements();
    EXPECT_EQ(goals.QueueLength(), 0);
    EXPECT_EQ(Popups().QueueLength(), 2);               // the same again
    EXPECT_FALSE(player().GetAchievement(1));
    Popups().ShowNextPopup();
    Pass(1);
    ExpectPicture("shared_goal");
    CloseNews();
    EXPECT_TRUE(player().GetAchievement(1));
    WaitFor([this] { return !Services.Calls().empty(); });
    CloseNews();
    EXPECT_TRUE(Services.Calls().empty());
    ASSERT_EQ(Posts.size(), 2u);
    EXPECT_NE(Posts[0].Message.find("Rowan"), std::string::npos);
}

TEST_F(SharedGoals, StarsPassAFriend) {
    Befriend({{7, "Cleo"}});
    const int hero = player().GetActiveDeck()->HeroId;
    player().AddHeroAchievement(hero, 2);
    player().SetHeroStat(hero, "WINS", 10'000);
    cGlobals::AchievementMgr->CheckAchievements();
    EXPECT_EQ(player().GetTotalStarsEarned(), 1);
    ASSERT_FALSE(Sent.empty());
    EXPECT_EQ(Sent.front().Text, "I.b");
    Answer(cSfsObject().PutText("e", "[[7,1],[8,5]]"));
    ASSERT_EQ(Posts.size(), 1u);
    EXPECT_NE(Posts[0].Message.find("Cleo"), std::string::npos);
    CloseNews();
    WaitFor([this] { return player().GetTotalStarsEarned() == 2; });
}

TEST_F(SharedGoals, ABattleMayPassOneFriend) {
    Befriend({{7, "Cleo"}, {8, "Bruno"}});
    const cWorldMap& map = *cGlobals::GameData->GetWorldMap(1);
    const auto place = [&](auto&& suits) -> const cWorldMapNode& {
        return std::ranges::find_if(map.GetNodes(), [&](const auto& node) { return suits(node.second); })->second;
    };
    const auto battleAt = [&](const cWorldMapNode& node) { return cWorldMapBattleData(cDeckDef(""), cDeckDef(""), &map, &node, nullptr, 1); };
    const cWorldMapBattleData road = battleAt(place([](const cWorldMapNode& node) { return node.MainPath; }));
    cWorldMapBattleData survival = battleAt(place([](const cWorldMapNode& node) { return node.IsSurvivalBattleNode(); }));
    survival.SurvivalScoreBeforeBattle = 4;
    survival.SocialFriendSurvivalScores = {{7, 5}, {8, 3}};
    auto& nodes = cGlobals::ConnectionMgr->ZoneCampaignClient.MapNodes;
    nodes.GetNodeInst(1, survival.NodeDef->DefId)->NodeData = cMapNodeData({1, survival.NodeDef->DefId, cMapNodeData::TYPE_SURVIVAL, {6}});
    const std::string here = cJson::array({{1, road.NodeDef->DefId, 1, true}}).dump();

    int goesOn = 0;
    const auto then = [&goesOn] { ++goesOn; };
    struct { std::function<void()> Boast; const char* Key; cJson Reply; std::string Passed; } cases[]{
        {[&] { boastOfRating(1495, 1520, then); }, "f", {{7, 1500}, {8, 1519}}, "Bruno"},     // nobody has beaten who never played
        {[&] { boastOfRating(1495, 1520, then); }, "f", {{7, 1494}, {8, 1520}}, ""},
        {[&] { boastOfProgress(road, then); }, "A", {{7, here}, {8, "[]"}}, "Cleo"},
        {[&] { boastOfSurvival(survival, then); }, "x", {{7, 5}, {8, 3}}, "Cleo"},
        {[&] { boastOfSurvival(survival, then); }, "x", {{7, 6}, {8, 3}}, ""}};
    for (const auto& each : cases) {
        Posts.clear();
        each.Boast();
        Answer(cSfsObject().PutText(each.Key, each.Reply.dump()));
        ASSERT_EQ(Posts.size(), each.Passed.empty() ? 0u : 1u) << each.Reply;
        if (!Posts.empty()) EXPECT_NE(Posts[0].Message.find(each.Passed), std::string::npos) << Posts[0].Message;
    }
    EXPECT_EQ(goesOn, 5);
}

TEST_F(SharedGoals, UnlockedCardsAreShown) {
    constexpr int CARD = 1115;
    queueSharedCard(CARD);
    CloseNews();
    ASSERT_EQ(Posts.size(), 1u);
    EXPECT_NE(Posts[0].Message.find(cGlobals::GameData->GetCardDef(CARD).CardNameLocalized()), std::string::npos);
}

}
