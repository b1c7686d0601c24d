// Notices of the game server about guilds, friends and prizes. They grant nothing; the player answers some of them.
#pragma once
#include "cServerPlayerInfo.h"
#include "ePlayerMail.h"

struct cMessageParameter {
    explicit cMessageParameter(const cJson& slots) : Type(asInt(member(slots, 0))), Data(member(slots, 1)) {}

    int GetIntValue() const;                            // each throws for a parameter of another type
    cServerPlayerInfo GetPlayerValue() const;
    cGuildInfo GetGuildInfo() const;
    std::string GetStringValue() const;
    std::string AsString() const;

    int Type;
    cJson Data;
private:
    void Expect(ePlayerMailParameter type, const char* name) const;
};

struct cPlayerMailMessage {
    cPlayerMailMessage(int id, int type, const cJson& parameters);
    explicit cPlayerMailMessage(const cJson& slots) : cPlayerMailMessage(asInt(member(slots, 0)), asInt(member(slots, 1)), member(slots, 2)) {}
    std::string AsString() const;                       // for logs

    int MessageId, MessageType;
    std::vector<cMessageParameter> MessageParams;
private:
    std::string Describe() const;
};
