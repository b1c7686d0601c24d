/*
 * Reads a tournament credit offer and lists its real-money price for the running portal.
 */
#include "cTournamentCreditStoreDef.h"
#include "json.h"

cTournamentCreditStoreDef::cTournamentCreditStoreDef(const cJson& object) : cPortalOffer(true) {
    constexpr std::string_view record = "cTournamentCreditPackDef";
    cRecordReader(object, record)
        .Need("TournamentCreditAmount", TournamentCreditAmount)
        .Need("BonusGemAmount", BonusGemAmount)
        .Need("ShowMostPopularFlag", ShowMostPopularFlag)
        .Need("ShowBestValueFlag", ShowBestValueFlag)
        .Need("Price1", Price1)
        .Need("Price2", Price2);
    ReadOffer(object, record, {PRICE});
    // The identifier is derived, so 500 credits give "creditpack_500"; TellPortal skips offers
    // without one, so this must come first.
    Identifier = "creditpack_" + std::to_string(TournamentCreditAmount);
    TellPortal(Prices);
}
