#pragma once
#include "cDeckDef.h"
#include "cSfsRoomClientBase.h"

enum class eTournamentPhase { CREATED, REGISTRATION, CARD_SELECTION, DECK_BUILDING, ACTIVE, FINISHED, DESTROYED };

struct cTournamentMatch {
    bool IsComplete = false;
    std::int64_t StateEndTime = 0;
};

// Times are the server's.
struct cTournament {
    eTournamentPhase State = eTournamentPhase::CREATED;
    std::int64_t StateEndTime = 0, RoundEndTime = 0;
    int CurrentRound = 0, NumberOfRounds = 0;           // the first round is 0
    std::optional<cTournamentMatch> CurrentMatch;       // the player's own
    int TournamentDefId = -1;
    std::optional<cDeckDef> TournamentDeck;             // likewise
};

// The room of the one tournament that the player takes part in.
class cTournamentClient : public cSfsRoomClientBase {
public:
    explicit cTournamentClient(cSfsConnection& connection) : cSfsRoomClientBase(connection, "TournamentClient", 'i', "Tourneys") {}
    int CurrentTournamentId = -1;                       // -1 for none
    cTournament Tournament;                             // an empty one outside of a tournament
};
