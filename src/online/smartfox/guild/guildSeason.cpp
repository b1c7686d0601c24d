/*
 * Reads the records of guild seasons and works out a guild's league and the time left in the
 * current round. Leagues are stored as lists of guild ids, so a guild's league is found by
 * searching them, and the round is reckoned from the season's end and the length of a war.
 */
#include "guildSeason.h"
#include "cDefDataMgr.h"
#include "cTimeMgr.h"
#include "smartfox/records.h"
#include <algorithm>

cGuildSeasonInfo::cGuildSeasonInfo(const cJson& slots) : SeasonStartTime(number(slots, 0)), SeasonEndTime(number(slots, 1)) {
    for (std::size_t tier = 0; tier < Tiers.size(); ++tier) Tiers[tier] = asInts(member(member(slots, 2), tier));
}

int cGuildSeasonInfo::GetGuildTier(int guildId) const {
    // The index of the first list with the guild is its tier. If none has it, find_if returns the
    // end, whose index is the array's size, TIER_BRONZE, so the bronze league needs no list.
    return int(std::ranges::find_if(Tiers, [guildId](const auto& guilds) { return std::ranges::count(guilds, guildId) > 0; }) - Tiers.begin());
}

int cGuildSeasonInfo::RoundTimeRemaining() const {
    const std::int64_t left = SeasonEndTime - cGlobals::TimeMgr->CurrentTime(), round = cGlobals::GameData->GuildWarDurationSeconds;
    // Rounds are counted back from the season's end: with 9000 seconds left and rounds of 3600,
    // 1800 remain. The checks give 0 after the end and keep a round length of 0 from being a
    // divisor.
    return left > 0 && round > 0 ? int(left % round) : 0;
}

cGuildSeasonPlayerStats::cGuildSeasonPlayerStats(const cJson& slots)
    : PlayerId(number(slots, 0)), PlayerName(asText(member(slots, 1))), OffensiveWarBattleWins(number(slots, 2)),
      DefensiveWarBattleWins(number(slots, 3)), IsMember(asFlag(member(slots, 4))) {}

cGuildSeasonStats::cGuildSeasonStats(const cJson& slots)
    : GuildId(number(slots, 0)), Tier(number(slots, 1)), Wins(number(slots, 2)), Rank(number(slots, 3)),
      PlayerStats(recordsOf<cGuildSeasonPlayerStats>(member(slots, 4))) {}

cGuildEndOfSeasonData::cGuildEndOfSeasonData(const cJson& slots)
    : Gems(number(slots, 0)), PreviousTier(number(slots, 1)), PreviousRank(number(slots, 2)), NewTier(number(slots, 3)) {}

// The three changes are in a list of their own in place 1 and fill cGuildStatData by position, so
// its fields must keep their order.
cAggregateGuildStat::cAggregateGuildStat(const cJson& slots)
    : AggregateDay(number(slots, 0)), AggregateData{number(member(slots, 1), 0), number(member(slots, 1), 1), number(member(slots, 1), 2)} {}
