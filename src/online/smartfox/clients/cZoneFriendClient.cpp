#include "cZoneFriendClient.h"

void cZoneFriendClient::HandleCustomExtensionResponse(char command, const cSfsObject& parameters) {
    switch (command) {
    case SEND_FRIEND_REQUEST: return OnSentFriendRequestCB.Call();
    case SEND_UNFRIEND_REQUEST: return OnSentUnfriendRequestCB.Call();
    case NOTIFY_FRIEND_ADDED: {
        const cServerPlayerInfo player(Json(parameters, FRIEND_INFO));
        const cFriendListEntry added{player, parameters.GetBool(FRIEND_ONLINE_STATUS)};
        mFriendList.insert_or_assign(player.PlayerId, added);
        return OnFriendAddedCB.Call(added);
    }
    case NOTIFY_FRIEND_REMOVED:
        mFriendList.erase(parameters.GetInt(FRIEND_ID));
        return OnFriendRemovedCB.Call(parameters.GetInt(FRIEND_ID));
    case NOTIFY_FRIEND_DATA_CHANGED: {
        const cServerPlayerInfo player(Json(parameters, FRIEND_INFO));
        const auto changed = mFriendList.find(player.PlayerId);
        if (changed == mFriendList.end()) return;
        changed->second.PlayerInfo = player;
        return OnFriendDataChangedCB.Call(changed->second);
    }
    case NOTIFY_FRIEND_ONLINE_STATE_CHANGED: {
        const auto changed = mFriendList.find(parameters.GetInt(FRIEND_ID));
        if (changed == mFriendList.end()) return;
        changed->second.IsOnline = parameters.GetBool(FRIEND_ONLINE_STATUS);
        return OnFriendOnlineStateChangedCB.Call(changed->second);
    }
    default: ThrowUnknown(command);
    }
}
