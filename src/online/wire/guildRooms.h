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

namespace eGuildRoomParameters {                        // of "h.a" and so on
inline constexpr const char *PLAYER_ID = "a", *GUILD_ID = "b", *PLAYER_GUILD_STATUS = "c", *GUILD_MESSAGE = "d", *MESSAGE_ID = "e", *MESSAGE_ACCEPTED = "f",
    *MAILBOX_CONTENTS = "g", *RECRUIT_MODE_ENABLED = "h", *MESSAGE_TEXT = "i", *MEMBER_DETAILS_DATA = "j", *GUILD_REPORT_DATA = "k",
    *FEATURED_GUILD_DATA = "m", *FEATURED_PLAYER_DATA = "n", *RECRUIT_PARAMS_DATA = "o", *PLAYER_DATA = "p", *INITIATOR_WAR_PARTICIPANTS = "q",
    *OPPONENT_WAR_PARTICIPANTS = "r", *WAR_ENDED_TIMESTAMP = "s", *DEFEND_BONUS_WINS = "t", *DEFEND_BONUS_BATTLES = "u",
    *DEFEND_BONUS_TOTAL_HONOUR = "v", *END_OF_SEASON_DATA = "w", *CURRENCY_DATA = "x", *WAR_STATUS_DATA = "y";
}
namespace eGuildRoomVars {
inline constexpr const char *GUILD_ID = "a", *PLAYER_SLOTS = "b", *GUILD_MESSAGE = "c", *GUILD_NAME = "d", *MAILBOX_MESSAGE_COUNT = "e",
    *GUILD_EVENT_LOG = "f", *RECRUIT_MODE_ENABLED = "g", *GUILD_MESSAGE_BOARD = "h", *WAR_SLOTS = "i", *OVERALL_GUILD_POINTS = "j", *GUILD_RANK = "k",
    *RECRUITMENT_PARAMS = "l", *RECENT_WARS = "m";
}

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

// What a victory adds to the coins that a fighter has earned, when the winners get so many per cent of theirs.
inline int victoryBonus(int coins, int percent) { return int(std::floor(coins * (percent / 100.) - coins + .5)); }
