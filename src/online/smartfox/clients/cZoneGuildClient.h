#pragma once
#include "cSfsZoneClientBase.h"

// What concerns guilds and needs no guild's room.
class cZoneGuildClient : public cSfsZoneClientBase {
public:
    explicit cZoneGuildClient(cSfsConnection& connection) : cSfsZoneClientBase(connection, "ZoneGuildClient", 'B') {}
    struct cSeasonInfo { std::int64_t SeasonEndTime = 0; } CurrentSeasonInfo;            // server time; 0 while it is unknown
    void SendJoinGuild();                               // the answer is that the player has joined the guild's room

    cReplyCB<> OnGuildJoinedEvent, OnGuildLeftEvent;    // by somebody else's doing
    cReplyCB<const cJson&> OnWarOverEventCB;            // the player's currencies

private:
    void HandleCustomExtensionResponse(char command, const cSfsObject& parameters) override;
};
