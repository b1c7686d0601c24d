#include "tournamentRules.h"
#include <algorithm>
#include <tuple>

static double share(int part, int whole) { return whole > 0 ? double(part) / whole : 0; }

cTournamentShares sharesOf(const cTournamentScores& scores, int seat) {
    const cTournamentScore& own = scores.at(std::size_t(seat));
    cTournamentShares shares{share(own.BattlesWon, own.Battles), 0, 0};
    const double opponents = double(std::max<std::size_t>(own.Opponents.size(), 1));
    for (const int opponent : own.Opponents) {
        const cTournamentScore& his = scores.at(std::size_t(opponent));
        shares.OpponentsMatches += share(his.Wins - his.HadBye, int(his.Opponents.size())) / opponents;
        shares.OpponentsBattles += share(his.BattlesWon, his.Battles) / opponents;
    }
    return shares;
}

std::vector<int> standings(const cTournamentScores& scores) {
    std::vector<std::tuple<bool, int, double, double, double, int>> rows;
    for (int seat = 0; seat < int(scores.size()); ++seat) {
        const cTournamentScore& score = scores[std::size_t(seat)];
        const cTournamentShares shares = sharesOf(scores, seat);
        rows.emplace_back(score.HasLeft, -score.Wins, -shares.OpponentsMatches, -shares.OwnBattles, -shares.OpponentsBattles, seat);
    }
    std::ranges::sort(rows);
    std::vector<int> seats;
    for (const auto& row : rows) seats.push_back(std::get<5>(row));
    return seats;
}

// ------------------------------------------------------------------ who meets whom
namespace {
using cPairs = std::vector<std::pair<int, int>>;

bool pairRest(const cTournamentScores& scores, const std::vector<int>& rest, cPairs& pairs, int& patience) {
    if (rest.empty()) return true;
    if (--patience < 0) return false;
    const std::vector<int>& known = scores[std::size_t(rest[0])].Opponents;
    for (std::size_t other = 1; other < rest.size(); ++other) {
        if (std::ranges::count(known, rest[other])) continue;
        std::vector<int> left(rest.begin() + 1, rest.end());
        left.erase(left.begin() + std::ptrdiff_t(other - 1));
        pairs.emplace_back(rest[0], rest[other]);
        if (pairRest(scores, left, pairs, patience)) return true;
        pairs.pop_back();
    }
    return false;
}
}

std::vector<std::pair<int, int>> pairPlayers(const cTournamentScores& scores, std::vector<int> order) {
    constexpr int MOST_TRIES = 10'000;
    cPairs pairs, byes;
    if (order.size() % 2) {                             // the lowest who has had none
        auto lucky = std::find_if(order.rbegin(), order.rend(), [&](int seat) { return !scores[std::size_t(seat)].HadBye; });
        if (lucky == order.rend()) lucky = order.rbegin();
        byes.emplace_back(*lucky, NO_OPPONENT);
        order.erase(std::next(lucky).base());
    }
    int patience = MOST_TRIES;
    if (!pairRest(scores, order, pairs, patience)) {
        pairs.clear();
        for (std::size_t seat = 0; seat + 1 < order.size(); seat += 2) pairs.emplace_back(order[seat], order[seat + 1]);
    }
    pairs.insert(pairs.end(), byes.begin(), byes.end());
    return pairs;
}

// ------------------------------------------------------------------ drafts
void passPacks(std::vector<std::vector<int>>& packs, const std::vector<int>& chosen) {
    for (std::size_t seat = 0; seat < packs.size(); ++seat)
        if (const auto card = std::ranges::find(packs[seat], chosen[seat]); card != packs[seat].end()) packs[seat].erase(card);
    if (!packs.empty()) std::rotate(packs.begin(), packs.end() - 1, packs.end());
}
