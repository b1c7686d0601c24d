#pragma once
#include "cSfsZoneClientBase.h"

class cZoneGuildClient : public cSfsZoneClientBase {
public:
    explicit cZoneGuildClient(cSfsConnection& connection) : cSfsZoneClientBase(connection, "ZoneGuildClient", 'B') {}
    void SendJoinGuild() { Send('k'); }                 // the answer is that the player has joined the guild's room
};
