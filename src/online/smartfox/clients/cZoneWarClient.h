/*
 * Asks the zone to let the player into the room of one war, which is named by its two guilds. The
 * room's client is told first that a join is starting, so it is prepared before a reply can come.
 * The reply itself carries nothing that is used here.
 */
#pragma once
#include "cWarClient.h"

// Leads the player into the rooms of his guild's wars.
class cZoneWarClient : public cSfsZoneClientBase {
public:
    cZoneWarClient(cSfsConnection& connection, cWarClient& room) : cSfsZoneClientBase(connection, "ZoneWarClient", eZoneWarCommands::GROUP), mRoom(room) {}
    void SendJoinWar(int initiatorGuildId, int opponentGuildId) {
        mRoom.StartJoiningRoom();
        Send(eZoneWarCommands::JOIN_WAR_ROOM, cSfsObject().PutInt(eZoneWarParameters::INITIATOR_GUILD_ID, initiatorGuildId)
            .PutInt(eZoneWarParameters::OPPONENT_GUILD_ID, opponentGuildId));
    }

private:
    void HandleCustomExtensionResponse(char command, const cSfsObject&) override {         // the room tells the rest
        if (command != eZoneWarCommands::JOIN_WAR_ROOM) ThrowUnknown(command);
    }
    // Not owned, so it must outlive this client.
    cWarClient& mRoom;
};
