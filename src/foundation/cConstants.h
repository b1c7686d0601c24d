// What a build fixes: versions, rules, thresholds and limits.
#pragma once
#include "cGlobals.h"
#include "names.h"
#include <array>
#include <cstdint>
#include <string_view>

struct cConstants {
    // ---- versions and stores
    static constexpr std::int32_t QUORVANS_CLIENT_VERSION = 58, SERVER_PROTOCOL_VERSION = 84;
    static constexpr std::string_view VERSION_STRING = "v1.15";     // names the file that the version server is asked for
    static constexpr std::array<std::string_view, 11> PORTALS{      // store definitions carry a price for each
        "armor", "dotcom", "kongregate", "newgrounds", "facebook", "yahoo", "miniclip", "ipad", "zevu", "china_web", "steam"};
    static constexpr std::string_view SHARED_OBJECT_NAME = "quorvans-ccg", SHARED_OBJECT_IPAD_GUEST_INFO = "zorlguest";

    // ---- screen and text entry
    static constexpr int GAME_WIDTH = 1024, GAME_HEIGHT = 768;
    static inline bool CHAT_ENABLED = true;
    static int GAME_WIDTH_WITH_CHAT() { return CHAT_ENABLED && !cGlobals::UseChatSlideout ? 1407 : GAME_WIDTH; }
    static constexpr int USERNAME_MIN_LENGTH = 3, USERNAME_MAX_LENGTH = 16;
    static constexpr std::string_view NO_WHITESPACE_OR_QUOTES_RESTRICT_STRING = "^ \t\n\f\r'\"";    // all but these

    // ---- battle rules
    static constexpr int MAX_HAND_SIZE = 5;
    static constexpr int MANA_GAIN_PER_TURN = 2, MANA_GAIN_FIRST_TURN = 1;
    static constexpr int DISCARD_MANA_GAIN = 1, REMOVE_CORPSE_COST = 2;
    static constexpr bool FEATURE_ENABLED_DISCARD_CARDS = true, FEATURE_ENABLED_REMOVE_CORPSE = true;
    static constexpr bool FEATURE_ENABLED_SET_AGGRESSION = true, FEATURE_ENABLED_MOVE_CREATURES = true;
    static constexpr bool FEATURE_ENABLED_DECK_OUT = true;
    static constexpr int REASSEMBLE_CARD_ID = 154;                  // the corpse of a creature that will rise again
    static constexpr int TURNS_AFTER_TIE = 10;                      // of both players together
    static constexpr bool SHOW_COIN_TOSS_FOR_TOURNAMENT_BATTLES_2_3 = false;

    // ---- decks and heroes
    static constexpr int MAX_CARDS_IN_DECK = 60, MAX_CARDS_IN_SIDEBOARD = 10, MAX_FREE_DECKS = 8;
    static constexpr int HERO_ABILITIES = 4;
    static constexpr int NUM_UNLOCKABLE_HEROES = 87;                // heroes from here on are opponents
    static constexpr int INITIAL_HERO = 0;
    static constexpr std::array TUTORIAL_STARTING_CARDS{25, 25, 23, 23, 26};
    static constexpr int CAMPAIGN_DECK_RULE_DEF_ID = 5, GUILD_WAR_DECK_RULE_DEF_ID = 39, TUTORIAL_DECK_RULE_DEF_ID = 46;
    static constexpr int SKIRMISH_DECK_RULE_DEF_ID = 40;
    static constexpr bool FEATURE_ENABLED_TOURNAMENT_SIDEBOARD = true;
    // Also the deck of an opponent in ladders 6 to 9 who has none there.
    static constexpr std::array WAR_DECK_CARDS{103, 39, 17, 160, 101, 40, 16, 40, 58, 119, 120, 103, 59, 77, 120, 135, 100, 41};
    static constexpr int WAR_DECK_HERO = 2;

    // ---- progress and store
    static constexpr int INITIAL_CAMPAIGN_ID = 1;
    static constexpr int NUM_CARDS_TO_UNLOCK_LADDERS = 30, NUM_CARDS_TO_UNLOCK_GUILDS = 40, NUM_STARS_TO_UNLOCK_CRAFTING = 5;
    static constexpr int BEGINNER_LADDER_INDEX = 1;
    static constexpr int MAX_GUILD_MEMBERS = 15;
    static constexpr int MAX_LOGIN_TIMESTAMPS_TO_KEEP = 14, DAILY_RANDOM_REWARD_COUNT = 6, NUM_NEWSPOSTS_TO_SHOW = 5;
    static constexpr bool FEATURE_ENABLED_TOURNAMENTS = true, FEATURE_ENABLED_ADVANCED_TUTORIALS = true;
    static constexpr bool FEATURE_ENABLED_VIP_BONUSES = true;
    static constexpr int DIALOG_BUYING_PACKS_TUTORIAL_PART_1 = 9, DIALOG_BUYING_PACKS_TUTORIAL_PART_2 = 10;
    static constexpr int DIALOG_BUYING_PACKS_TUTORIAL_PART_3 = 11;
    static constexpr std::uint32_t CARD_RARITY_COLORS(eRarities rarity) {
        constexpr std::array<std::uint32_t, 6> colours{0xFF000000, 0xFFB26B00, 0xFFB7B7B7, 0xFFFFC600, 0xFFC17AC4, 0xFFFF8E2B};
        return colours[std::size_t(int(rarity) + 1)];
    }
    // Shown while a card has no picture of its own: by kind of card, then heroes.
    static constexpr std::array<std::string_view, 5> CARD_IMAGE_PLACEHOLDERS{
        "placeholder_creature", "placeholder_spell", "placeholder_gear", "placeholder_world", "placeholder_hero"};
    static constexpr std::array<std::string_view, 6> ALL_ARSENAL_BUNDLE_IDENTIFIERS{        // together the set "arsenal"
        "bundle_arsenalholy", "bundle_arsenalundead", "bundle_arsenalmystical",
        "bundle_arsenalelemental", "bundle_arsenalancient", "bundle_arsenalalchemy"};
    static constexpr std::array<std::string_view, 3> ALL_HOLIDAY_BUNDLE_IDENTIFIERS{"bundle_spooky", "bundle_xmas", "bundle_easter"};

    // ---- computer opponent and timing
    static constexpr int MAXIMUM_AI_RECURSION_DEPTH = 45;           // actions planned in one turn
    static constexpr int AI_DONT_PLAY_THRESHOLD = -5000;            // a plan must score more
    static constexpr int AI_MAX_COMPUTE_TIME = 15000;               // milliseconds
    static constexpr int LADDER_AI_DIFFICULTY_RATING_MEDIUM = 1501, LADDER_AI_DIFFICULTY_RATING_HARD = 1751;
    static constexpr double AI_ACTION_SHOW_CARD_DURATION = 0.6, BATTLE_CARD_SLIDE_DURATION = 0.2;
    static constexpr int SECONDS_IN_DAY = 86400, SECONDS_IN_HOUR = 3600;
    static inline int DATA_LOGGING_INTERVAL_SECONDS = 60;

    // ---- for developers
    static inline bool SHOW_SMARTFOX_DEBUG_WINDOW = false, SHOW_AI_DEBUG_WINDOW = false, ALLOW_DECK_IMPORT_EXPORT = false;
    static inline bool SHOW_NODE_TOOLTIPS = false, SHOW_WORLD_MAP_EDITOR_BUTTONS = false;           // of the campaign's map
    static inline bool SHOW_NEXT_DAY_GUILD_SEASON_BUTTON = false;   // for administrators, in the header of the guild's screen
};
