#include "cQuorvansExceptionDecoder.h"
#include <cstdio>
#include <cstdlib>
#include <map>
#include <string_view>

std::string cQuorvansExceptionDecoder::InHex(int errorId) {
    char digits[16];
    std::snprintf(digits, sizeof digits, "%s%x", errorId < 0 ? "-" : "", unsigned(std::abs(errorId)));
    return digits;
}

using enum cServerErrors::eError;

namespace {
enum eMeaning { FAULT, CHANGED };                       // the second: since the player has asked, things are no longer as he saw them
struct cRefusal {
    eMeaning Meaning;
    std::string_view Text;
};

const cRefusal& refusal(int errorId) {
    static constexpr cRefusal UNKNOWN{FAULT, ""};
    static const std::map<int, cRefusal> refusals{
        {ERROR_MESSAGE_DOES_NOT_EXIST, {FAULT, "Message doesn't exist"}},
        {ERROR_UNKNOWN_MESSAGE_TYPE, {FAULT, "Unknown message type"}},
        {ERROR_UNKNOWN_PARAMETER_TYPE, {FAULT, "Unknown parameter type"}},
        {ERROR_CREATOR_ALREADY_EXISTS, {FAULT, "Creator already exists"}},
        {ERROR_ALREADY_IN_GUILD, {CHANGED, "Player is already in a guild"}},
        {ERROR_TOO_MANY_MEMBERS, {CHANGED, "Too many players in guild"}},
        {ERROR_NAME_IN_USE, {FAULT, "A guild with that name already exists"}},
        {ERROR_CREATOR_ALREADY_IN_GUILD, {CHANGED, "Player is already in a guild, can't be in more than one guild at a time"}},
        {ERROR_GUILD_NAME_TOO_LONG, {FAULT, "Requested guild name is too long"}},
        {ERROR_INSUFFICIENT_CURRENCY, {FAULT, "Not enough currency to create guild"}},
        {ERROR_GUILD_NAME_BAD, {FAULT, "You cannot use the selected guild name"}},
        {ERROR_GUILD_NAME_TOO_SHORT, {FAULT, "Requested guild name is too short"}},
        {ERROR_INVALID_GUILD, {CHANGED, "No guild with that ID exists"}},
        {ERROR_PLAYER_ALREADY_IN_GUILD, {CHANGED, "Player is already in a guild, can't apply to a guild while part of a guild"}},
        {ERROR_APPLIED_RECENTLY, {CHANGED, "Applied recently, can't apply again for some time"}},
        {ERROR_APPLICATION_CANCELLED, {CHANGED, "Application has been cancelled"}},
        {ERROR_NOT_RECRUITING, {CHANGED, "Guild is not recruiting"}},
        {ERROR_NO_APPLICATION_SLOTS, {CHANGED, "No open application slots"}},
        {ERROR_DATABASE_ERROR, {FAULT, "Database error"}},
        {ERROR_MEMBASE_ERROR, {FAULT, "Membase error"}},
        {ERROR_JSON_ERROR, {FAULT, "JSON error"}},
        {ERROR_JOIN_ROOM_ERROR, {FAULT, "Could not join room"}},
        {ERROR_FEATURE_DISABLED_ERROR, {FAULT, "This feature is disabled"}},
        {ERROR_INITIATING_PLAYER_INSUFFICIENT_STATUS, {CHANGED, "Player initiating status change has insufficient status to do so"}},
        {ERROR_PLAYER_BEING_CHANGED_NOT_IN_GUILD, {CHANGED, "Tried to change status of player that isn't in guild"}},
        {ERROR_INVALID_STATUS, {FAULT, "Tried to change player status to an invalid status"}},
        {ERROR_NO_OPEN_GUILD_SLOTS, {CHANGED, "No open guild slots available"}},
        {ERROR_PLAYER_ALREADY_IN_THIS_GUILD, {CHANGED, "Player is already in this guild"}},
        {ERROR_PLAYER_ALREADY_INVITED_TO_THIS_GUILD, {CHANGED, "Player has already been invited to this guild"}},
        {ERROR_INVITATION_EXPIRED, {CHANGED, "Invitation has expired"}},
        {ERROR_INITIATING_PLAYER_INSUFFICIENT_STATUS_TO_KICK_PLAYER, {CHANGED, "Player that tried to kick someone from a guild has insufficient status to do so"}},
        {ERROR_PLAYER_BEING_KICKED_NOT_IN_GUILD, {CHANGED, "Tried to kick a player that wasn't in the guild"}},
        {ERROR_CAN_NOT_KICK_SELF, {FAULT, "Can't kick yourself"}},
        {ERROR_RANK_TOO_HIGH, {CHANGED, "Can't kick someone of a higher or equal rank to you"}},
        {ERROR_INSUFFICIENT_STATUS, {CHANGED, "Insufficient status to perform guild operation"}},
        {ERROR_NOT_A_MEMBER, {FAULT, "Not a member of this guild"}},
        {ERROR_CREATOR_CAN_NOT_LEAVE_GUILD, {FAULT, "Creator can not leave the guild"}},
        {ERROR_CANNOT_DISBAND_TIERED_GUILD, {FAULT, "A tiered guild cannot be disbanded"}},
        {ERROR_MESSAGE_TOO_LONG, {FAULT, "The message is too long"}},
        {ERROR_GUILD_NOT_AT_WAR, {FAULT, "Guild is not involved in a war"}},
        {ERROR_WAR_OVER, {CHANGED, "War has completed"}},
        {ERROR_NO_WAR_SLOTS_AVAILABLE, {FAULT, "No war slots are available"}},
        {ERROR_NO_DEFENDER_SLOTS_AVAILABLE, {FAULT, "Defending guild has no defender slots available"}},
        {ERROR_OPPONENT_DOES_NOT_EXIST, {FAULT, "Opponent guild doesn't exist"}},
        {ERROR_ALREADY_DECLARED_WAR_WITH_THAT_OPPONENT, {FAULT, "Already declared war with that guild"}},
        {ERROR_CANNOT_START_CIVIL_WAR, {FAULT, "Cannot start civil war, ie: cannot declare war on your own guild"}},
        {ERROR_BATTLE_ALREADY_IN_PROGRESS, {FAULT, "This player is already engaged in a battle"}},
        {ERROR_BATTLE_OPPONENT_DOES_NOT_MATCH, {FAULT, "This player is completing a battle against a different opponent than which the battle was started"}},
        {ERROR_INVALID_RESULT, {FAULT, "The battle result is invalid"}},
        {ERROR_NO_MORE_BATTLES_AVAILABLE, {CHANGED, "The player can not fight any more battles in this war"}},
        {ERROR_NO_OPPONENT_FOUND, {CHANGED, "No ladder opponent found"}},
        {ERROR_ALREADY_FINISHED_TUTORIAL_BATTLE, {FAULT, "Already finished tutorial ladder battle"}},
        {ERROR_LIVEPLAY_NOT_ENABLED, {FAULT, "Liveplay is not enabled for this ladder"}},
        {ERROR_WEEKLY_LADDER_ROLLOVER, {CHANGED, "The weekly ladder rolled over"}},
        {ERROR_PLAYER_DOES_NOT_EXIST, {FAULT, "Player data for this player doesn't exist"}},
        {ERROR_PLAYER_GUILD_DATA_INCONSISTENT, {FAULT, "Player's guild data is inconsistent on the server"}},
        {ERROR_GUILD_DOES_NOT_EXIST, {CHANGED, "Guild does not exist"}},
        {ERROR_PLAYER_NOT_IN_GUILD, {FAULT, "Current player is not in a guild"}},
        {ERROR_FRIEND_LIST_FULL, {CHANGED, "Your friend list is full"}},
        {ERROR_THEIR_FRIEND_LIST_FULL, {CHANGED, "The friend list of this player is full"}},
        {ERROR_ALREADY_FRIENDS, {CHANGED, "You are already friends with this player"}},
        {ERROR_NOT_FRIENDS, {CHANGED, "You are not friends with this player"}},
        {ERROR_FOREVER_ALONE, {FAULT, "You cannot become friends with yourself"}},
        {ERROR_PURCHASE_NOT_ENOUGH_COINS, {FAULT, "You do not have enough coins to purchase that item"}},
        {ERROR_PURCHASE_NOT_ENOUGH_GEMS, {FAULT, "You do not have enough gems to purchase that item"}},
        {ERROR_PURCHASE_NOT_ENOUGH_HONOR, {FAULT, "You do not have enough honor to purchase that item"}},
        {ERROR_PURCHASE_ITEM_NOT_FOUND, {FAULT, "That item could not be found"}},
        {ERROR_PURCHASE_NOT_IN_GUILD, {FAULT, "You need to be in a guild to purchase that item"}},
        {ERROR_PURCHASE_COULD_NOT_CREATE_ORDER, {FAULT, "Your purchase could not be compelted. Please try again."}},
        {ERROR_CARD_IS_NOT_PRICED, {CHANGED, "This card does not have a dynamic price"}},
        {ERROR_PRICE_CHANGED, {CHANGED, "This card's price has changed"}},
        {ERROR_NOT_A_MODERATOR, {FAULT, "You are not a moderator."}},
        {ERROR_PLAYER_NOT_ONLINE, {FAULT, "The player is not online."}},
        {ERROR_CAN_NOT_BAN_SELF, {FAULT, "You can't ban yourself."}},
        {ERROR_TOURNAMENT_DOES_NOT_EXIST, {CHANGED, "Tournament does not exist"}},
        {ERROR_WRONG_TOURNAMENT_TYPE, {FAULT, "Wrong tournament type"}},
        {ERROR_NOT_ACCEPTING_REGISTRATIONS, {CHANGED, "Tournament not accepting registrations"}},
        {ERROR_ALREADY_REGISTERED, {FAULT, "You're already registered for this tournament"}},
        {ERROR_NOT_REGISTERED, {CHANGED, "You are not registered in this tournament"}},
        {ERROR_WRONG_TOURNAMENT_PHASE, {CHANGED, "Tournament is in the wrong phase"}},
        {ERROR_PLAYER_ALREADY_IN_A_TOURNAMENT, {CHANGED, "You can only be in one tournament at a time"}},
        {ERROR_NOT_ENOUGH_CURRENCY, {FAULT, "You dont have enough currency to register for this tournament"}},
        {ERROR_TOURNAMENT_FULL, {CHANGED, "That tournament is currently full"}},
        {ERROR_ALREADY_PURCHASED_SEALED_PACKS, {FAULT, "You already purchased the sealed packs"}},
        {ERROR_DECK_INVALID, {CHANGED, "Your deck is invalid"}},
        {ERROR_DECK_DOES_NOT_MATCH_RULES, {FAULT, "Your deck doesn't match the tournament rules"}},
        {ERROR_NO_PACKS, {FAULT, "You have no packs left"}},
        {ERROR_CARD_NOT_IN_PACK, {FAULT, "Selected card is not part of this pack"}},
        {ERROR_DRAFT_PHASE_OVER, {CHANGED, "This draft phase is over"}},
        {ERROR_NOT_ENOUGH_ESSENCE, {FAULT, "Player doesn't have enough essence"}},
        {ERROR_USING_TOO_MUCH_ESSENCE_FOR_LEVEL, {FAULT, "Using too much essence for crafting level"}},
        {ERROR_NO_CRAFTING_OPTIONS, {FAULT, "Not enough crafting options for crafting"}},
        {ERROR_NOT_ENOUGH_ESSENCE_FOR_BASE_ITEM, {FAULT, "Not enough essence committed for crafting operation"}},
        {ERROR_NOT_ENOUGH_STONES, {FAULT, "Player doesn't have enough stones"}},
        {ERROR_CARD_NOT_FOUND, {FAULT, "That card was not found"}},
        {ERROR_INVALID_AMOUNT, {FAULT, "The amount of cards being scrapped is invalid"}},
        {ERROR_NODE_NOT_UNLOCKED, {FAULT, "This node is not yet unlocked"}},
        {ERROR_INVALID_NODE_TYPE, {FAULT, "This node is of the wrong type"}},
        {ERROR_MISSING_MAP_ITEMS, {FAULT, "Player doesn't have required items to unlock this gate"}},
        {ERROR_FINISHING_BATTLE_WHICH_WAS_NOT_STARTED, {FAULT, "A battle was finished which was not started"}},
        {ERROR_NODE_IN_COOLDOWN_PHASE, {CHANGED, "This node is still in cooldown phase"}},
        {ERROR_SEARCH_NODE_COMPLETE, {CHANGED, "You have already received all the prizes for this search node"}},
        {ERROR_WRONG_MAP_NODE_DATA_TYPE, {FAULT, "Got node data of the wrong type"}},
        {ERROR_ALREADY_PURCHASED_MERCHANT_ITEM, {CHANGED, "You already purchased the merchant item from this node"}},
        {ERROR_MERCHANT_ITEM_CHANGED, {CHANGED, "The item has changed for this merchant. Please try again"}},
        {ERROR_INVALID_MERCHANT_ITEM_FOR_SALE, {FAULT, "The merchant is trying to sell something that its not supposed to"}},
        {ERROR_INVALID_MERCHANT_CURRENCY_TYPE, {FAULT, "The merchant cannot sell the item for this currency"}},
        {ERROR_WEEKLY_LADDER_ROLLED_OVER, {CHANGED, "The weekly ladder rolled over"}},
        {ERROR_INSUFFICIENT_ENERGY, {CHANGED, "Not enough energy"}},
        {ERROR_TUTORIAL_INVALID_DEF_ID, {FAULT, "Invalid advanced tutorial ID."}},
        {ERROR_TUTORIAL_ALREADY_COMPLETE, {CHANGED, "You've already completed this tutorial."}},
        {ERROR_ADMIN_TARGET_PLAYER_NOT_FOUND, {FAULT, "Target player not found"}},
        {ERROR_ADMIN_GUILD_NOT_FOUND, {FAULT, "Guild not found"}},
        {ERROR_ADMIN_GUILD_PLAYER_NOT_FOUND, {FAULT, "That player is not part of that guild"}},
        {ERROR_ADMIN_GUILD_PLAYER_IS_ALREADY_KING, {FAULT, "That player is already the king of that guild"}},
        {ERROR_SKIRMISH_TOO_MANY_MATCHES, {CHANGED, ""}},
        {ERROR_SKIRMISH_ALREADY_CREATED_MATCH, {CHANGED, ""}},
        {ERROR_SKIRMISH_MATCH_DOESNT_EXIST, {CHANGED, ""}},
        {ERROR_SKIRMISH_CANT_JOIN_MATCH, {CHANGED, ""}},
    };
    const auto found = refusals.find(errorId);
    return found == refusals.end() ? UNKNOWN : found->second;
}
}

std::string cQuorvansExceptionDecoder::GetErrorMessage(int errorId) {
    const std::string_view text = refusal(errorId).Text;
    return text.empty() ? "Unknown error ID: 0x" + InHex(errorId) : std::string(text);
}

bool cQuorvansExceptionDecoder::MeansChange(int errorId) { return refusal(errorId).Meaning == CHANGED; }
