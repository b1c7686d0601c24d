// What every tournament does with its players, whatever they play. Each is his seat, counted from 0.
#pragma once
#include <utility>
#include <vector>

struct cTournamentScore {
    int Wins = 0, Losses = 0;                           // matches; a bye is a win
    int BattlesWon = 0, Battles = 0;                    // these two know nothing of byes
    std::vector<int> Opponents{};
    bool HadBye = false, HasLeft = false;
};
using cTournamentScores = std::vector<cTournamentScore>;

struct cTournamentShares { double OwnBattles, OpponentsMatches, OpponentsBattles; };        // won, from 0 to 1
cTournamentShares sharesOf(const cTournamentScores& scores, int seat);
std::vector<int> standings(const cTournamentScores& scores);            // the best first, and whoever has left behind all others

// Neighbours of that order who have not met yet, as long as there are any.
constexpr int NO_OPPONENT = -1;
std::vector<std::pair<int, int>> pairPlayers(const cTournamentScores& scores, std::vector<int> order);

// Everybody takes the card that he has chosen, 0 for none, and hands the others to the next seat.
void passPacks(std::vector<std::vector<int>>& packs, const std::vector<int>& chosen);
