// What players and game server say to each other about the arenas and their quests. Every message in a ladder's room names the ladder.
#pragma once

namespace eZoneLadderCommands { enum eCommand : char {
    GROUP = 'A', GET_LADDER_LIST = 'a', GET_LADDER_QUESTS = 'b', ACCEPT_LADDER_QUEST_REWARD = 'c', JOIN_LADDER_ROOM = 'j', ADMIN_RESET_LADDER_QUESTS = '1'
}; }
namespace eZoneLadderParameters { using namespace eZoneLadderCommands;
inline constexpr const char *LADDER_LIST = "a", *LADDER_ID = "b", *LADDER_QUESTS = "c", *SLOT_ID = "d", *COINS_REWARDED = "e", *GEMS_REWARDED = "f",
    *CURRENCY_DATA = "g", *CREATION_TIME = "h", *OWNED_HEROES = "i";
}

namespace eLadderRoomCommands { enum eCommand : char {
    GROUP = 'l', GET_LADDER_STATS = 'a', BATTLE_RESULT = 'b', GET_LADDER_LEADERBOARD = 'l', FIND_OPPONENT = 'o', JOIN_LIVEPLAY_POOL = 'y',
    LEAVE_LIVEPLAY_POOL = 'z', CAN_FIGHT_AI = 'A'
}; }
namespace eLadderRoomParameters { using namespace eLadderRoomCommands;
inline constexpr const char *NUM_ACTIVE_PLAYERS = "a", *RESULT = "b", *CURRENCY_DATA = "c", *RATING_DELTA = "d", *OPPONENT_DATA = "e",
    *OPPONENT_SERVER_INFO = "f", *OPPONENT_RANK = "g", *CURRENCY_ONE_DELTA = "h", *OPPONENT_ID = "i", *MY_RANK = "j", *JOINED_POOL = "l", *LEADERBOARD = "m",
    *OPPONENT_NAME = "n", *LEFT_POOL = "o", *OPPONENT_RATING = "p", *IS_TUTORIAL = "q", *RATING = "r", *RANKING = "s", *BONUS_COINS_EARNED = "t",
    *BONUS_WINS_LEFT = "u", *WEEKLY_ID = "v", *BATTLE_STATS = "w", *LADDER_ID = "x", *QUEST_PROGRESS_DELTA = "y", *QUEST_COINS_REWARDED = "z";
}
