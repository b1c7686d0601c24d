// Notices of the game server about guilds, friends and prizes. They grant nothing; the player answers some of them.
#pragma once
#include "cServerPlayerInfo.h"

struct cMessageParameter {
    enum eType { PARAMETER_TYPE_INT, PARAMETER_TYPE_PLAYER, PARAMETER_TYPE_GUILD, PARAMETER_TYPE_STRING };
    explicit cMessageParameter(const cJson& slots) : Type(asInt(member(slots, 0))), Data(member(slots, 1)) {}

    int GetIntValue() const;                            // each throws for a parameter of another type
    cServerPlayerInfo GetPlayerValue() const;
    cGuildInfo GetGuildInfo() const;
    std::string GetStringValue() const;
    std::string AsString() const;

    int Type;
    cJson Data;
private:
    void Expect(eType type, const char* name) const;
};

struct cPlayerMailMessage {
    enum eType {
        MESSAGE_GUILD_APPLICATION_RESPONSE = 1, MESSAGE_GUILD_INVITATION, MESSAGE_KICKED_FROM_GUILD, MESSAGE_PLAYER_STATUS_CHANGED,
        MESSAGE_FRIEND_REQUEST, MESSAGE_UNFRIEND_NOTIFICATION, MESSAGE_BONUS_HONOR_EARNED, MESSAGE_TOTAL_HONOR_EARNED_FROM_WAR,
        MESSAGE_WEEKLY_LADDER_REWARD, MESSAGE_TOTAL_COINS_EARNED_FROM_WAR, MESSAGE_TOURNAMENT_REWARDS, MESSAGE_TOURNAMENT_CANCELLED
    };
    cPlayerMailMessage(int id, int type, const cJson& parameters);
    std::string AsString() const;                       // for logs

    int MessageId, MessageType;
    std::vector<cMessageParameter> MessageParams;
private:
    std::string Describe() const;
};
