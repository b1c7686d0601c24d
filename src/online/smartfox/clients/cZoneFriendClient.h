#pragma once
#include "cSfsZoneClientBase.h"
#include "smartfox/cServerPlayerInfo.h"

struct cFriendListEntry {
    cServerPlayerInfo PlayerInfo;
    bool IsOnline;
};

class cZoneFriendClient : public cSfsZoneClientBase {
public:
    explicit cZoneFriendClient(cSfsConnection& connection) : cSfsZoneClientBase(connection, "ZoneFriendClient", 'D') {}
    using cFriendList = std::map<int, cFriendListEntry>;            // by player id
    void InitializeFriendList(cFriendList list) { mFriendList = std::move(list); }
    const cFriendList& FriendList() const { return mFriendList; }
private:
    cFriendList mFriendList;
};
