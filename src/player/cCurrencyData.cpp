/*
 * Reads the balances from a saved array by position, in either the two-number form or the longer,
 * versioned one.
 */
#include "cCurrencyData.h"
#include "cGameError.h"
#include "cTimeMgr.h"
#include "json.h"

cCurrencyData::cCurrencyData(const cJson& saved) : CurrencyOne(asInt(member(saved, 0))), CurrencyTwo(asInt(member(saved, 1))) {
    // The energy and the credits stay 0 here, and Version keeps its default, so there is nothing
    // to compare.
    if (saved.size() == 2) return;                      // the oldest form
    const cJson& energy = member(saved, 2);
    EnergyCurrent = asInt(member(energy, 0));
    EnergyMax = asInt(member(energy, 1));
    EnergyTimestamp = asTime(member(energy, 2));
    Version = asInt(member(saved, 3));
    if (Version != EXPECTED_VERSION)
        throw cGameError("Currency version mismatch.", {{"expected", EXPECTED_VERSION}, {"version", Version}});
    TournamentCredits = asInt(member(saved, 4));
}
