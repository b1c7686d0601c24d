// A tournament as the server knows it: one value, which rests as JSON. Times are seconds since 1970.
#pragma once
#include "json.h"
#include "tournamentRooms.h"
#include "tournamentRules.h"
#include <algorithm>
#include <array>

struct cTournamentDef;

struct cTournamentSeat {
    int Player = 0;
    bool IsCompanion = false, KeepsCards = false, HasDeck = false;
    bool HasPacks = false;                              // dealt while he was away: he opens them when he comes
    bool HasGone = false;                               // after his last battle: his place and its prize stay his
    std::vector<int> Pool{}, Deck{};                    // the deck's cards are of the pool
    int Hero = 0;
    std::string DeckName{};
    int Rank = 0;                                       // 0: he has no place yet
    cTournamentScore Score{};
};

struct cTournamentPairing {
    std::array<int, 2> Seats{NO_OPPONENT, NO_OPPONENT}, Wins{};
    eTournamentMatchState State = eTournamentMatchState::STATE_PRE_BATTLE_1;
    double End = 0;                                     // of that state
    int Faults = 0;                                     // battles that have come to nothing
    int Battle = 0;                                     // the running one
    bool IsComplete() const { return State == eTournamentMatchState::STATE_COMPLETE; }
    bool IsFighting() const { return !IsComplete() && int(State) % 2 == 1; }
};

struct cTournamentDraft {
    int Pack = 0, Pick = 0;                             // both counted from 0, the second one through all packs
    double End = 0;                                     // of the pick
    std::vector<std::vector<int>> Offers{};             // by seat
    std::vector<int> Chosen{};                          // likewise, 0 for nothing yet
};

struct cTournamentState {
    int Id = 0, Definition = 0, Slot = 0, Place = 0;    // the last is that in the slot's schedule
    cJson Schedule{};                                   // ten values, as they are sent
    eTournamentPhase Phase = eTournamentPhase::CREATED;
    double PhaseEnd = 0, RoundEnd = 0;
    double Closing = 0;                                 // once the last battle has ended: when all are told
    std::int64_t Started = 0, Ended = -1;
    int Hero = 0;                                       // whom all are dealt
    int Rounds = 0, Round = 0;
    std::vector<cTournamentSeat> Seats{};
    std::vector<std::vector<cTournamentPairing>> Matches{};         // by round
    cTournamentDraft Draft{};
    int Room = 0;
    double NextCall = 0;                                // for another companion; does not rest

    cTournamentSeat* SeatOf(int player) {
        const auto seat = std::ranges::find(Seats, player, &cTournamentSeat::Player);
        return seat == Seats.end() ? nullptr : &*seat;
    }
    int People() const {                                // who still play
        return int(std::ranges::count_if(Seats, [](const cTournamentSeat& seat) { return !seat.IsCompanion && !seat.Score.HasLeft; }));
    }
    cTournamentScores Scores() const {
        cTournamentScores scores;
        for (const cTournamentSeat& seat : Seats) scores.push_back(seat.Score);
        return scores;
    }
};

// ------------------------------------------------------------------ what its definition and its schedule say
enum eTournamentSchedule : std::size_t { ENTRY_COST_CREDITS = 3, ENTRY_COST_COINS, PAYOUT, PAYOUT_MULTIPLIER, BETTER_HALF, START_WHEN_FULL };
const cTournamentDef& definitionOf(const cTournamentState& tournament);
int scheduled(const cTournamentState& tournament, eTournamentSchedule what);
int roundsOf(const cTournamentState& tournament);       // as many as it will have, if nobody else comes
int sentSeconds(double time);                           // no moment is sent before it comes

cJson toJson(const cTournamentState& tournament);
cTournamentState tournamentFrom(const cJson& json);
