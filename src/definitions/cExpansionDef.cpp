#include "cExpansionDef.h"
#include "cGlobals.h"
#include "cRecordReader.h"
#include "cTimeMgr.h"
#include "json.h"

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
    const auto parse = [](const std::string& text, std::int64_t& time) {
        if (!text.empty()) time = cTimeMgr::ParseDate(text);
    };
    parse(mHypeStartDateUtcString, HypeStartDateUtc);
    parse(mPresaleDateUtcString, PresaleDateUtc);
    parse(mLaunchDateUtcString, LaunchDateUtc);
}

cExpansionDef::eState cExpansionDef::State() const {
    const std::int64_t now = cGlobals::TimeMgr->CurrentTime();
    if (now < PresaleDateUtc) return STATE_COMING_SOON;
    return now < LaunchDateUtc ? STATE_PRESALE : STATE_NORMAL;
}
