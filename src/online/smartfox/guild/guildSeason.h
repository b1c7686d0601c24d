// Seasons: guilds are in leagues, and their wars decide who moves up.
#pragma once
#include "guildRooms.h"
#include "json.h"
#include <array>
#include <vector>

struct cGuildSeasonInfo {
    using enum eGuildTier;
    explicit cGuildSeasonInfo(const cJson& slots);
    int GetGuildTier(int guildId) const;
    int RoundTimeRemaining() const;                     // seconds; rounds of wars follow each other up to the season's end

    std::int64_t SeasonStartTime, SeasonEndTime;        // server time
    std::array<std::vector<int>, TIER_BRONZE> Tiers;    // ids of their guilds. All others are in the bronze league
};

struct cGuildSeasonPlayerStats {
    explicit cGuildSeasonPlayerStats(const cJson& slots);
    int PlayerId;
    std::string PlayerName;
    int OffensiveWarBattleWins, DefensiveWarBattleWins;
    bool IsMember;
};

struct cGuildSeasonStats {                              // of one guild
    explicit cGuildSeasonStats(const cJson& slots);
    int GuildId, Tier, Wins, Rank;                      // the first has rank 0
    std::vector<cGuildSeasonPlayerStats> PlayerStats;
};

struct cGuildEndOfSeasonData {
    explicit cGuildEndOfSeasonData(const cJson& slots);
    int Gems;                                           // for the player
    int PreviousTier, PreviousRank, NewTier;            // of his guild
};

struct cGuildStatData { int WarsWon, WarPoints, Rank; };            // how much each has changed
struct cAggregateGuildStat {                            // over so many days
    explicit cAggregateGuildStat(const cJson& slots);
    int AggregateDay;
    cGuildStatData AggregateData;
};
