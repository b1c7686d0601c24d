#pragma once
#include "cSfsRoomClientBase.h"

// The room of the one tournament that the player takes part in.
class cTournamentClient : public cSfsRoomClientBase {
public:
    explicit cTournamentClient(cSfsConnection& connection) : cSfsRoomClientBase(connection, "TournamentClient", 'i', "Tourneys") {}
    int CurrentTournamentId = -1;                       // -1 for none
};
