#include "cPlayerMailMessage.h"
#include "cGameError.h"
#include "texts.h"

void cMessageParameter::Expect(ePlayerMailParameter type, const char* name) const {
    if (Type != type) throw cGameError("Interpreting parameter type " + std::to_string(Type) + " as " + name);
}
int cMessageParameter::GetIntValue() const {
    Expect(PARAMETER_TYPE_INT, "int");
    return asInt(Data);
}
cServerPlayerInfo cMessageParameter::GetPlayerValue() const {
    Expect(PARAMETER_TYPE_PLAYER, "cServerPlayerInfo");
    return cServerPlayerInfo(Data);
}
cGuildInfo cMessageParameter::GetGuildInfo() const {
    Expect(PARAMETER_TYPE_GUILD, "cGuildInfo");
    return cGuildInfo(Data);
}
std::string cMessageParameter::GetStringValue() const {
    Expect(PARAMETER_TYPE_STRING, "String");
    return asText(Data);
}

std::string cMessageParameter::AsString() const {
    switch (Type) {
    case PARAMETER_TYPE_INT: return std::to_string(GetIntValue());
    case PARAMETER_TYPE_PLAYER: return GetPlayerValue().PlayerName;
    case PARAMETER_TYPE_GUILD: {
        const cGuildInfo guild = GetGuildInfo();
        return guild.GuildId == -1 && guild.GuildName.empty() ? L("unknown_guild") : guild.GuildName;
    }
    case PARAMETER_TYPE_STRING: return GetStringValue();
    default: return "UNKNOWN";
    }
}

cPlayerMailMessage::cPlayerMailMessage(int id, int type, const cJson& parameters) : MessageId(id), MessageType(type) {
    if (parameters.is_array())
        for (const cJson& parameter : parameters) MessageParams.emplace_back(parameter);
}

std::string cPlayerMailMessage::AsString() const {
    return "Message ID: " + std::to_string(MessageId) + ", Type: " + Describe();
}

std::string cPlayerMailMessage::Describe() const {
    const auto text = [this](std::size_t index) { return index < MessageParams.size() ? MessageParams[index].AsString() : "?"; };
    const auto rank = [&](std::size_t index) { return L("player_guild_status_" + text(index)); };
    switch (MessageType) {
    case MESSAGE_GUILD_APPLICATION_RESPONSE:
        return "Guild application response -- Player " + text(1) + " to guild " + text(0) + ", Status: " + (text(2) == "1" ? "Accepted" : "Rejected");
    case MESSAGE_GUILD_INVITATION: return "Guild invitation -- Player " + text(1) + " to guild " + text(0);
    case MESSAGE_KICKED_FROM_GUILD: return "Kicked from guild -- Player " + text(1) + " from guild " + text(0);
    case MESSAGE_PLAYER_STATUS_CHANGED:
        return "Guild Status Changed -- Player " + text(1) + " in guild " + text(0) + " status changed from " + rank(2) + " to " + rank(3);
    case MESSAGE_FRIEND_REQUEST: return "Friend Request -- Player " + text(0) + " requesting friends with Player " + text(1);
    case MESSAGE_UNFRIEND_NOTIFICATION: return "Unfriend Notification -- Player " + text(0) + " unfriended Player " + text(1);
    case MESSAGE_BONUS_HONOR_EARNED: return "Bonus Honor Earned: " + text(1);
    case MESSAGE_TOTAL_HONOR_EARNED_FROM_WAR: return "Total Honor Earned From War: " + text(1) + ", Won War? " + text(2);
    case MESSAGE_TOURNAMENT_REWARDS: return "Rank " + text(0) + ", Pack Contents: " + text(1);
    case MESSAGE_TOURNAMENT_CANCELLED: return "Tournament Cancelled";
    default: return "--UNKOWN--";
    }
}
