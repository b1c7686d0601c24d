// What players and game server say to each other about crafting.
#pragma once

namespace eZoneCraftingCommands { enum eCommand : char {
    GROUP = 'G', CHECK_CRAFTING_OPTIONS = 'a', CRAFT_ITEM = 'b', SCRAP_CARD = 'c', UPDATE_CRAFTING_DATA = 'd'
}; }
namespace eZoneCraftingParameters { using namespace eZoneCraftingCommands;
inline constexpr const char *STONE_ID = "a", *ESSENCE_DATA = "b", *CRAFTING_OPTIONS_DATA = "c", *CARD_ID = "d", *CARD_AMOUNT = "e",
    *PLAYER_CRAFTING_DATA = "f", *XP_INCREMENTED = "j", *PREVOUS_CRAFTING_LEVEL = "k", *MAILBOX_DATA = "l", *SCRAP_RESULT = "m";
}
