#pragma once
#include "cSfsZoneClientBase.h"
#include "friendCommands.h"
#include "portal/cPortalInst.h"
#include "smartfox/cServerPlayerInfo.h"

struct cSocialFriendInfo {                              // a friend on the portal who plays the game
    std::shared_ptr<cPortalPlayer> PortalPlayer;
    cServerPlayerInfo ServerPlayerInfo;
};

// Friends whom the player has on a portal. The portal names them, and the game server says who they are in the game.
class cZoneSocialClient : public cSfsZoneClientBase {
public:
    explicit cZoneSocialClient(cSfsConnection& connection) : cSfsZoneClientBase(connection, "ZoneSocialClient", GROUP) {}
    using cSocialFriends = std::vector<cSocialFriendInfo>;
    cSocialFriends SocialFriendInfo;                    // in the portal's order

    cQuestion<const cSocialFriends&> SendGetSocialFriendInfo(cPortalPlayers portalFriends, const std::string& portal);
    cReplyCB<const cSocialFriends&> OnGetSocialFriendInfo;
    auto SendGetSocialFriendStars(const std::vector<int>& playerIds) { return AskAbout(OnGetSocialFriendStars, GET_SOCIAL_FRIEND_STARS, playerIds); }
    cReplyCB<const cJson&> OnGetSocialFriendStars;      // [player, stars] for each
    auto SendGetSocialFriendPvpRatings(const std::vector<int>& playerIds) { return AskAbout(OnGetSocialFriendPvpRatings, GET_SOCIAL_FRIEND_PVP_RATINGS, playerIds); }
    cReplyCB<const cJson&> OnGetSocialFriendPvpRatings; // [player, rating]

    // Invitations that the player has sent through Facebook, and those through which he has come.
    void SendCacheIpadFacebookInvite(const std::string& facebookId, const std::string& requestId, const std::vector<std::string>& invitedIds);
    cReplyCB<> OnCacheIpadFriendInvites;
    void SendProcessIpadFacebookFriendInvites(const std::string& facebookId, const std::vector<std::string>& requestIds);
    cReplyCB<> OnProcessedQueuedAppFriendRequests;

private:
    using enum eZoneSocialCommands::eCommand;
    cQuestion<const cJson&> AskAbout(cReplyCB<const cJson&>& reply, char command, const std::vector<int>& playerIds);
    void HandleCustomExtensionResponse(char command, const cSfsObject& parameters) override;
    void FriendInfoReceived(const cJson& players);

    cPortalPlayers mCachedFriends;                      // about whom the server has been asked
};
