/*
 * Sends the player into the tournament's preparation room and asks when the next tournament
 * starts. Joining goes through two objects: mRoom is told first, then the zone gets the request,
 * and its reply is passed over here. The other question is answered through its own callback.
 */
#pragma once
#include "cTournamentPrepClient.h"

class cZoneTournamentClient : public cSfsZoneClientBase {
public:
    cZoneTournamentClient(cSfsConnection& connection, cTournamentPrepClient& room) : cSfsZoneClientBase(connection, "ZoneTournamentClient", eZoneTournamentCommands::GROUP), mRoom(room) {}
    void SendJoinTournamentPrepRoom() {                 // the room tells the rest
        mRoom.StartJoiningRoom();
        Send(eZoneTournamentCommands::JOIN_TOURNAMENT_PREP_ROOM);
    }
    auto SendGetNextTournament() { return Ask(OnGetNextTournamentCB, eZoneTournamentCommands::GET_NEXT_TOURNAMENT); }
    cReplyCB<std::int64_t, int> OnGetNextTournamentCB;  // server time of its start, and its type

private:
    void HandleCustomExtensionResponse(char command, const cSfsObject& parameters) override {
        using namespace eZoneTournamentParameters;
        if (command == eZoneTournamentCommands::JOIN_TOURNAMENT_PREP_ROOM) return;
        // ThrowUnknown has to leave by an exception, as the line below reads the reply without
        // another check.
        if (command != eZoneTournamentCommands::GET_NEXT_TOURNAMENT) ThrowUnknown(command);
        OnGetNextTournamentCB.Call(parameters.GetInt(TIME), parameters.GetInt(TYPE));
    }
    // Not owned: the room's client must outlive this one.
    cTournamentPrepClient& mRoom;
};
