/*
 * Asks the game server about the player's portal friends and passes Facebook invitations on to it.
 * Lists travel as text fields, and HandleCustomExtensionResponse hands each reply to the callback
 * of its command. Only the friend info request keeps state: its players wait in mCachedFriends for
 * the reply.
 */
#include "cZoneSocialClient.h"

using namespace eZoneSocialParameters;

auto cZoneSocialClient::SendGetSocialFriendInfo(cPortalPlayers portalFriends, const std::string& portal) -> cQuestion<const cSocialFriends&> {
    // The reply is matched by portal id against these players, so they are stored before the
    // question goes out.
    mCachedFriends = std::move(portalFriends);
    cJson ids = cJson::array();
    for (const auto& player : mCachedFriends) ids.push_back(player->GetPortalId());
    return Ask(OnGetSocialFriendInfo, GET_SOCIAL_FRIEND_INFO, cSfsObject().PutText(PORTAL_FRIEND_IDS, ids.dump()).PutText(PORTAL, portal));
}

cQuestion<const cJson&> cZoneSocialClient::AskAbout(cReplyCB<const cJson&>& reply, char command, const std::vector<int>& playerIds) {
    return Ask(reply, command, cSfsObject().PutText(FRIEND_PLAYER_IDS, cJson(playerIds).dump()));
}

void cZoneSocialClient::SendCacheIpadFacebookInvite(const std::string& facebookId, const std::string& requestId,
                                                    const std::vector<std::string>& invitedIds) {
    std::string ids;
    // Joined with commas, not as JSON like the friend info request under the same key: a and b
    // become a,b.
    for (const std::string& id : invitedIds) ids += (ids.empty() ? "" : ",") + id;
    Send(CACHE_IPAD_FRIEND_INVITES, cSfsObject().PutText(IPAD_FACEBOOK_ID, facebookId).PutText(IPAD_FACEBOOK_REQUEST_ID, requestId)
        .PutText(PORTAL_FRIEND_IDS, ids));
}

void cZoneSocialClient::SendProcessIpadFacebookFriendInvites(const std::string& facebookId, const std::vector<std::string>& requestIds) {
    Send(PROCESS_QUEUED_APP_FRIEND_REQUESTS,
         cSfsObject().PutText(IPAD_FACEBOOK_ID, facebookId).PutText(IPAD_FACEBOOK_REQUEST_ID, cJson(requestIds).dump()));
}

void cZoneSocialClient::HandleCustomExtensionResponse(char command, const cSfsObject& parameters) {
    switch (command) {
    case GET_SOCIAL_FRIEND_INFO: return FriendInfoReceived(Json(parameters, FRIEND_DATA));
    case GET_SOCIAL_FRIEND_STARS: return OnGetSocialFriendStars.Call(Json(parameters, FRIEND_STARS));
    case GET_SOCIAL_FRIEND_PVP_RATINGS: return OnGetSocialFriendPvpRatings.Call(Json(parameters, FRIEND_PVP_RATINGS));
    case CACHE_IPAD_FRIEND_INVITES: return OnCacheIpadFriendInvites.Call();
    case PROCESS_QUEUED_APP_FRIEND_REQUESTS: return OnProcessedQueuedAppFriendRequests.Call();
    default: ThrowUnknown(command);
    }
}

void cZoneSocialClient::FriendInfoReceived(const cJson& players) {
    cSocialFriends known;
    // Takes the list and leaves mCachedFriends empty, so each reply needs a request before it.
    // Friends without a summary are dropped and the rest keep their order: of three with one
    // unknown, two remain.
    for (const auto& player : std::exchange(mCachedFriends, {}))
        if (const cJson& summary = member(players, player->GetPortalId()); !summary.is_null()) known.push_back({player, cServerPlayerInfo(summary)});
    // Stored before the callback, which gets a reference to this member. The next reply replaces
    // its contents.
    SocialFriendInfo = std::move(known);
    OnGetSocialFriendInfo.Call(SocialFriendInfo);
}
