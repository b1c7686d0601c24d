// What players and game server say to each other about guilds and their wars.
#pragma once
#include <algorithm>
#include <cmath>
#include <functional>
#include <vector>

enum ePlayerGuildStatus { STATUS_KING, STATUS_DUKE, STATUS_KNIGHT, STATUS_SQUIRE, STATUS_MAX_RANK };        // the first one leads
enum eGuildTier { TIER_EPIC, TIER_GOLD, TIER_SILVER, TIER_BRONZE };     // leagues

enum class eGuildEvent {                                // of which a guild's news tell
    MESSAGE_GUILD_CREATED = 1, MESSAGE_PLAYER_JOINED, MESSAGE_PLAYER_LEFT, MESSAGE_PLAYER_KICKED, MESSAGE_PLAYER_PROMOTED, MESSAGE_PLAYER_DEMOTED,
    MESSAGE_WAR_ENDED, MESSAGE_GUILD_INVITATION_REJECTED = 9, MESSAGE_RECRUIT_MODE_EXPIRED, MESSAGE_DECLARED_WAR, MESSAGE_GUILD_TIER_PROMOTED,
    MESSAGE_GUILD_TIER_DEMOTED, MESSAGE_GUILD_SEASON_ENDED
};

namespace eZoneWarCommands { inline constexpr char JOIN_WAR_ROOM = 'a'; }          // "W.a"
namespace eZoneWarParameters { inline constexpr const char *INITIATOR_GUILD_ID = "a", *OPPONENT_GUILD_ID = "b"; }

namespace eWarRoomCommands { inline constexpr char START_BATTLE = 'a', FINISH_BATTLE = 'b'; }          // "w.a" and so on
namespace eWarRoomParameters {
inline constexpr const char *OPPONENT_ID = "a", *OPPONENT_NAME = "b", *OPPONENT_DATA = "c", *BATTLE_RESULT = "d", *BATTLE_STATS = "f", *HONOR_DELTA = "h",
    *HONOR = "i", *LIFETIME_HONOR = "j", *OPPONENT_SERVER_INFO = "k", *COINS_DELTA = "l", *CURRENCY_DATA = "m";
}
namespace eWarRoomVars {
struct cSide { const char *GuildId, *GuildInfo, *Wins, *Losses, *Ranking; };
inline constexpr cSide INITIATOR{"a", "b", "c", "d", "k"}, OPPONENT{"e", "f", "g", "h", "l"};
inline constexpr const char *WAR_INITIATED_TIMESTAMP = "i", *WAR_PARTICIPANTS_DATA = "j";
}

// A guild's score in a war. The attacks that its members have won count by percentages, those of the best one by the first;
// whoever stands behind the last percentage counts nothing.
inline int warScore(std::vector<int> wins, const std::vector<double>& weights) {
    std::ranges::sort(wins, std::greater());
    double score = 0;
    for (std::size_t place = 0; place < std::min(wins.size(), weights.size()); ++place) score += wins[place] * (weights[place] / 100);
    return int(std::floor(score));
}
