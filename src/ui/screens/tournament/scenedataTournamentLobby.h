#pragma once
#include "frame/scenedataBase.h"
#include "smartfox/tournament/cTournament.h"

struct scenedataTournamentLobby : scenedataBase {       // the lobby of the tournament that the player takes part in
    explicit scenedataTournamentLobby(const cTournament& tournament)
        : scenedataBase(true, true, false, false), TournamentId(tournament.TournamentId), TournamentDefId(tournament.TournamentDefId) {}
    const int TournamentId, TournamentDefId;
};
