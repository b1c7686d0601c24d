// What players and game server say to each other in the room where skirmishes are arranged.
#pragma once

namespace eSkirmishRoomCommands { enum eCommand : char {
    GROUP = 's', GET_AVAILABLE_MATCHES = 'a', CREATE_MATCH = 'b', JOIN_MATCH = 'c', CANCEL_MATCH = 'd', REMATCH_CHOICE = 'e', MATCH_CREATED = 'A',
    MATCH_REMOVED = 'B', OPPONENT_REMATCH_CHOICE = 'C'
}; }
namespace eSkirmishRoomParameters { using namespace eSkirmishRoomCommands;
inline constexpr const char *AVAILABLE_MATCHES = "a", *DECK_RULE_DEF_ID = "b", *MATCH_VISIBILITY = "c", *MAX_MATCHES = "d", *CREATOR_ID = "e",
    *MATCH_DATA = "f", *CHOICE = "g";
}
