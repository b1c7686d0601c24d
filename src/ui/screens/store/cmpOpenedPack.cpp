#include "cmpOpenedPack.h"
#include "cDefDataMgr.h"
#include "cFeaturedPackDef.h"
#include "cPlayerDataMgr.h"
#include "cardface/cCardCache.h"
#include "frame/cArrowMgr.h"
#include "frame/cQuorvansSounds.h"
#include "frame/cTutorialMgr.h"
#include "frame/cTutorialSequenceMgr.h"
#include "frame/shortcuts.h"
#include "popups/editDeck.h"
#include "rdrDropFromPack.h"

using Look = cQuorvansUiConstants;

cmpOpenedPack::cmpOpenedPack(cOpenedPackData data) : cmpCardReveal(data.ClosedCB), mData(std::move(data)) {
    constexpr double BANNER_ABOVE = 50, PANEL_BELOW = 65;
    mPackImage = mUiFactory.CreateImage(0, 0, mData.Pack.Image, {}, CENTRED);
    mPackImage->visible = IsPack();
    mPackImage->AddChildComponent(mSlash);              // and fades with it
    const double height = AddTiles(), middle = mMainContainer->Height() / 2;
    AddBanner(middle - height / 2 - Scale(BANNER_ABOVE));
    AddPanel(middle + height / 2 + Scale(PANEL_BELOW));
    if (mData.ShowEditDeckButton)
        mEditDeckButton = mUiFactory.CreateQuorvansButton(0, 0, Look::BUTTON_SIZE_60_150_GREEN, [this](cComponentData&) { EditDeck(); },
            L("store_open_pack_edit_deck"), {.fontSizeOverride = Scale(24)},
            {.bottom = Scale(10), .hAlign = eKivoHAlign::RIGHT, .mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK,
             .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "edit_deck", .right = Scale(10), .vAlign = eKivoVAlign::BOTTOM, .visible = false});
    ShowPopupCB = [this] { Show(); };
}

// ---- what it held

double cmpOpenedPack::AddTiles() {
    constexpr double GAP = 10;
    struct cTile { int Card = -1; ui::Ref<cKivoComponent> Drop{}; };
    std::vector<std::vector<cTile>> rows(std::size_t(std::max(1, mData.Pack.DisplayRows)));
    const std::size_t columns = std::size_t(std::max(1, mData.Pack.DisplayCols));
    for (std::size_t i = 0; i < std::min(mData.CardDefIds.size(), rows.size() * columns); ++i) rows[i / columns].push_back({mData.CardDefIds[i]});
    if (const auto drops = player().GetNextPackDrops()) {
        const bool hasStone = drops->StoneDefId != -1 && drops->StoneAmount != -1, hasEssence = drops->EssenceDefId != -1 && drops->EssenceAmount != -1;
        const std::size_t last = rows.size() - 1, stoneRow = hasEssence && last > 0 ? last - 1 : last;
        if (hasStone) rows[stoneRow].push_back({-1, ui::New<rdrStoneFromPack>(drops->StoneDefId, drops->StoneAmount)});
        if (hasEssence) rows[last].push_back({-1, ui::New<rdrEssenceFromPack>(drops->EssenceDefId, drops->EssenceAmount)});
    }

    const double width = std::ceil(Scale(cCardCache::CARD_WIDTH) * mData.CardScale / 100), height = std::ceil(Scale(cCardCache::CARD_HEIGHT) * mData.CardScale / 100);
    const double gap = Scale(GAP), all = double(rows.size()) * (height + gap) - gap;
    for (std::size_t row = 0; row < rows.size(); ++row)
        for (std::size_t i = 0; i < rows[row].size(); ++i) {
            const cTile& tile = rows[row][i];
            const ui::Point middle{mMainContainer->Width() / 2 + (double(i) - double(rows[row].size() - 1) / 2) * (width + gap),
                                   (mMainContainer->Height() - all + height) / 2 + double(row) * (height + gap)};
            if (tile.Drop) {
                AddTile(tile.Drop, middle);
                continue;
            }
            mHasEpicOrBetterCard = mHasEpicOrBetterCard || game().GetCardDef(tile.Card).Rarity >= eRarities::EPIC;
            AddCard(tile.Card, mData.CardScale, false, middle);
        }
    return all;
}

void cmpOpenedPack::AddBanner(double middle) {
    constexpr double SIDES = 30;
    auto banner = mUiFactory.CreateImage(0, 0, "heroinfo_header", {}, {.hAlign = eKivoHAlign::CENTER, .mouseEnabled = false});
    banner->y = middle - banner->Height() / 2;
    banner->filters = {Look::GetColorMatrixFilter(mData.Pack.BannerColour, 2), Look::DropShadow};
    mUiFactory.CreateLabelIn({banner->x + Scale(SIDES), banner->y, banner->Width() - Scale(2 * SIDES), banner->Height()}, Look::LabelStyleHeaderKelmScot, Scale(36),
        {.text = IsPack() ? L("pack_" + std::to_string(mData.Pack.DefId) + "_name") : L("exclusive_card_title"), .textAlign = ui::TextStyle::Centre},
        {.mouseEnabled = false});
}

// ---- what comes next

