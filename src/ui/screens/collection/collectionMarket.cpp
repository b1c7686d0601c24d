// The collection as a market: every card of a set, for the price that it has today.
#include "cDefDataMgr.h"
#include "cPlayerDataMgr.h"
#include "cTimeMgr.h"
#include "frame/cQuorvansSounds.h"
#include "frame/cmpHeader.h"
#include "frame/shortcuts.h"
#include "sceneCollection.h"
#include "screens/store/buying.h"
#include "screens/store/cmpSingleCardPurchasePopup.h"
#include "smartfox/cConnectionMgr.h"
#include "smartfox/clients/cZonePlayerClient.h"

using Look = cQuorvansUiConstants;

static constexpr int CORE_SET = 0;                      // its cards cost coins, all others gems
static cZonePlayerClient& zone() { return server().ZonePlayerClient; }

// The box for owned copies is made before the cards, because their mouse-over callbacks write into
// its label. Prices may come at once or later; until there is a grid, UpdateFilters does nothing.
void sceneCollection::OpenMarket() {
    cGlobals::Header->SetCollectionStoreMode(true);
    CreateFilterButtons();
    CreateOwnedCopiesBox();
    GetGemShopCards();
    mSecondPassed = cGlobals::TimeMgr->SecondPassed.Listen(Bind([this] { ShopRefreshCB(); }));
}

// ---- prices

void sceneCollection::GetGemShopCards() {
    const cDynamicStoreData* prices = zone().GemShopPriceDataForExpansion(mSelectedExpansion);
    // Prices already here are used while they last, without asking again. The expiry must lie in
    // the future: one equal to the current time already counts as over.
    if (prices && prices->ExpiryTime > cGlobals::TimeMgr->CurrentTime()) return OnGetGemShopCards();
    AskForPrices();
}

// Asks without looking at the prices at hand. CardPurchasedCB needs that, since a changed price
// can show up before the old list has expired.
void sceneCollection::AskForPrices() {
    zone().SendGetGemShopCards(mSelectedExpansion).Then(Bind([this] { OnGetGemShopCards(); }));
}

void sceneCollection::OnGetGemShopCards() {
    constexpr int ROWS = 2;
    constexpr double ABOVE_CENTRE = 20, H_GAP = 6, V_GAP = 15;
    // Reads the prices of the set selected now, not of the one asked for. If he asks for set 2 and
    // moves on to set 3, the answer for 2 finds nothing for 3 and stops, or draws the prices of 3
    // if they are known.
    const cDynamicStoreData* prices = zone().GemShopPriceDataForExpansion(mSelectedExpansion);
    if (!prices) return;                                // those of a set that he has left meanwhile
    // An open purchase question may show a price from the old list, so it goes before the new
    // cards appear.
    mQuestion.Close();
    cGlobals::Header->SetCollectionStoreMode(true);     // until there are others
    auto rows = std::make_shared<std::vector<cKivoRow>>();
    for (const int card : prices->GetCardDefIds())
        rows->push_back(std::make_shared<rCollectionStoreCardData>(card, mSelectedExpansion == CORE_SET ? eCurrencyType::CURRENCY_ONE : eCurrencyType::CURRENCY_TWO,
            prices->GetCardCost(card), [this](const rCollectionStoreCardData& row) { PurchaseCard(row); },
            [this](const rCollectionStoreCardData& row) { ShowCopiesOwned(row.DefId); }));
    CreateGrid(RendererClass<rdrCollectionStoreCardLarge>(), std::move(rows), ROWS, ABOVE_CENTRE, H_GAP, V_GAP);
}

void sceneCollection::ShopRefreshCB() {
    const std::int64_t refresh = zone().GemShopRefreshTime;
    // Checked each second; -1 never starts anything. With a refresh time of 1000, nothing happens
    // at 999 and from 1000 on GetGemShopCards decides whether the known prices still hold.
    if (refresh != -1 && refresh <= cGlobals::TimeMgr->CurrentTime()) GetGemShopCards();
}

