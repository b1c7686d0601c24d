// Friends whom the player has on his portal.
#include "cGameServerTest.h"
#include "smartfox/clients/cZoneSocialClient.h"

namespace {
struct cKnownPlayer : cPortalPlayer {
    explicit cKnownPlayer(std::string id) : Id(std::move(id)) {}
    std::string GetPortalId() const override { return Id; }
    std::string Id;
};

class cSocialTest : public cGameServerTest {};

TEST_F(cSocialTest, TheServerSaysWhoOfThemPlays) {
    Connect();
    Sent();
    cZoneSocialClient& social = mConnections->ZoneSocialClient;
    const cPortalPlayers friends{std::make_shared<cKnownPlayer>("a"), std::make_shared<cKnownPlayer>("b"), std::make_shared<cKnownPlayer>("c")};
    std::size_t told = 0;
    social.OnGetSocialFriendInfo = [&told](const cZoneSocialClient::cSocialFriends& known) { told = known.size(); };
    social.SendGetSocialFriendInfo(friends, "facebook");
    EXPECT_EQ(Sent().at(0).Data.GetText("a"), R"(["a","b","c"])");
    Answer("I.a", cSfsObject().PutText("c", R"({"c":[7,"Cleo"],"b":[5,"Bo"]})"));
    ASSERT_EQ(told, 2u);
    EXPECT_EQ(social.SocialFriendInfo[0].ServerPlayerInfo.PlayerName + social.SocialFriendInfo[1].PortalPlayer->GetPortalId(), "Boc");
    Answer("I.a", cSfsObject().PutText("c", R"({"c":[7,"Cleo"]})"));            // about nobody any more
    EXPECT_TRUE(social.SocialFriendInfo.empty());

    social.SendCacheIpadFacebookInvite("me", "9", {"11", "22"});
    EXPECT_EQ(Sent().at(0).Data.GetText("a"), "11,22");
}
}
