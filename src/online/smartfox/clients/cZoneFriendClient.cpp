#include "cZoneFriendClient.h"
#include "cChatClient.h"
#include "smartfox/cConnectionMgr.h"
#include "texts.h"

using namespace eZoneFriendParameters;

static void tellInChat(const cFriendListEntry& player) {
    cGlobals::ConnectionMgr->GlobalChatClient.InjectMessage({.Icon = cChatClient::CHAT_ICON_NONE, .PlayerName = "", .PlayerId = 0,
        .Message = replaceFirst(L(player.IsOnline ? "chat_friend_is_online" : "chat_friend_is_offline"), "[name]", player.PlayerInfo.PlayerName),
        .MessageType = player.IsOnline ? rChatData::MESSAGE_TYPE_FRIEND_ONLINE : rChatData::MESSAGE_TYPE_FRIEND_OFFLINE});
}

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
        OnFriendOnlineStateChangedCB.Call(changed->second);
        return tellInChat(changed->second);
    }
    default: ThrowUnknown(command);
    }
}