// ---- buying

void sceneCollection::PurchaseCard(const rCollectionStoreCardData& offer) {
    cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
    showMessage({.TitleText = L("collections_purchase_card_title"), .SubtitleText = game().GetCardDef(offer.DefId).CardNameLocalized(),
                 .MessageText = L("collections_purchase_card_message"), .CardIconId = offer.DefId, .CloseButton = true,
                 .Buttons = {cSmallMessagePopupCurrencyButtonData{offer.CurrenyType, offer.Cost,
                     Bind([this, card = offer.DefId, price = offer.Cost] { PurchaseCardConfirmedCB(card, price); })}}});
    mQuestion.Adopt();
}

void sceneCollection::PurchaseCardConfirmedCB(int card, int price) {
    popups().CloseGenericKivoComponentPopup();
    const bool isForCoins = mSelectedExpansion == CORE_SET;
    // The item carries the price he agreed to, along with the card. Its type follows the same rule
    // as the currency of the rows: the core set for coins, others for gems.
    const std::string item = cStoreMgr::Item(isForCoins ? cStoreMgr::ITEM_TYPE_CORE_SINGLE_CARD : cStoreMgr::ITEM_TYPE_SINGLE_CARD_PREMIUM, card, price);
    if (cGlobals::StoreMgr->CanPurchaseItemWithCurrency(item))
        cGlobals::StoreMgr->PurchaseItem(item, Bind([this, card](const std::string& result, const cJson&) { CardPurchasedCB(card, result); }));
    else if (isForCoins) popups().CreateSimplePopup(L("need_more_coins_popup_title"), L("need_more_coins_popup_message"), "gift_coin200", L("okay"));
    else popups().ShowNotEnoughGemsPopup();
}

void sceneCollection::CardPurchasedCB(int card, const std::string& result) {
    // A changed price is reported and the list fetched again, but nothing is bought on his behalf.
    // This result then leaves at the next test, like any other failure.
    if (result == cStoreMgr::PURCHASE_FAILED_PRICE_CHANGED) {
        showPriceChanged();
        AskForPrices();
    }
    if (result != cStoreMgr::PURCHASE_OK) return;
    cKivoSounds::Play(cQuorvansSounds::STORE_PURCHASE);
    // Brings the count in the footer up to date, which otherwise changes only when the pointer
    // enters a card.
    ShowCopiesOwned(card);
    showBoughtCard(card);
}

// ---- how many he has of the card under his finger

void sceneCollection::CreateOwnedCopiesBox() {
    constexpr double SCALE_X = .6, SCALE_Y = .5, RIGHT = 55, BOTTOM = 5;
    auto box = mFooter->AddChildComponent(mUiFactory.CreateQuorvansButton(0, 0, "cointoss_messagebox", nullptr, "",
        {.bitmapDataScaleX = SCALE_X, .bitmapDataScaleY = SCALE_Y},
        {.bottom = Scale(BOTTOM), .hAlign = eKivoHAlign::RIGHT, .name = "copies", .right = Scale(RIGHT), .vAlign = eKivoVAlign::BOTTOM}));
    const cKivoOptions inRow{.vAlign = eKivoVAlign::CENTER};
    auto text = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleBodyKomika, Scale(30), {.text = L("collections_store_you_own")}, inRow);
    cQuorvansKivoFactory::FitLabel(*text, Scale(112));
    mOwnedCardsLabel = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleGoldKelmScot, Scale(24), {}, inRow);
    mOwnedCardsGroup = box->AddChildComponent(ui::New<cKivoHGroup>(cKivoGroup::cElements{text, mOwnedCardsLabel}, Scale(10)));
    mOwnedCardsGroup->SetAlignmentProperties({.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER});
}

void sceneCollection::ShowCopiesOwned(int card) {
    mOwnedCardsLabel->SetText(std::to_string(player().NumberOfCardOwned(card)));
    // A number such as 10 after 9 changes the width of the group, so it has to be centred again.
    mOwnedCardsGroup->UpdatePosition();
}
