/*
 * Leads a purchase from the click to the player's records. The first half checks the balance,
 * plays the till's sound and hands the item to the store manager, with popups for the question and
 * the refusals. The second half runs once a result is in: it thanks, counts opened packs, turns
 * cards into limited editions and saves. Callers join the two through the callback they pass, and
 * changes to the player's cards have to come before the save.
 */
#include "buying.h"
#include "cBundleDef.h"
#include "cDefDataMgr.h"
#include "cPackDef.h"
#include "cPlayerDataMgr.h"
#include "frame/cAchievementMgr.h"
#include "frame/cQuorvansSounds.h"
#include "frame/cSceneMgr.h"
#include "frame/cmpHeader.h"
#include "frame/shortcuts.h"
#include "iOnlineScreen.h"
#include "screens/collection/scenedataCollection.h"
#include "smartfox/cConnectionMgr.h"
#include "smartfox/clients/cZoneCraftingClient.h"

using Shop = cStoreMgr;

void buy(const std::string& item, int sound, Shop::cResultCB done, bool throwErrorOnFail) {
    // Who can't pay gets neither sound nor message, and done is not called, so a caller that waits
    // for it would wait in vain.
    if (!cGlobals::StoreMgr->CanPurchaseItemWithCurrency(item)) return;
    cKivoSounds::Play(sound);
    cGlobals::StoreMgr->PurchaseItem(item, std::move(done), throwErrorOnFail);
}

void showPriceChanged() {
    popups().CreateSimplePopup(L("store_singles_price_changed_title"), L("store_singles_price_changed_message"), "popup_icon_error", L("okay"));
}

void showOfferOver() {
    showMessage({.TitleText = L("store_feature_offer_expired_title"), .MessageText = L("store_feature_offer_expired_message"), .IconName = "popup_icon_error",
                 .CloseButton = true, .Buttons = {cSmallMessagePopupButtonData{L("okay")}}});
}

// The gems are only what the button shows. Whether the player can pay goes by the item's own
// price, looked up at the click and not when the question opens.
void askAndBuy(cSmallMessagePopupData question, int gems, const std::string& item, int sound, Shop::cResultCB done, bool throwErrorOnFail) {
    question.CloseButton = true;
    question.Buttons = {cSmallMessagePopupCurrencyButtonData{eCurrencyType::CURRENCY_TWO, gems, [=, done = std::move(done)] {
        popups().CloseGenericKivoComponentPopup();
        if (cGlobals::StoreMgr->CanPurchaseItemWithCurrency(item)) buy(item, sound, done, throwErrorOnFail);
        else popups().ShowNotEnoughGemsPopup();
    }}};
    showMessage(std::move(question));
}

void buyForMoney(const std::string& item, std::function<void(const cJson&)> bought) {
    cKivoSounds::Play(cQuorvansSounds::STORE_PURCHASE);
    // Any result but OK takes the overlay away and goes no further: bought hears of success alone.
    cGlobals::StoreMgr->PurchasePremiumItem(item, [=](const std::string& result, const cJson& data) {
        onlineScreen().HideProcessingOverlay();
        if (result == Shop::PURCHASE_OK) bought(data);
    });
}

static void thank(const char* titleKey, const std::string& message, const std::string& icon = "popup_icon_save_deck", double iconScale = 1) {
    // Thanks wait their turn in the queue rather than replace a popup that is still open.
    popups().QueueGenericKivoComponentPopup(ui::New<cmpSmallMessagePopup>(cSmallMessagePopupData{
        .TitleText = L(titleKey), .MessageText = message, .IconName = icon, .CloseButton = true,
        .Buttons = {cSmallMessagePopupButtonData{L("okay"), nullptr, cQuorvansUiConstants::BUTTON_SIZE_60_150_GREEN}}, .IconScale = Scale(iconScale)}));
    popups().ShowNextPopup();
}

void showThanks(const char* titleKey, const char* messageKey, const std::string& icon, double iconScale) { thank(titleKey, L(messageKey), icon, iconScale); }

void showWaitingPopups() {
    popups().ShowNextPopup();
    cGlobals::AchievementMgr->ShowNextAchievementPopup();
}

void countOpenedPacks(const std::vector<int>& packs) {
    cGlobals::Header->Update();
    // A pack that is listed twice counts twice: {4, 4, 7} adds three. The save comes after the
    // loop, once for all of them.
    for (const int pack : packs) {
        player().AddPlayerStatistic(ePlayerStatistics::PACKS_OPENED, 1);
        player().UpdateCardsCollectedStat(game().GetPackDef(pack).ExpansionId);
    }
    player().SavePlayerData();
    server().ZoneCraftingClient.SendUpdateCraftingData();
}

bool makeLimitedEdition(const std::vector<int>& cards) {
    bool hasChanged = false;
    for (const int card : cards) {
        // Cards that the player lacks are skipped, so the bought ones must have reached his
        // collection before this runs. Nothing is saved here; that is left to the caller.
        if (player().NumberOfCardOwned(card) == 0 || player().IsLimitedEditionCard(card)) continue;
        player().ConvertToLimitedEdition(card);
        hasChanged = true;
    }
    return hasChanged;
}

// ---- bundles

void askAndBuyBundle(const cBundleDef& bundle, Shop::cResultCB done) {
    askAndBuy({.TitleText = L("store_special_bundle_confirm_purchase_popup_title"), .SubtitleText = L(bundle.Identifier + "_name"),
               .MessageText = L("store_special_bundle_confirm_purchase_popup_message"), .IconName = "popup_icon_save_deck"},
              bundle.Price2, Shop::Item(Shop::ITEM_TYPE_GEM_SPECIAL_BUNDLE, bundle.Identifier), cQuorvansSounds::STORE_PURCHASE,
              [done = std::move(done)](const std::string& result, const cJson& data) {
                  // done hears of this refusal too, after the popup has been asked for, and so it
                  // must not be empty.
                  if (result == Shop::PURCHASE_FAILED_REMOTE_ERROR) showOfferOver();        // the sale has ended behind the question
                  done(result, data);
              }, false);
}

void thankForBundle(const cBundleDef& bundle) {
    std::string cards;
    // No comma stands before the first name: two cards give "A, B", which then takes the place of
    // [cards] in the message.
    for (const int card : bundle.CardDefIds) cards += (cards.empty() ? "" : ", ") + game().GetCardDef(card).CardNameLocalized();
    thank("store_special_bundle_purchase_popup_title", replaceFirst(L("store_special_bundle_purchase_with_currency_popup_message"), "[cards]", cards));
}

void keepPurchase(const std::string& item) {
    // Unlocks are checked after the item is recorded and before the save, so that what the
    // purchase unlocks is saved with it.
    player().AddPurchaseItem(item);
    player().CheckAllCardUnlocks();
    player().SavePlayerData();
    cGlobals::Header->Update();
}

void ownBundle(const cBundleDef& bundle) {
    if (bundle.LimitedEdition) {
        // Converted first, because keepPurchase does the saving. The exclusive card is a field
        // apart from the bundle's list, and an id of 0 or less means that there is none.
        makeLimitedEdition(bundle.CardDefIds);
        if (bundle.ExclusiveCardDefId > 0) makeLimitedEdition({bundle.ExclusiveCardDefId});
    }
    keepPurchase(bundle.Identifier);
}

void goToMarket() { cSceneMgr::GetInstance().ShowScene(SCENE_TYPE_COLLECTION, std::make_shared<scenedataCollection>(true)); }
