// The deck editor: cards that the player lacks, and what they cost.
#include "cDeckRules.h"
#include "cDefDataMgr.h"
#include "cTimeMgr.h"
#include "frame/cmpHeader.h"
#include "frame/firstVisit.h"
#include "frame/shortcuts.h"
#include "messages.h"
#include "sceneDeckManager.h"
#include "screens/store/buying.h"
#include "smartfox/cConnectionMgr.h"
#include "smartfox/clients/cZonePlayerClient.h"

static cZonePlayerClient& zone() { return server().ZonePlayerClient; }

static bool isMissing(const cmpDeckCards::cRow& row) { return row->Price > 0; }

// ---- the list of all cards

void sceneDeckManager::ShowUnownedCheckboxChanged(bool on) {
    ShowName();
    if (on) {
        if (isFirstVisit(eFeatureFlags::VIEWED_SHOP_DECK_EDITOR_POPUP))
            showMessage({.TitleText = L("deck_manager_show_unowned_help_title"), .MessageText = L("deck_manager_show_unowned_help_message"),
                         .MessageTextAlign = ui::TextStyle::Left, .IconName = "tip_check", .CloseButton = true, .Buttons = {closingButton(L("okay"))},
                         .MessageMaxTextWidth = Scale(310)});
        if (mGettingCardPrices) return;                 // their answer shows the list
        if (cGlobals::TimeMgr->CurrentTime() >= zone().DeckManagerCardExpireTime()) GetCardPrices();
        else DynamicPricesRetrieved();
        return;
    }
    if (std::ranges::any_of(mSelectedCards, isMissing) || std::ranges::any_of(mSideboardCards, isMissing)) {
        mCardBrowser->SetShowUnowned(true);
        showMessage({.TitleText = L("deck_manager_remove_unowned_cards_title"), .MessageText = L("deck_manager_remove_unowned_cards_message"),
                     .IconName = "popup_icon_save_deck",
                     .Buttons = {closingButton(L("yes"), Bind([this] { RemoveUnownedCardsFromCurrentDeck(); }), cQuorvansUiConstants::BUTTON_SIZE_54_135_GREEN),
                                 closingButton(L("no"), nullptr, cQuorvansUiConstants::BUTTON_SIZE_54_135)}});
        return;
    }
    mCardBrowser->ShowOwnedCards(mDeckRules);
}

void sceneDeckManager::GetCardPrices() {
    mGettingCardPrices = true;
    zone().SendGetDeckManagerCardPrices().Then(Bind([this] { DynamicPricesRetrieved(); }));
}

void sceneDeckManager::DynamicPricesRetrieved() {
    mGettingCardPrices = false;
    mQuestion.Close();
    if (!mCardBrowser->IsShowingUnowned()) return;
    mCardBrowser->ShowUnownedCards(mDeckRules);
    CardsChanged();                                     // at the new prices
}

void sceneDeckManager::SecondTickedCB() {
    const bool isOld = cGlobals::TimeMgr->CurrentTime() >= zone().DeckManagerCardExpireTime();
    if (isOld && !mGettingCardPrices && mCardBrowser->IsShowingUnowned()) GetCardPrices();
}

void sceneDeckManager::RemoveUnownedCardsFromCurrentDeck() {
    std::erase_if(mSelectedCards, isMissing);
    std::erase_if(mSideboardCards, isMissing);
    CardsChanged();
    SetSaveEnabled(true);
    mCardBrowser->SetShowUnowned(false);
}

// ---- what the deck lacks

void sceneDeckManager::UpdateDeckPrice() {
    if (!mCardBrowser->IsShowingUnowned() || mGettingCardPrices) return;
    std::map<int, int> used;                            // copies, by card: first in the deck, then in the sideboard
    mDeckCost = 0;
    for (const cRows* rows : {&mSelectedCards, &mSideboardCards})
        for (const cRow& row : *rows) {
            const bool isOwned = ++used[row->CardDefId] <= player().NumberOfCardOwned(row->CardDefId);
            row->Price = isOwned ? 0 : cmpCardBrowser::PriceOf(row->CardDefId);
            mDeckCost += row->Price;
        }
    mBuyWithGemsContainer->visible = mDeckCost > 0;
    dynamic_cast<cKivoLabel&>(*mBuyWithGemsButton->Find("cost")).SetText(std::to_string(mDeckCost));
}

void sceneDeckManager::BuyWithGemsClicked() {
    const auto confirmed = Bind([this] { ConfirmedPurchase(); });
    showMessage({.TitleText = L("deck_manager_confirm_buy_cards_title"), .MessageText = L("deck_manager_confirm_buy_cards_message"),
                 .IconName = "popup_icon_save_deck", .CloseButton = true,
                 .Buttons = {cSmallMessagePopupCurrencyButtonData{eCurrencyType::CURRENCY_TWO, mDeckCost, [confirmed] {
                     const auto buy = confirmed;        // closing ends the button
                     popups().CloseGenericKivoComponentPopup();
                     buy();
                 }}}});
    mQuestion.Adopt();
}

void sceneDeckManager::ConfirmedPurchase() {
    if (player().CurrencyTwo() < mDeckCost) return popups().ShowNotEnoughGemsPopup();
    std::map<int, int> missing;
    for (const cRows* rows : {&mSelectedCards, &mSideboardCards})
        for (const cRow& row : *rows)
            if (isMissing(row)) ++missing[row->CardDefId];
    cGlobals::StoreMgr->PurchaseDeckEditorCards({missing.begin(), missing.end()}, mDeckCost,
                                                Bind([this](const std::string& result, const cJson&) { PurchaseDeckCardsCallback(result); }));
}

void sceneDeckManager::PurchaseDeckCardsCallback(const std::string& result) {
    if (result == cStoreMgr::PURCHASE_FAILED_PRICE_CHANGED) {
        GetCardPrices();
        showPriceChanged();
    }
    if (result != cStoreMgr::PURCHASE_OK) return;
    cGlobals::Header->Update();
    CardsChanged();                                     // they are the player's now
    SaveDeckButtonClicked();                            // which may have something against the deck
    popups().QueueGenericKivoComponentPopup(ui::New<cmpSmallMessagePopup>(cSmallMessagePopupData{
        .TitleText = L("deck_manager_purchase_cards_success_title"), .MessageText = L("deck_manager_purchase_cards_success_message"),
        .IconName = "popup_icon_save_deck", .Buttons = {closingButton(L("okay"))}}));
    popups().ShowNextPopup();
}
