/*
 * Turns an expansion record and its presale offer into fields and tells where the set stands in
 * its sale calendar. The constructor keeps the three dates as text; RecalculateTimes later turns
 * them into numbers, which State compares with the game clock. Until that has run the times are 0,
 * so State finds the set launched.
 */
#include "cExpansionDef.h"
#include "cBundleDef.h"
#include "cConstants.h"
#include "cDefDataMgr.h"
#include "cRecordReader.h"
#include "cTimeMgr.h"
#include "json.h"
#include <algorithm>

cExpansionPresaleBundleDef::cExpansionPresaleBundleDef(const cJson& object) {
    cRecordReader(object, "cExpansionPresaleBundleDef")
        .Need("Price2", Price2)
        .Need("CardAmounts", CardAmounts)
        .Need("Quorvans", Quorvans)
        .Need("BonusCards", BonusCards)
        .Need("DisplayRows", DisplayRows)
        .Need("DisplayCols", DisplayCols)
        .May("BonusTournamentCredits", BonusTournamentCredits);
}

cExpansionDef::cExpansionDef(const cJson& object) {
    cRecordReader(object, "cExpansionDef")
        .Need("Name", ExpansionName)
        .Need("DisplayNew", DisplayNew)
        .Need("ShowInCollection", ShowInCollection)
        .Need("ShowInPackStore", ShowInPackStore)
        .Need("ShowInSingleStore", ShowInSingleStore)
        .Need("ShowInDeckManager", ShowInDeckManager)
        .Need("GrantToBetaPlayers", GrantToBetaPlayers)
        .Need("DynamicallyPriceGems", DynamicallyPriceGems)
        .Need("ShowInDeckManagerUnowned", ShowInDeckManagerUnowned)
        .May("DefId", DefId)
        .May("HypeStartDateUtc", mHypeStartDateUtcString)
        .May("PresaleDateUtc", mPresaleDateUtcString)
        .May("LaunchDateUtc", mLaunchDateUtcString)
        .May("ShowInDynamicMarket", ShowInDynamicMarket)
        .May("PresaleBundle", PresaleBundle)
        .May("PacksForSale", PacksForSale)
        .May("MultipacksForSale", MultipacksForSale);
}

void cExpansionDef::RecalculateTimes() {
    // An empty date leaves its time as it was, at first 0. The texts are kept, so this may run
    // again when the time zone changes.
    const auto parse = [](const std::string& text, std::int64_t& time) {
        if (!text.empty()) time = cTimeMgr::ParseDate(text);
    };
    parse(mHypeStartDateUtcString, HypeStartDateUtc);
    parse(mPresaleDateUtcString, PresaleDateUtc);
    parse(mLaunchDateUtcString, LaunchDateUtc);
}

cExpansionDef::eState cExpansionDef::State() const {
    const std::int64_t now = cGlobals::TimeMgr->CurrentTime();
    // With presale at 100 and launch at 200, time 99 is coming soon, 100 to 199 is presale and 200
    // is normal. A set with only a launch date is in presale right up to it.
    if (now < PresaleDateUtc) return STATE_COMING_SOON;
    return now < LaunchDateUtc ? STATE_PRESALE : STATE_NORMAL;
}

// One bundle that has been for sale is enough. For a set of another name this is false without a
// bundle being looked up.
bool cExpansionDef::HasBeenSoldInBundles() const {
    const auto any = [](const auto& identifiers) {
        return std::ranges::any_of(identifiers, [](std::string_view id) { return cGlobals::GameData->GetSpecialBundleDef(id).HasBeenForSale(); });
    };
    const std::string name = toLower(ExpansionName);
    return (name == "arsenal" && any(cConstants::ALL_ARSENAL_BUNDLE_IDENTIFIERS)) || (name == "holiday" && any(cConstants::ALL_HOLIDAY_BUNDLE_IDENTIFIERS));
}
