#pragma once
#include "cSfsZoneClientBase.h"

class cZoneTournamentClient : public cSfsZoneClientBase {
public:
    explicit cZoneTournamentClient(cSfsConnection& connection) : cSfsZoneClientBase(connection, "ZoneTournamentClient", 'F') {}
    void SendGetNextTournament() { Send(GET_NEXT_TOURNAMENT); }
    cReplyCB<std::int64_t, int> OnGetNextTournamentCB;  // server time of its start, and its type

private:
    static constexpr char GET_NEXT_TOURNAMENT = 'b';
    void HandleCustomExtensionResponse(char command, const cSfsObject& parameters) override {
        if (command != GET_NEXT_TOURNAMENT) ThrowUnknown(command);
        OnGetNextTournamentCB.Call(parameters.GetInt("a"), parameters.GetInt("b"));
    }
};
