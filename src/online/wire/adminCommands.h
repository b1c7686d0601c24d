// What administrators and game server say to each other, and what reaches those concerned.
#pragma once

namespace eZoneAdminCommands { enum eCommand : char {
    // Each command is one character, unique within this enum. The parameters below use the same
    // letters again: 'd' is SPAWN_TOURNAMENT as a command, "d" is ADMIN_COMMAND as a parameter.
    GROUP = 'K', RESET_CAMPAIGN_PROGRESS = 'a', RESET_CAMPAIGN_COOLDOWNS = 'b', ADD_CAMPAIGN_PROGRESS = 'c', SPAWN_TOURNAMENT = 'd',
    FORCE_TOURNAMENT_REGISTER_STATE = 'e', GET_PLAYER_DATA = 'f', ADD_STONES = 'g', ADD_ESSENCE = 'h', ADD_HONOUR = 'i', SET_GUILD_NEW_KING = 'j',
    ADD_CAMPAIGN_KEY = 'k', DATA_UPDATE = 'l', SEND_SERVER_MESSAGE = 'm', ADMIN_COMMAND_RECEIVED = '1', ADMIN_RECEIVED_SERVER_MESSAGE = '2'
}; }
namespace eZoneAdminParameters { using namespace eZoneAdminCommands;
// These are texts, not characters, and each must stay unique among the parameters, or two values
// would share a key.
inline constexpr const char *TARGET_PLAYER_ID = "a", *CAMPAIGN_MAP_DEF_ID = "b", *CAMPAIGN_NODE_DEF_ID = "c", *ADMIN_COMMAND = "d", *DEF_ID = "e",
    *SLOT = "f", *CRAFTING_DATA = "g", *AMOUNT = "h", *HONOUR = "i", *GUILD_ID = "j", *NEW_KING_PLAYER_ID = "k", *REFRESH_SECONDS = "l",
    *LADDER_DATA_CHANGED = "m", *GUILD_DATA_CHANGED = "n", *TOURNAMENT_DATA_CHANGED = "o", *MESSAGE = "p";
}
