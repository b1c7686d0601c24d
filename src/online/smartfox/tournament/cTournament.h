// The one tournament that the player takes part in, as the server tells of it. Times are the server's; the first round is 0.
#pragma once
#include "cCardData.h"
#include "cDeckDef.h"
#include "smartfox/cServerPlayerInfo.h"
#include "tournamentRooms.h"
#include <memory>

struct cTournamentScheduleData {                        // what a tournament costs, and what there is to win
    explicit cTournamentScheduleData(const cJson& slots);
    int Hour, Minute, TournamentDefId;
    int EntryCostCredits, EntryCostCoins;               // -1 credits: it is paid in coins
    int PayoutDefId, PayoutMultiplier;                  // -1: there are no prizes. Only credits are multiplied
    int RewardTop50PercentWithCreditAmount;
    bool StartWhenFull, IsSatellite;
};

struct cTournamentMatch {
    using enum eTournamentMatchState;
    explicit cTournamentMatch(const cJson& slots);
    bool IsComplete() const { return State == STATE_COMPLETE; }
    bool Has(int player) const { return player == Player1Id || player == Player2Id; }

    int Player1Id, Player1Wins, Player2Id, Player2Wins; // -1 for the second: the first has a bye
    eTournamentMatchState State;
    std::int64_t StateEndTime;
};

struct cTournamentPlayerData {                          // one row of the standings
    explicit cTournamentPlayerData(const cJson& slots);
    void UpdateStatsWithData(const cJson& statistics);

    cServerPlayerInfo PlayerInfo;
    int MatchWins = 0, MatchLosses = 0, Rank = 0;       // rank 0: he has no place yet
    double GameWinPercent = 0, OpponentMatchWinPercent = 0, OpponentGameWinPercent = 0;         // from 0 to 1
    int Rating = 0;
    bool LeftTournament = false;
};

struct cTournament {
    using cMatches = std::vector<std::shared_ptr<cTournamentMatch>>;

    int TournamentId = -1, TournamentDefId = 0;
    std::vector<cTournamentPlayerData> Players{};
    eTournamentPhase State = eTournamentPhase::CREATED;
    std::int64_t StateEndTime = 0;
    int CurrentRound = 0, NumberOfRounds = 0;
    std::int64_t RoundEndTime = 0;                      // 0 until there is a round
    std::vector<cMatches> RoundMatches{};
    std::shared_ptr<cTournamentMatch> CurrentMatch{};   // the player's latest, one of those above
    std::optional<cTournamentScheduleData> ScheduleData{};
    bool KeepSealedCards = false;                       // he has bought the cards that he is dealt
    std::optional<cDeckDef> TournamentDeck{};           // these two come after the room
    std::shared_ptr<const cCardData> TournamentCardPool{};

    void SetPlayers(const cJson& rows);
    const cTournamentPlayerData* GetPlayer(int player) const;
    bool IsPlayerRegisteredForTournament(int player) const { return GetPlayer(player); }

    void SetRound(int round, const cJson& rows);
    void SetAllRounds(const cJson& rounds);
    void UpdateMatch(const cTournamentMatch& update);   // of the current round

private:
    cMatches Read(const cJson& rows);
};
