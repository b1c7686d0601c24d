// What the server keeps of a player beside the record, which is the client's own and never looked into.
#pragma once
#include "cMailboxData.h"
#include "json.h"

struct cAccount {
    static constexpr int FIRST_COINS = 2500, FIRST_ENERGY = 20;

    int Id = 0;
    std::string Name;                                   // 3 to 16 of A-Z a-z 0-9 _ -

    // These rest as one JSON object, see Fields.
    int Flags = 0;                                      // of ePlayerFlags
    std::string Language = "eng";
    std::int64_t Registered = 0;
    int Coins = FIRST_COINS, Gems = 0, TournamentCredits = 0;
    int Energy = FIRST_ENERGY, EnergyMax = FIRST_ENERGY;
    std::int64_t EnergyTimestamp = 0;                   // when the running period began
    int LastMessage = 0;
    cJson Mailbox = cJson::array();                     // until the client confirms them: [id, type, parameters]

    // Energy comes by itself. The client counts the same way between two replies.
    void CatchUpEnergy(std::int64_t now);
    cJson CurrencyData() const;

    cJson Send(cMailboxMessageData::eType type, cJson parameters);      // puts it into the mailbox, too
    void Confirm(const std::vector<int>& messages);

    cJson State() const;
    void SetState(const cJson& state);

private:
    // The one list of what is stored. A store of an older server lacks some: those keep their first value.
    template<class Account, class Visitor> static void Fields(Account& account, Visitor&& visit);
};