void cmpOpenedPack::AddPanel(double middle) {
    const bool isInRow = mData.PackNumber != 0 && mData.PackCount != 0;
    cKivoGroup::cElements row;
    std::string heading;
    if (cTutorialMgr::IsBuyingPacks() || mData.WayOn) {
        row = CollectionRow();
        if (isInRow) heading = replaceFirst(replaceFirst(L("store_opened_pack_multipack"), "[currentPack]", std::to_string(mData.PackNumber)),
                                            "[totalPacks]", std::to_string(mData.PackCount));
    } else if (mData.OfferAnother) {
        row = BuyRow();
        heading = L("store_opened_pack_buy_another_button");
    }
    if (row.empty()) return;
    cKivoGroup::cElements column;
    if (!heading.empty()) column.push_back(mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleBodyKelmScot, Scale(22), {.text = heading}, {.hAlign = eKivoHAlign::CENTER}));
    column.push_back(mUiFactory.CreateHGroup(0, 0, std::move(row), Scale(6), {.hAlign = eKivoHAlign::CENTER}));
    mBuyMoreComponent = mUiFactory.CreateImage(0, 0, "bonus_paper", {}, {.hAlign = eKivoHAlign::CENTER, .visible = false});
    mBuyMoreComponent->y = middle - mBuyMoreComponent->Height() / 2;
    mBuyMoreComponent->AddChildComponent(mUiFactory.CreateVGroup(0, 0, std::move(column), 0, CENTRED));
}

cKivoGroup::cElements cmpOpenedPack::CollectionRow() {
    constexpr double LABEL_WIDTH = 156;
    cKivoGroup::cElements row;
    const bool isInRow = mData.PackNumber != 0 && mData.PackCount != 0;
    if (!isInRow || !mData.ShowEditDeckButton)
        row.push_back(mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleBodyKomika, Scale(17),
            {.maxTextWidth = int(Scale(LABEL_WIDTH)), .text = L("store_opened_pack_in_collection"), .textAlign = ui::TextStyle::Centre, .verticalSpacing = Scale(-5)},
            {.vAlign = eKivoVAlign::CENTER}));
    const cOpenedPackData::cWayOn way = mData.WayOn.value_or(cOpenedPackData::cWayOn{L("okay"), Look::BUTTON_SIZE_44_146_GREEN});
    row.push_back(mUiFactory.CreateQuorvansButton(0, 0, way.ImageName, [this](cComponentData&) { SlideAway(); }, way.Text, {.fontSizeOverride = Scale(24)},
        {.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "next", .vAlign = eKivoVAlign::CENTER}));
    return row;
}

cKivoGroup::cElements cmpOpenedPack::BuyRow() {
    int coins = mData.Pack.Price1(), gems = mData.Pack.Price2();
    if (const cFeaturedPackDef* offer = mData.IsFeatured ? game().FeaturedPackDef() : nullptr) {
        coins = offer->Price1 > 0 ? offer->Price1 : -1;
        gems = offer->Price2 > 0 ? offer->Price2 : -1;
    }
    cKivoGroup::cElements row;
    const auto add = [&](int price, eCurrencyType currency, const char* name, bool isEnabled, const char* reason) {
        if (price == -1) return;
        const auto clicked = [this, reason, price, isForCoins = currency == eCurrencyType::CURRENCY_ONE](cComponentData&) {
            if (!isForCoins || player().CurrencyOne() >= price) Report(reason);         // some may have been spent since
        };
        row.push_back(mUiFactory.CreateQuorvansPurchaseButton(Look::BUTTON_SIZE_44_146, clicked, currency, price,
            {.fontSizeOverride = Scale(26), .labelAlignRight = true}, {.enabled = isEnabled, .name = name}));
    };
    add(coins, eCurrencyType::CURRENCY_ONE, "buy_another_coins", player().CurrencyOne() >= coins, CLOSED_BUY_COIN);
    add(gems, eCurrencyType::CURRENCY_TWO, "buy_another_gems", true, CLOSED_BUY_PREMIUM);
    return row;
}

// ---- the moment itself

void cmpOpenedPack::Show() {
    timer().After(this, Reveal(), [this] { ShowControls(); });
}

void cmpOpenedPack::ShowControls() {
    const double fade = IsPack() ? 1 : 0;
    if (mBuyMoreComponent) mBuyMoreComponent->visible = !mPurchasePackTutorial;
    if (mEditDeckButton) mEditDeckButton->visible = true;
    mCloseButton->visible = mData.ShowCloseButton;
    if (mPurchasePackTutorial && mEditDeckButton) {
        constexpr double FROM_LEFT = 180;
        cGlobals::ArrowMgr->PointAt(*mEditDeckButton, {0, mEditDeckButton->Height() / 2}, FROM_LEFT);
    }
    timer().Animate(mPackImage, fade).To<&ui::Node::alpha>(0).Done(Bind([this] {
        mPackImage->visible = false;                    // or it would still be tapped
        if (mHasEpicOrBetterCard) cKivoSounds::Play(cQuorvansSounds::STORE_PACK_OPENED_RARE_CARD);
    }));
}

void cmpOpenedPack::EditDeck() {
    popups().CloseGenericKivoComponentPopup();
    if (cTutorialSequenceMgr::IsRunning()) cGlobals::TutorialSequenceMgr->ActionComplete();
    else chooseDeckToEdit();
}

void cmpOpenedPack::StartPurchaseSilverPackSequence() {
    mPurchasePackTutorial = true;
    mCloseButton->SetEnabled(false);
}
