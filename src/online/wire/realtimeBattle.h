// What players and game server say to each other in the room of a live battle.
#pragma once
#include "cSfsObject.h"
#include "json.h"

enum class eRealtimeBattleType { LADDER = 1, TOURNAMENT, RAID, SKIRMISH };

namespace eRealtimeBattleRoomCommands { enum eCommand : char {
    GROUP = 'g', GAME_READY = 'a', END_TURN = 'e', GAME_OVER = 'g', MISMATCH = 'm', TURN_TIMEOUT = 'o', PLAY_TURN_ACK = 'p', ERROR = 'r', START_TURN = 's',
    TURN = 't', WINNER = 'w', NOTIFY_OTHER_PLAYER_LEFT = 'A'
}; }

namespace eRealtimeBattleRoomParameters {
inline constexpr const char *BONUS_COINS_EARNED = "b", *COINS_EARNED = "c", *RANK_DELTA = "d", *ERROR = "e", *INITIAL_HASH = "f", *FINAL_HASH = "g",
    *WINNING_HASH = "h", *TEAM = "i", *WAS_FORFEIT = "j", *CURRENCY_OBJECT_STRING = "k", *LADDER_ID = "l", *BONUS_WINS_LEFT = "m",
    *OPPONENT_ID = "n", *OPPONENT_DATA = "o", *PREVIOUS_TURN = "p", *OPPONENT_SERVER_INFO = "q", *RANK = "r", *RANDOM_SEED = "s", *TIME = "t",
    *TURN = "u", *NEXT_TURN = "v", *WINNING_TEAM = "w", *THEIR_HASH = "x", *MY_HASH = "y", *IS_INITIAL_CHECK = "z", *OPPONENT_RANK = "A",
    *MY_RANK = "B", *WEEKLY_LADDER_ROLLED_OVER = "C", *BATTLE_STATS = "D", *BATTLE_TYPE = "E", *QUEST_PROGRESS_DELTA = "F",
    *QUEST_COINS_REWARDED = "G", *OPPONENT_DECK = "H", *OPPONENT_HERO_DEF_ID = "I", *WAS_TIMEOUT = "J", *MY_RATING = "K", *MY_HERO_DEF_ID = "L";
}

// With an action or its acknowledgement: the clock of that team's turn starts anew from so many seconds.
namespace eTurnExtension { inline constexpr const char *TEAM = "b", *SECONDS = "z"; }

enum class eRealtimeBattleError {
    OUT_OF_SYNC = 1, WRONG_GAME_STATE, WRONG_TURN_ACTIVE_STATE, NOT_PLAYERS_TURN, WIN_TEAM_DISCREPANCY, WINNING_HASH_MISMATCH
};

// An action of the battle: its numbers are bytes.
inline cSfsObject actionMessage(const cJson& action) {
    cSfsObject message;
    for (const auto& [key, value] : action.items())
        if (value.is_boolean()) message.PutBool(key, value.get<bool>());
        else if (value.is_string()) message.PutText(key, value.get<std::string>());
        else message.PutByte(key, std::int8_t(asInt(value)));
    return message;
}
inline cJson readActionMessage(const cSfsObject& message) {
    cJson action = cJson::object();
    for (const auto& [key, value] : message.Entries()) {
        if (const auto* flag = std::get_if<bool>(&value)) action[key] = *flag;
        else if (const auto* text = std::get_if<std::string>(&value)) action[key] = *text;
        else if (const auto* number = std::get_if<std::int8_t>(&value)) action[key] = *number;
    }
    return action;
}
