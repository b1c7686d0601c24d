#pragma once
#include "cWarClient.h"

// Leads the player into the rooms of his guild's wars.
class cZoneWarClient : public cSfsZoneClientBase {
public:
    cZoneWarClient(cSfsConnection& connection, cWarClient& room) : cSfsZoneClientBase(connection, "ZoneWarClient", 'W'), mRoom(room) {}
    void SendJoinWar(int initiatorGuildId, int opponentGuildId) {
        mRoom.StartJoiningRoom();
        Send(JOIN_WAR_ROOM, cSfsObject().PutInt("a", initiatorGuildId).PutInt("b", opponentGuildId));
    }

private:
    static constexpr char JOIN_WAR_ROOM = 'a';
    void HandleCustomExtensionResponse(char command, const cSfsObject&) override {         // the room tells the rest
        if (command != JOIN_WAR_ROOM) ThrowUnknown(command);
    }
    cWarClient& mRoom;
};
