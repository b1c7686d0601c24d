// What players and game server say to each other about tournaments: in the zone, in the room that lists them, and in the one that
// each of them has.
#pragma once

enum class eTournamentPhase { CREATED, REGISTRATION, CARD_SELECTION, DECK_BUILDING, ACTIVE, FINISHED, DESTROYED };

enum class eTournamentMatchState {                      // of a match: two battles won decide it
    STATE_PRE_BATTLE_1, STATE_BATTLE_1, STATE_POST_BATTLE_1, STATE_BATTLE_2, STATE_POST_BATTLE_2, STATE_BATTLE_3, STATE_COMPLETE
};

constexpr int GetNumberOfRoundsForNumberOfPlayers(int players) {
    return players < 4 ? 0 : players == 4 ? 2 : players <= 8 ? 3 : players <= 16 ? 4 : players <= 32 ? 5 : players <= 64 ? 6 : 7;
}

namespace eZoneTournamentCommands { enum eCommand : char { GROUP = 'F', JOIN_TOURNAMENT_PREP_ROOM = 'a', GET_NEXT_TOURNAMENT = 'b' }; }
namespace eZoneTournamentParameters { inline constexpr const char *TIME = "a", *TYPE = "b"; }

namespace eTournamentPrepRoomCommands { enum eCommand : char {
    GROUP = 'a', JOIN_TOURNAMENT_ROOM = 'a', GET_LEADERBOARD = 'b', REGISTER_CONSTRUCTED = 'c', REGISTER_SEALED = 'd', REGISTER_DRAFT = 'e',
    GET_RECENT_TOURNAMENT_PLAYER_DECK = 'f', NOTIFY_TOURNAMENT_LIST = 'A', NOTIFY_RECENT_TOURNAMENTS = 'B', ADMIN_START_TOURNAMENT = '1',
    ADMIN_FORCE_REGISTRATION = '2'
}; }
namespace eTournamentPrepRoomParameters {
inline constexpr const char *TOURNAMENT_ID = "a", *TOURNAMENT_DEF_ID = "b", *TOURNAMENT_TYPE = "c", *LEADERBOARD_DATA = "d", *DECK_CARDS = "e",
    *DECK_HERO = "f", *DECK_NAME = "g", *SIDEBOARD_CARDS = "h", *CURRENCY_DATA = "i", *PLAYER_LIST = "j", *PLAYER_ID = "k", *PLAYER_DECK = "l",
    *TOURNAMENT_LIST = "m", *RECENT_TOURNAMENT_LIST = "n", *SLOT_INDEX = "o";
}

namespace eTournamentRoomCommands { enum eCommand : char {
    GROUP = 'i', SELECT_DRAFT_CARD = 'a', UPDATE_DECK = 'b', LEAVE_TOURNAMENT = 'c', PURCHASE_SEALED_PACKS = 'd', NOTIFY_SELF_DECK_CHANGED = 'A',
    NOTIFY_SELECT_DRAFT_CARD = 'B', NOTIFY_MATCH_UPDATED = 'C', NOTIFY_STATE_UPDATED = 'D', NOTIFY_ROUND_UPDATED = 'E', NOTIFY_ALL_MATCHES = 'F',
    NOTIFY_REJOIN_TOURNAMENT = 'G', NOTIFY_TOURNAMENT_REWARDS = 'H', NOTIFY_SEALED_CARDS_GRANTED = 'I', NOTIFY_FORCE_SELECT_CARD = 'J',
    NOTIFY_TOURNAMENT_CANCELLED = 'K', NOTIFY_SERVER_BUILT_DECK = 'L', NOTIFY_ADD_PLAYER = 'M', NOTIFY_REMOVE_PLAYER = 'N', NOTIFY_PLAYER_STATS_UPDATED = 'O'
}; }
namespace eTournamentRoomParameters {
inline constexpr const char *DECK_CARDS = "a", *DECK_HERO = "b", *AVAILABLE_CARDS = "c", *PACKS = "d", *DRAFT_SELECT_PHASE = "e",
    *DRAFT_SELECTION_END_TIME = "f", *CARD = "g", *MATCH_DATA = "h", *STATE = "i", *ROUND = "j", *STATE_END_TIME = "k", *ROUND_END_TIME = "l",
    *NUMBER_OF_ROUNDS = "m", *RANK = "n", *PACK_CONTENTS = "o", *MAILBOX_DATA = "p", *PACK_DEF_ID = "q", *PACK_NUMBER = "r", *SERVER_TIME = "t",
    *CURRENCY_DATA = "u", *KEEP_CARDS = "v", *DECK_NAME = "w", *PLAYER_DATA = "x", *PLAYER_ID = "y", *PLAYER_LIST = "z", *PLAYER_STATS = "A",
    *TOURNAMENT_ID = "B";
}
namespace eTournamentRoomVars { inline constexpr const char *TOURNAMENT_ID = "a", *TOURNAMENT_DEF_ID = "b", *SCHEDULE_DATA = "c", *NUMBER_OF_ROUNDS = "d"; }
