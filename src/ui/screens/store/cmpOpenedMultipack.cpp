#include "cmpOpenedMultipack.h"
#include "cDefDataMgr.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;

cmpPackSequence::cmpPackSequence(std::vector<cOpenedPackData> packs, bool mayWait, std::function<void()> closedCB)
    : mPacks(std::move(packs)), mMayWait(mayWait), mClosedCB(std::move(closedCB)) {
    ShowNextOpenPack();
}

void cmpPackSequence::ShowNextOpenPack() {
    if (mCurrentPack >= mPacks.size()) return Close();
    cOpenedPackData pack = mPacks[mCurrentPack];
    pack.ClosedCB = [this, hold = ui::Ref<cmpPackSequence>(this)](const std::string&) {     // the popup may outlive the parent
        ++mCurrentPack;
        ShowNextOpenPack();
    };
    const auto popup = ui::New<cmpOpenedPack>(std::move(pack));
    if (mMayWait && mCurrentPack == 0 && popups().IsShowingPopup()) popups().QueueGenericKivoComponentPopup(popup);
    else popups().ShowGenericKivoComponentPopup(popup, true);
}

void cmpPackSequence::Close() {
    const ui::Ref<cmpPackSequence> hold = this;
    if (!mPacks.empty()) popups().CloseGenericKivoComponentPopup();
    const auto closed = std::exchange(mClosedCB, nullptr);
    Remove();
    CleanUp();
    if (closed) closed();
}

static cOpenedPackData packOf(std::vector<int> cards, int packDefId, std::size_t index, std::size_t count) {
    return {.CardDefIds = std::move(cards), .Pack = game().GetPackDef(packDefId), .ShowEditDeckButton = false, .ShowCloseButton = false,
            .PackNumber = int(index) + 1, .PackCount = int(count), .WayOn = {{L("store_opened_multipack_next"), Look::BUTTON_SIZE_44_146}}};
}
static cOpenedPackData::cWayOn lastWayOn() { return {L("store_opened_multipack_close"), Look::BUTTON_SIZE_44_146_GREEN}; }

static std::vector<cOpenedPackData> packsOf(const std::vector<std::vector<int>>& cards, const cMultipackDef& multipack, bool isLastWithDeck) {
    std::vector<cOpenedPackData> packs;
    const std::vector<int>& ids = multipack.PackDefIds;
    for (std::size_t i = 0; i < std::min(ids.size(), cards.size()); ++i) packs.push_back(packOf(cards[i], ids[i], i, ids.size()));
    if (packs.empty()) return packs;
    packs.back().WayOn = lastWayOn();
    packs.back().ShowEditDeckButton = isLastWithDeck;
    return packs;
}

cmpOpenedMultipack::cmpOpenedMultipack(const std::vector<std::vector<int>>& cardsFromPacks, const cMultipackDef& multipack, std::function<void()> closedCB)
    : cmpPackSequence(packsOf(cardsFromPacks, multipack, !closedCB), false, closedCB) {}

static std::vector<cOpenedPackData> packsOf(const cBundleDef& bundle, const cJson& contents) {
    std::vector<cOpenedPackData> packs;
    const std::vector<int>& ids = bundle.PackDefIds;
    for (std::size_t i = 0; i < ids.size(); ++i) packs.push_back(packOf(asInts(member(member(contents, "CardsFromPacks"), i)), ids[i], i, ids.size()));
    if (bundle.ExclusiveCardDefId <= 0) return packs;
    const cPackDef noPack(cJson{{"DefId", cmpOpenedPack::NO_PACK}, {"Image", "packframe_1"}, {"Price1", 0}, {"Price2", 0}, {"PredefinedCards", cJson::array()},
        {"CardChances", cJson::array()}, {"DisplayRows", 1}, {"DisplayCols", 1}, {"BannerColour", "0x105DDD"}, {"ExpansionId", 0}, {"PackIndex", -1},
        {"ExpansionsToPullFrom", cJson::array()}, {"Quorvans", cJson::array()}, {"UseFixedPrice", false}});
    packs.push_back({.CardDefIds = {asInt(member(contents, "ExclusiveCard"))}, .Pack = noPack, .ShowCloseButton = false, .WayOn = lastWayOn(),
                     .CardScale = eCardScale::CARD_SCALE_FULLSIZE});
    return packs;
}

cmpOpenedBundle::cmpOpenedBundle(const cBundleDef& bundle, const cJson& contents, std::function<void()> closedCB)
    : cmpPackSequence(packsOf(bundle, contents), true, std::move(closedCB)) {}
