// What the game server tells of players and guilds: short summaries in lists, and one player's whole profile.
#pragma once
#include "json.h"
#include <optional>

struct cServerPlayerInfo {
    explicit cServerPlayerInfo(const cJson& slots);
    std::string AsString() const;

    int PlayerId;                                       // -1: there is no such player any more
    std::string PlayerName;
    int PvpRating, ProfilePicId, NumStars, Honor;
    int GuildStatus;                                    // rank in the guild, -1 outside of one
    int CraftingLevel, BeginnerRating, LimitedRating, StandardGames, BeginnerGames, LimitedGames;
};

struct cGuildInfo {
    explicit cGuildInfo(const cJson& slots);
    int GuildId;                                        // -1: there is no such guild any more
    std::string GuildName;
    int TotalPoints, LeaderboardRank, ProfilePicId, Tier;
    bool IsRecruiting;
    int SeasonWins;
};

struct cGuildMemberDetails {                            // of one member. Battles are those of wars
    explicit cGuildMemberDetails(int playerId, const cJson& slots);
    int PlayerId;
    int BattlesLost, BattlesWon, WarsLost, WarsWon, JoinedTimestamp, GuildPoints, PvpRating;
    int Status;                                         // rank in the guild
    int DefendingBattlesLost, DefendingBattlesWon;
    struct cPeriod { int Days, WarsHappened, WarsParticipated, BattlesWon, BattlesLost, DefendingBattlesWon, DefendingBattlesLost; };
    std::vector<cPeriod> HistoricalData;                // of the last days

    int GetBattleWinPercent() const { return Percent(BattlesWon, BattlesLost); }
    int GetDefendingBattleWinPercent() const { return Percent(DefendingBattlesWon, DefendingBattlesLost); }

private:
    static int Percent(int won, int lost) { return won + lost == 0 ? 0 : 100 * won / (won + lost); }
};

struct cServerPlayerDetails {
    cServerPlayerInfo PlayerInfo;
    cJson PlayerData, PlayerAchievementData;            // as a login brings them
    std::int64_t PlayerRegisteredTimestamp = 0;
    int PlayerFlags = 0;
    std::optional<cGuildInfo> GuildInfo;                // none outside of a guild
    std::optional<cGuildMemberDetails> GuildMemberDetails;
    cJson PlayerHeroStarData, VipData;
};
