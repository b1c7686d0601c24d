#pragma once
#include "cSfsZoneClientBase.h"

class cZoneGuildClient : public cSfsZoneClientBase {
public:
    explicit cZoneGuildClient(cSfsConnection& connection) : cSfsZoneClientBase(connection, "ZoneGuildClient", 'B') {}
    struct cSeasonInfo { std::int64_t SeasonEndTime = 0; } CurrentSeasonInfo;            // server time; 0 while it is unknown
    void SendJoinGuild() { Send('k'); }                 // the answer is that the player has joined the guild's room
};
