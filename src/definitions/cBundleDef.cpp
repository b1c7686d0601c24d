#include "cBundleDef.h"
#include "cGlobals.h"
#include "cTimeMgr.h"
#include "json.h"
#include <algorithm>

cBundleDef::cExtraData::cExtraData(const cJson& object) {
    cRecordReader(object, "ExtraData")
        .May("SetIcon", SetIcon)
        .May("BackgroundImage", BackgroundImage)
        .May("BundleNumber", BundleNumber);
}

cBundleDef::cMoment::cMoment(const cJson& text) : Text(asText(text)) {}

cBundleDef::cBundleDef(const cJson& object) : cPortalOffer(false) {
    constexpr std::string_view record = "cBundleDef";
    const cRecordReader reader(object, record);
    reader.Need("Identifier", Identifier)
        .Need("DisplayName", DisplayName)
        .NeedParsed("GemCount", GemCount)
        .Need("PurchaseOnlyOnce", PurchaseOnlyOnce)
        .Need("ExclusiveCardDefId", ExclusiveCardDefId)
        .Need("CardDefIds", CardDefIds)
        .Need("PackDefIds", PackDefIds)
        .Need("LimitedEdition", LimitedEdition);
    ReadOffer(object, record, {PRICE, VALUE_PRICE});
    reader.May("Enabled", Enabled)
        .May("SaleStartTimes", mSaleStarts)
        .May("SaleEndTimes", mSaleEnds)
        .May("Price1", Price1)
        .May("Price2", Price2)
        .Given("ExtraData", ExtraData);
    TellPortal(Prices);
}

void cBundleDef::RecalculateTimes() {
    for (std::vector<cMoment>* moments : {&mSaleStarts, &mSaleEnds})
        for (cMoment& moment : *moments) moment.Time = cTimeMgr::ParseDate(moment.Text);
}

std::int64_t cBundleDef::TimeAt(const std::vector<cMoment>& moments, int index) {
    return index >= 0 && std::size_t(index) < moments.size() ? moments[std::size_t(index)].Time : -1;
}
std::int64_t cBundleDef::GetSaleStartTime(int index) const { return TimeAt(mSaleStarts, index); }
std::int64_t cBundleDef::GetSaleEndTime(int index) const { return TimeAt(mSaleEnds, index); }

int cBundleDef::GetCurrentSaleIndex() const {
    const std::int64_t now = cGlobals::TimeMgr->CurrentTime();
    for (int i = 0; i < int(mSaleStarts.size()); ++i)
        if (GetSaleStartTime(i) <= now && now < GetSaleEndTime(i)) return i;
    return -1;
}

bool cBundleDef::HasBeenForSale() const {
    const std::int64_t now = cGlobals::TimeMgr->CurrentTime();
    return std::ranges::any_of(mSaleStarts, [now](const cMoment& start) { return start.Time <= now; });
}
