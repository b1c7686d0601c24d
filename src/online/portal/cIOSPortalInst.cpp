/*
 * Sells items through the device's store. Initialize connects the store's events; a purchase goes
 * to the store, then through Confirm to the game's service, is consumed, and its mailbox reply
 * ends in AnswerPurchase. Purchases that the store still holds take the same path from Confirm on.
 * One price request and one purchase are tracked at a time, in mPriceCB and mPurchaseCB.
 */
#include "cIOSPortalInst.h"
#include "cPlayerDataMgr.h"
#include "cPortalOffer.h"
#include "iOnlineScreen.h"

void cIOSSyncService::AndroidPurchaseInAppItem(const std::string& identifier, const std::string& purchaseData, const std::string& signature,
                                               cAnswered done) {
    ExecuteSyncCommand("AndroidPurchaseInAppItem", {cGlobals::AuthPlayerId, cGlobals::AuthToken, identifier, purchaseData, signature},
                       std::move(done), {.CanRetry = true});
}

void cIOSPortalInst::Initialize() {
    cEmailPortalInst::Initialize();
    if (!Billing) return;
    // The handlers are set before Start, so an event that comes at once finds them.
    Billing->OnItemDetails = [this](const auto& details) { ItemDetailsLoaded(details); };
    Billing->OnPurchased = [this](const std::string& purchaseData, const std::string& signature) {
        onlineScreen().HideProcessingOverlay();
        // The event brings only data and signature, so item and identifier are those that
        // PurchasePremiumItem noted.
        Confirm({mStoreItemId, mPurchaseIdentifier, purchaseData, signature});
    };
    Billing->OnPurchaseFailed = [] {
        onlineScreen().HideProcessingOverlay();
        Billing->LoadOwnedPurchases();                  // it may have been paid for all the same
    };
    Billing->OnOwnedPurchases = [this](const std::vector<iBillingService::cPurchase>& purchases) {
        for (const auto& purchase : purchases) Confirm(purchase);
    };
    Billing->Start(StoreKey);
}

void cIOSPortalInst::GetPremiumItemsCost(const std::vector<std::string>& identifiers, std::function<void(const cPriceList&)> callback) {
    if (!Billing) return cPortalInst::GetPremiumItemsCost(identifiers, std::move(callback));
    if (mPriceCB) std::exchange(mPriceCB, nullptr)({});             // whoever asked before waits no longer
    mPriceCB = std::move(callback);
    // The reverse map is built anew for each request, to translate the store's reply back.
    // Identifiers without a store item are left out and get no price.
    mStoreIds.clear();
    std::vector<std::string> items;
    for (const std::string& identifier : identifiers)
        if (const auto item = cPortalListings::ProductIdToStoreKitId.find(identifier); item != cPortalListings::ProductIdToStoreKitId.end()) {
            items.push_back(item->second);
            mStoreIds[item->second] = identifier;
        }
    Billing->LoadItemDetails(items);
}

void cIOSPortalInst::ItemDetailsLoaded(const std::vector<iBillingService::cItemDetails>& details) {
    cPriceList prices;
    for (const auto& item : details)
        if (const auto identifier = mStoreIds.find(item.ItemId); identifier != mStoreIds.end())
            prices[identifier->second] = {item.Price, item.Price};
    // Taken out before the call, so it runs once even if details come again. It is empty after
    // ClearGetPremiumItemsCostCallback.
    if (const auto callback = std::exchange(mPriceCB, nullptr)) callback(prices);
}

void cIOSPortalInst::PurchasePremiumItem(const std::string& identifier, cResultCB callback) {
    const auto item = cPortalListings::ProductIdToStoreKitId.find(identifier);
    if (!Billing || item == cPortalListings::ProductIdToStoreKitId.end()) return callback({.result = std::string(cServiceResult::FAILED)});
    mPurchaseIdentifier = identifier;
    mStoreItemId = item->second;
    mPurchaseCB = std::move(callback);
    onlineScreen().ShowProcessingOverlay();
    // The identifier travels with the purchase; Confirm expects it in DeveloperPayload.
    Billing->Purchase(mStoreItemId, identifier);
}

void cIOSPortalInst::LoadOwnedPurchases() {
    if (Billing) Billing->LoadOwnedPurchases();
}

void cIOSPortalInst::Confirm(const iBillingService::cPurchase& purchase) {
    // Item and identifier are copied, since the purchase is only a reference and may be gone when
    // the answer comes.
    Store().AndroidPurchaseInAppItem(purchase.DeveloperPayload, purchase.PurchaseData, purchase.Signature,
        [this, item = purchase.ItemId, identifier = purchase.DeveloperPayload](const cServiceResult& result) {
            if (result.result != cServiceResult::OK) return;        // it stays with the store until the next attempt
            // Consumed only after the service has accepted the purchase. In the other order a
            // failed confirmation could not be repeated, because the store would no longer hold
            // it.
            if (!item.empty()) Billing->Consume(item);
            mService->CheckMailboxForPurchases([this, identifier](const cServiceResult& mailbox) { AnswerPurchase(identifier, mailbox); });
        });
}

void cIOSPortalInst::AnswerPurchase(const std::string& identifier, const cServiceResult& result) {
    // Only the purchase that the screen started may end its wait, not an older one that is
    // confirmed in the meantime.
    if (mPurchaseCB && identifier == mPurchaseIdentifier) return std::exchange(mPurchaseCB, nullptr)(result);
    if (result.result != cServiceResult::OK) return;
    // Paid for on an earlier day, and no screen waits for it: the player gets it now all the same.
    cGlobals::PlayerDataMgr->UpdateVipData(member(result.data, "vipData"));
    cGlobals::PlayerDataMgr->ProcessMailbox(member(result.data, "mailbox"), nullptr);
}
