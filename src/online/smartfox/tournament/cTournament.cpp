/*
 * Keeps the tournament's standings and matches up to date from the server's lists. Matches are
 * held by shared pointer, one list for each round, and CurrentMatch points to one of the same
 * objects, so what UpdateMatch writes is seen through both. UpdateMatch looks only in
 * CurrentRound, which the caller has to set, as neither SetRound nor SetAllRounds does.
 */
#include "cTournament.h"
#include "cGlobals.h"
#include "cTimeMgr.h"
#include "smartfox/records.h"
#include <algorithm>

cTournamentScheduleData::cTournamentScheduleData(const cJson& slots)
    : Hour(asInt(member(slots, 0))), Minute(asInt(member(slots, 1))), TournamentDefId(asInt(member(slots, 2))), EntryCostCredits(asInt(member(slots, 3))),
      EntryCostCoins(asInt(member(slots, 4))), PayoutDefId(asInt(member(slots, 5))), PayoutMultiplier(asInt(member(slots, 6))),
      RewardTop50PercentWithCreditAmount(asInt(member(slots, 7))), StartWhenFull(asFlag(member(slots, 8))), IsSatellite(asFlag(member(slots, 9))) {}

cTournamentMatch::cTournamentMatch(const cJson& slots)
    : Player1Id(asInt(member(slots, 0))), Player1Wins(asInt(member(slots, 1))), Player2Id(asInt(member(slots, 2))), Player2Wins(asInt(member(slots, 3))),
      State(eTournamentMatchState(asInt(member(slots, 4)))), StateEndTime(asTime(member(slots, 5))) {}

cTournamentPlayerData::cTournamentPlayerData(const cJson& slots) : PlayerInfo(member(slots, 0)) {
    cJson statistics = slots;
    // Without the player in place 0 the rest moves up by one, into the layout that
    // UpdateStatsWithData reads: [player,3,1,...] becomes [3,1,...], which is 3 wins and 1 loss.
    // It is done on a copy because slots is const.
    statistics.erase(0);
    UpdateStatsWithData(statistics);
}

// Overwrites all the statistics and leaves PlayerInfo alone, so the list has to be a full one, not
// just what has changed.
void cTournamentPlayerData::UpdateStatsWithData(const cJson& statistics) {
    MatchWins = asInt(member(statistics, 0));
    MatchLosses = asInt(member(statistics, 1));
    Rank = asInt(member(statistics, 2));
    GameWinPercent = asNumber(member(statistics, 3));
    OpponentMatchWinPercent = asNumber(member(statistics, 4));
    OpponentGameWinPercent = asNumber(member(statistics, 5));
    Rating = asInt(member(statistics, 6));
    LeftTournament = asFlag(member(statistics, 7));
}

// Replaces the whole list, so pointers from GetPlayer do not outlast this call.
void cTournament::SetPlayers(const cJson& rows) { Players = recordsOf<cTournamentPlayerData>(rows); }

const cTournamentPlayerData* cTournament::GetPlayer(int player) const {
    const auto found = std::ranges::find(Players, player, [](const cTournamentPlayerData& each) { return each.PlayerInfo.PlayerId; });
    // Null means that the player is not in the standings, and IsPlayerRegisteredForTournament
    // relies on that.
    return found == Players.end() ? nullptr : &*found;
}

// ------------------------------------------------------------------ matches
cTournament::cMatches cTournament::Read(const cJson& rows) {
    cMatches matches;
    for (const cJson& row : rows) {
        matches.push_back(std::make_shared<cTournamentMatch>(row));
        // Besides building the list, this moves CurrentMatch to the last row that has the player.
        // If no row has him, it stays as it was.
        if (matches.back()->Has(cGlobals::AuthPlayerId)) CurrentMatch = matches.back();
    }
    return matches;
}

void cTournament::SetRound(int round, const cJson& rows) {
    cMatches matches = Read(rows);
    // A round that is already held is replaced, and any other number adds to the end: with two
    // rounds held, 1 replaces the second and 2 becomes the third.
    if (round >= 0 && std::size_t(round) < RoundMatches.size()) RoundMatches[std::size_t(round)] = std::move(matches);
    else RoundMatches.push_back(std::move(matches));
}

void cTournament::SetAllRounds(const cJson& rounds) {
    RoundMatches.clear();
    // Rounds are read from first to last, so CurrentMatch ends up in the latest round in which the
    // player has a match.
    for (const cJson& rows : rounds) RoundMatches.push_back(Read(rows));
}

void cTournament::UpdateMatch(const cTournamentMatch& update) {
    // CurrentRound starts at 0 while there are no rounds yet, so an update may come before there
    // is a list to look in. It is then ignored.
    if (CurrentRound < 0 || std::size_t(CurrentRound) >= RoundMatches.size()) return;
    for (const auto& match : RoundMatches[std::size_t(CurrentRound)]) {
        const bool isSame = match->Player1Id == update.Player1Id && match->Player2Id == update.Player2Id;
        // The update may name the two players the other way round, and the wins are then swapped
        // to fit. If 10 against 20 is held and 20 against 10 comes with wins 2 and 1, Player1Wins
        // becomes 1 and Player2Wins 2.
        const bool isReversed = match->Player1Id == update.Player2Id && match->Player2Id == update.Player1Id;
        if (!isSame && !isReversed) continue;
        match->Player1Wins = isSame ? update.Player1Wins : update.Player2Wins;
        match->Player2Wins = isSame ? update.Player2Wins : update.Player1Wins;
        match->State = update.State;
        match->StateEndTime = update.StateEndTime;
        return;
    }
}
