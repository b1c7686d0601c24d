/*
 * Reads the guild's records from the server's lists and keeps the guild's slots and mailbox.
 * SetSlots rebuilds members and invites together, and SelfPlayerSlot then finds the player among
 * the members by the id in cGlobals.
 */
#include "cGuild.h"
#include "cGameError.h"
#include "cGlobals.h"
#include "smartfox/records.h"
#include "texts.h"

std::string guildStatusName(int status) { return L("player_guild_status_" + std::to_string(status)); }

cGuildEventLogEntry::cGuildEventLogEntry(const cJson& slots)
    : Time(number(slots, 0)), MessageType(eGuildEvent(number(slots, 1))),
      MessageParams(recordsOf<cMessageParameter>(member(slots, 2))) {}

cGuildMessageBoardMessage::cGuildMessageBoardMessage(const cJson& slots) : Time(number(slots, 0)) {
    // Each parameter has its value in place 1, and the first one's value is itself a list with the
    // name in place 1. In [[0,[12,"Ann"]],[0,"Hi"]] the name is Ann and the message is Hi.
    constexpr std::size_t PARAMETERS = 2, VALUE = 1, NAME = 1;
    const cJson& parameters = member(slots, PARAMETERS);
    MessageUsername = asText(member(member(member(parameters, 0), VALUE), NAME));
    Message = asText(member(member(parameters, 1), VALUE));
}

cGuildMailMessage::cGuildMailMessage(const cJson& slots)
    : MessageId(number(slots, 0)), MessageType(number(slots, 1)), MessageParams(recordsOf<cMessageParameter>(member(slots, 2))) {}

cFeaturedPlayerData::cFeaturedPlayerData(const cJson& slots) : Type(number(slots, 0)), Stat(number(slots, 1)), PlayerInfo(member(slots, 2)) {}
cFeaturedGuildData::cFeaturedGuildData(const cJson& slots) : Type(number(slots, 0)), Stat(number(slots, 1)), GuildInfo(member(slots, 2)) {}

void cGuild::SetSlots(const cJson& membersAndInvites) {
    // Runs on through both lists, so an index is unique across them: three members get 1 to 3, and
    // two invites get 4 and 5.
    int index = 0;
    Members.clear();
    Invites.clear();
    for (const cJson& row : member(membersAndInvites, 0))
        Members.push_back({cGuildPlayerSlot::SLOT_TYPE_GUILD_MEMBER, ++index, cServerPlayerInfo(member(row, 0)), number(row, 1)});
    // An invite's row is the player record itself, whereas a member's row pairs that record with
    // his status. The status 0 here is only a filler.
    for (const cJson& player : member(membersAndInvites, 1))
        Invites.push_back({cGuildPlayerSlot::SLOT_TYPE_GUILD_INVITE, ++index, cServerPlayerInfo(player), 0});
}

void cGuild::SetMailbox(std::vector<cGuildMailMessage> messages) {
    // The size must be read before the move below, which takes the messages out of the parameter.
    MailboxMessageCount = int(messages.size());
    MailboxMessages = std::move(messages);
}

cGuildPlayerSlot& cGuild::SelfPlayerSlot() {
    // Only members are searched, so a player who is merely invited is not found. The reference
    // that is returned holds until SetSlots rebuilds the list.
    const auto self = std::ranges::find(Members, cGlobals::AuthPlayerId, IdOf);
    if (self == Members.end()) throw cGameError("Couldn't find self player slot!");
    return *self;
}
