// The wars of the player's guild, as its room tells of them.
#pragma once
#include "smartfox/cServerPlayerInfo.h"

struct cWarParticipant {
    cWarParticipant(const cJson& slots, int guildId, bool inPlayersGuild);
    int GuildStatus;                                    // rank in his guild
    std::string PlayerName;
    int NumAttackingWins, NumAttackingLosses, CoinsEarned, PlayerId, NumDefendingWins, NumDefendingLosses;
    int GuildId;                                        // for which he fought
    bool InPlayersGuild;
};
using cWarParticipants = std::vector<cWarParticipant>;
cWarParticipants warParticipants(const cJson& rows, int guildId, bool inPlayersGuild);      // who has won most attacks comes first

struct cGuildWar {                                      // that is under way
    explicit cGuildWar(const cJson& slots);
    std::string GuildName;                              // the other one
    int WinDiff;                                        // of the player's guild
    std::int64_t InitiatedTimestamp;
    int InitiatorGuildId, OpponentGuildId;
};

struct cGuildWarStatus {                                // likewise
    explicit cGuildWarStatus(const cJson& slots);
    int OpponentGuildId;                                // the other one
    std::int64_t WarInitiatedTimestamp;
    int PlayerBattlesRemaining;
};

struct cRecentGuildWarInfo {                            // that is over
    explicit cRecentGuildWarInfo(const cJson& slots);
    void UpdateParticipantsCache(const cJson& initiators, const cJson& opponents, int playersGuildId);

    cGuildInfo OpponentGuildInfo;
    int WinningGuildId;
    std::int64_t WarEndedTimestamp;
    int NumWins, NumOpponentWins, NumPointsAwarded, InitiatorGuildId;
    std::optional<cWarParticipants> CachedWarParticipants, CachedOpponentWarParticipants;      // once they have been asked for; the player's guild's first
};
