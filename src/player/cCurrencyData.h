// The balances, as the servers' replies carry them. The client never sends one back.
#pragma once
#include "json.h"

struct cCurrencyData {
    static constexpr int EXPECTED_VERSION = 2;
    explicit cCurrencyData(const cJson& saved);         // throws for another version

    int CurrencyOne = 0, CurrencyTwo = 0;               // coins, gems
    int EnergyCurrent = 0, EnergyMax = 0;
    std::int64_t EnergyTimestamp = 0;                   // server time at which the running period began
    int Version = EXPECTED_VERSION;
    int TournamentCredits = 0;
};
