// What players and game server say to each other about the world maps.
#pragma once

namespace eZoneCampaignCommands { enum eCommand : char {
    GROUP = 'H', ENTER_MAP = 'a', UNLOCK_GATE_NODE = 'b', START_BATTLE_NODE = 'c', END_BATTLE_NODE = 'd', CLICK_WELL_NODE = 'e', CLICK_SEARCH_NODE = 'f',
    OPEN_CHEST = 'g', CLICK_MERCHANT_NODE = 'h', PURCHASE_MERCHANT_ITEM = 'i', GET_SURVIVAL_LEADERBOARD = 'j', GET_FRIEND_SURVIVAL_SCORES = 'k',
    GET_FRIENDS_PROGRESS = 'l', CLICK_ARENA_NODE = 'm', ADMIN_RESET_PROGRESS = '1', ADMIN_RESET_COOLDOWNS = '2', ADMIN_ADD_PROGRESS = '3'
}; }
namespace eZoneCampaignParameters { using namespace eZoneCampaignCommands;
inline constexpr const char *MAP_DEF_ID = "a", *NODE_DEF_ID = "b", *PROGRESS_DATA = "c", *MAP_ITEMS_MASK = "d", *BATTLE_RESULT = "e", *MOB_DEF_ID = "f",
    *CURRENCY_DATA = "g", *GOLD_REWARD_PER_WIN = "h", *FIRST_TIME_REWARD = "i", *MAILBOX_DATA = "j", *REWARD_DATA = "k", *CRAFTING_DATA = "l",
    *MAP_NODE_DATA = "m", *ALL_MAP_NODE_DATA = "n", *BATTLE_ID = "r", *BATTLE_STATS = "s", *BONUS_REWARD = "t", *JUST_COMPLETED = "y",
    *BEAT_PREVIOUS_BEST_SURVIVAL_SCORE = "B", *COMPLETION_REWARD = "C", *MOB_BASE_HP_OFFSET = "D", *BATTLES_FOUGHT = "E", *BATTLES_WON = "F",
    *CHEST_INDEX = "o", *CHEST_CONTENTS = "p", *MERCHANT_ITEM = "q", *REWARD_DEF_ID = "u", *LEADERBOARD_DATA = "v", *PLAYER_IDS = "w", *FRIEND_SCORES = "x",
    *CURRENCY_TYPE = "z", *FRIENDS_PROGRESS = "A";
}
