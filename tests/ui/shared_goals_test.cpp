// Goals on a portal that has walls, where the player can share them.
#include "cShopTest.h"
#include "frame/cAchievementMgr.h"
#include "portal/cPortalMgr.h"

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
    auto friendly = std::make_shared<cPortalPlayer>();
    friendly->UserName = "Cleo";
    cGlobals::ConnectionMgr->ZoneSocialClient.SocialFriendInfo = {{friendly, cServerPlayerInfo({7, "Cleo"})}};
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

}
