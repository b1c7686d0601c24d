#pragma once
#include "cSfsRoomClientBase.h"

// The room of the player's guild.
class cGuildClient : public cSfsRoomClientBase {
public:
    explicit cGuildClient(cSfsConnection& connection) : cSfsRoomClientBase(connection, "GuildClient", 'h', "Guilds") {}
    struct cGuild { int GuildId = -1; } Guild;          // -1 outside of a guild
};
