// What every round of wars and every season does with guilds, whoever they are. Each is its id, and an older guild has a lower one.
#pragma once
#include "guildRooms.h"
#include <optional>
#include <utility>

// Neighbours in a ring fight each other: two wars for each guild, one for two guilds.
std::vector<std::pair<int, int>> pairGuilds(const std::vector<int>& ring);

// Whom a guild attacks that has no war yet: the one with the fewest.
struct cGuildAtWar { int Guild, Wars; };
constexpr int MOST_WARS = 3;
std::optional<int> opponentOfLatecomer(int latecomer, const std::vector<cGuildAtWar>& guilds);

// The side that has won, 0 for the one that has begun it: by score, then by attacks lost, then whoever was attacked.
struct cWarResult { int Score = 0, AttacksLost = 0; };
int winningSide(const cWarResult& initiator, const cWarResult& opponent);

// How guilds stand in their leagues: by wars won in the season, then by points, then by age.
struct cGuildStanding {
    int Guild = 0;
    eGuildTier Tier = TIER_BRONZE;
    int Wins = 0, Wars = 0, Points = 0;
    int Place = 0;                                      // in its league, from 0
};
void rankGuilds(std::vector<cGuildStanding>& guilds);   // the epic league first

// The leagues of the next season, for guilds that have been ranked.
std::vector<eGuildTier> nextLeagues(const std::vector<cGuildStanding>& guilds, const std::vector<int>& mostPerLeague);

// What each gets of a sum that is shared by attacks won, rounded down.
std::vector<int> shares(int sum, const std::vector<int>& attacksWon);
