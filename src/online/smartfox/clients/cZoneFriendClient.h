#pragma once
#include "cSfsZoneClientBase.h"
#include "friendCommands.h"
#include "smartfox/cServerPlayerInfo.h"
#include <map>
#include <set>

struct cFriendListEntry {
    cServerPlayerInfo PlayerInfo;
    bool IsOnline;
    std::string AsString() const { return PlayerInfo.PlayerName + (IsOnline ? " [Online]" : " [Offline]"); }
};

// The player's friends. The list comes with each login; after that only the server changes it.
class cZoneFriendClient : public cSfsZoneClientBase {
public:
    explicit cZoneFriendClient(cSfsConnection& connection) : cSfsZoneClientBase(connection, "ZoneFriendClient", GROUP) {}
    using cFriendList = std::map<int, cFriendListEntry>;            // by player id
    void InitializeFriendList(cFriendList list) { mFriendList = std::move(list); }
    const cFriendList& FriendList() const { return mFriendList; }
    bool IsPlayerAFriend(int playerId) const { return mFriendList.contains(playerId); }

    // Whom the player has asked since the game started, whatever became of it.
    bool IsPlayerAlreadyInvited(int playerId) const { return mInvitedList.contains(playerId); }
    void AddToInvitedList(int playerId) { mInvitedList.insert(playerId); }

    auto SendCreateFriendRequest(int playerId) { return Ask(OnSentFriendRequestCB, SEND_FRIEND_REQUEST, cSfsObject().PutInt(eZoneFriendParameters::FRIEND_ID, playerId)); }
    cReplyCB<> OnSentFriendRequestCB;
    auto SendUnfriendRequest(int playerId) { return Ask(OnSentUnfriendRequestCB, SEND_UNFRIEND_REQUEST, cSfsObject().PutInt(eZoneFriendParameters::FRIEND_ID, playerId)); }
    cReplyCB<> OnSentUnfriendRequestCB;

    cReplyCB<const cFriendListEntry&> OnFriendAddedCB, OnFriendDataChangedCB, OnFriendOnlineStateChangedCB;     // the list has it by then
    cReplyCB<int> OnFriendRemovedCB;                    // his id

private:
    using enum eZoneFriendCommands::eCommand;
    void HandleCustomExtensionResponse(char command, const cSfsObject& parameters) override;

    cFriendList mFriendList;
    std::set<int> mInvitedList;
};
