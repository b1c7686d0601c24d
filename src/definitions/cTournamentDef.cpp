/*
 * Reads tournaments and their payout tables from JSON. Payouts nest: a payout definition maps a
 * number of rounds to a round payout, which maps a rank to its prize. A caller follows the two
 * lookups in that order and gets null where there is no entry. Pack prizes may be relative to the
 * released sets, and packForPrize resolves them at the time of the call.
 */
#include "cTournamentDef.h"
#include "cDefDataMgr.h"
#include "cExpansionDef.h"
#include "cGameError.h"
#include "cGlobals.h"
#include "cRecordReader.h"
#include "json.h"

namespace {

// The pointer leads into the table itself, so it is valid only as long as that entry exists.
template<class Def> const Def* find(const std::map<int, Def>& table, int key) {
    const auto found = table.find(key);
    return found == table.end() ? nullptr : &found->second;
}

} // namespace

cTournamentPackRules::cTournamentPackRules(const cJson& object) {
    cRecordReader(object, "PackRules").Need("PackDefIds", PackDefIds);
}

cTournamentDef::cTournamentDef(eTournamentType type, const cJson& object) : Type(type) {
    const cRecordReader reader(object, "cTournamentDef");
    reader.Need("DefId", DefId)
        .Need("RegisterDurationMinutes", RegisterDurationMinutes)
        .Need("AcquireCardsDurationMinutes", AcquireCardsDurationMinutes)
        .Need("DeckBuildingDurationMinutes", DeckBuildingDurationMinutes)
        .Need("PreMatchDurationMinutes", PreMatchDurationMinutes)
        .Need("MaxBattleLengthDurationMinutes", MaxBattleLengthDurationMinutes)
        .Need("PostBattleDurationMinutes", PostBattleDurationMinutes)
        .Need("MinPlayers", MinPlayers)
        .Need("MaxPlayers", MaxPlayers)
        .Need("DeckRuleDefId", DeckRuleDefId);
    // A constructed tournament ignores PackRules even when the record has it; for other types the
    // key is optional.
    if (type != eTournamentType::CONSTRUCTED) reader.May("PackRules", PackRules);
    if (type == eTournamentType::DRAFT) {
        // A draft without the key costs 0, while other types keep the -1 from the header.
        EntryCostGemsKeepCards = 0;
        reader.May("EntryCostGemsKeepCards", EntryCostGemsKeepCards);
    }
}

const cDeckRules& cTournamentDef::DeckRules() const { return cGlobals::GameData->GetDeckRule(DeckRuleDefId); }

cTournamentRankPayoutDef::cTournamentRankPayoutDef(const cJson& object) {
    std::string type;
    const cRecordReader reader(object, "cTournamentRankPayoutDef");
    reader.Need("Rank", Rank).Need("PayoutType", type);
    // The type decides how PayoutData is read: a list of pack entries here, a single number for
    // credits. The match is exact, so "packs" in small letters throws.
    if (type == "PACKS") {
        reader.Need("PayoutData", PackDefIds);
    } else if (type == "TOURNAMENT_CREDITS") {
        PayoutType = PAYOUT_TYPE_TOURNAMENT_CREDITS;
        reader.Need("PayoutData", TournamentCreditAmount);
    } else {
        throw cGameError("Invalid Tournament Rank Payout type: " + type);
    }
}

std::optional<int> packForPrize(int entry) {
    if (entry > 0) return entry;
    // Goes from the newest set back, and the short circuit keeps sets without packs from being
    // counted. With -1, the first selling set raises entry to 0 and the second one matches, giving
    // its last pack. If the sets run out first, there is no result.
    for (const cExpansionDef* set : cGlobals::GameData->GetReleasedExpansionDefsSortedByNewest())
        if (!set->PacksForSale.empty() && entry++ == 0) return set->PacksForSale.back();
    return {};
}

cTournamentRoundPayoutDef::cTournamentRoundPayoutDef(const cJson& object) {
    std::vector<cTournamentRankPayoutDef> payouts;
    cRecordReader(object, "cTournamentRoundPayoutDef").Need("NumberOfRounds", NumberOfRounds).Need("RankPayouts", payouts);
    // The rank is copied beforehand because the payout is moved into the map before the message
    // could need it. A second payout for the same rank stops loading.
    for (cTournamentRankPayoutDef& payout : payouts)
        if (const int rank = payout.Rank; !RankPayoutDefs.emplace(rank, std::move(payout)).second)
            throw cGameError("Round payout def already has a payout for rank " + std::to_string(rank));
}

const cTournamentRankPayoutDef* cTournamentRoundPayoutDef::GetPayoutForRank(int rank) const {
    return find(RankPayoutDefs, rank);
}

cTournamentPayoutDef::cTournamentPayoutDef(const cJson& object) {
    std::vector<cTournamentRoundPayoutDef> payouts;
    cRecordReader(object, "cTournamentPayoutDef").Need("DefId", DefId).Need("RoundPayouts", payouts);
    // The same rule one level up: a number of rounds may occur only once.
    for (cTournamentRoundPayoutDef& payout : payouts)
        if (const int rounds = payout.NumberOfRounds; !RoundPayoutDefs.emplace(rounds, std::move(payout)).second)
            throw cGameError("Payout def already has a payout for number of rounds " + std::to_string(rounds));
}

const cTournamentRoundPayoutDef* cTournamentPayoutDef::GetPayoutForNumberOFRound(int rounds) const {
    return find(RoundPayoutDefs, rounds);
}
