#include "cIOSPortalInst.h"
#include "cConstants.h"
#include "cPlayerDataMgr.h"
#include "cPortalOffer.h"
#include "cUtils.h"
#include "iOnlineScreen.h"
#include "texts.h"

cIOSSyncService::cIOSSyncService() : cBaseAmfService("cQuorvansIpadSyncService") { mThrowAuthErrors = mThrowFailedErrors = false; }

std::string cIOSSyncService::PasswordDigest(const std::string& email, const std::string& password) {
    return sha256Hex(email + cIOSPortalInst::Settings.passwordSalt + password);
}

void cIOSSyncService::Login(const std::string& email, const std::string& password, cAnswered done) {
    ExecuteSyncCommand("Login", {email, PasswordDigest(email, password), cConstants::QUORVANS_CLIENT_VERSION}, std::move(done));
}
void cIOSSyncService::RegisterStage2(const std::string& verifyToken, cAnswered done) {
    ExecuteSyncCommand("RegisterStage2", {verifyToken, cConstants::QUORVANS_CLIENT_VERSION}, std::move(done));
}
void cIOSSyncService::RegisterStage3(const std::string& email, const std::string& password, const cJson& source, cAnswered done) {
    ExecuteSyncCommand("RegisterStage3", {email, PasswordDigest(email, password), source, cGlobals::GetRegisterData()}, std::move(done));
}
void cIOSSyncService::CheckIfUsernameExists(const std::string& displayName, cAnswered done) {
    ExecuteSyncCommand("CheckIfUsernameExists", {displayName}, std::move(done), {.CanRetry = true});
}
void cIOSSyncService::SendForgotPasswordEmail(const std::string& email, cAnswered done) {
    ExecuteSyncCommand("SendForgotPasswordEmail", {email}, std::move(done));
}
void cIOSSyncService::VerifyResetPassword(const std::string& resetToken, cAnswered done) {
    ExecuteSyncCommand("VerifyResetPassword", {resetToken}, std::move(done));
}
void cIOSSyncService::ResetPassword(const std::string& resetToken, const std::string& email, const std::string& newPassword, cAnswered done) {
    ExecuteSyncCommand("ResetPassword", {resetToken, PasswordDigest(email, newPassword)}, std::move(done));
}
void cIOSSyncService::CheckMailboxForPurchases(cAnswered done) {
    ExecuteSyncCommand("CheckMailboxForPurchases", {cGlobals::AuthPlayerId, cGlobals::AuthToken}, std::move(done), {.CanRetry = true});
}
void cIOSSyncService::AndroidPurchaseInAppItem(const std::string& identifier, const std::string& purchaseData, const std::string& signature,
                                               cAnswered done) {
    ExecuteSyncCommand("AndroidPurchaseInAppItem", {cGlobals::AuthPlayerId, cGlobals::AuthToken, identifier, purchaseData, signature},
                       std::move(done), {.CanRetry = true});
}

// ---- accounts

void cIOSPortalInst::Initialize() {
    mService = std::make_unique<cIOSSyncService>();
    ReadPageTokens();
    if (!Billing) return;
    Billing->OnItemDetails = [this](const auto& details) { ItemDetailsLoaded(details); };
    Billing->OnPurchased = [this](const std::string& purchaseData, const std::string& signature) {
        onlineScreen().HideProcessingOverlay();
        Confirm({mStoreItemId, mPurchaseIdentifier, purchaseData, signature});
    };
    Billing->OnPurchaseFailed = [] {
        onlineScreen().HideProcessingOverlay();
        Billing->LoadOwnedPurchases();                  // it may have been paid for all the same
    };
    Billing->OnOwnedPurchases = [this](const std::vector<iBillingService::cPurchase>& purchases) {
        for (const auto& purchase : purchases) Confirm(purchase);
    };
    Billing->Start(Settings.storeKey);
}

void cIOSPortalInst::ReadPageTokens() {
    const std::size_t question = PageAddress.find('?');
    for (const std::string& piece : split(std::string_view(PageAddress).substr(question == std::string::npos ? 0 : question + 1), '&')) {
        const std::size_t equals = piece.find('=');
        if (equals == std::string::npos) continue;
        const std::string key = piece.substr(0, equals), value = piece.substr(equals + 1);
        if (key == "verifyToken") mVerifyToken = value;
        if (key == "resetToken") mResetToken = value;
        if (key == "src_ad") mAdSource = value;
    }
}

void cIOSPortalInst::Login(cLoginCB callback) {
    mLoginCB = std::move(callback);
    if (!mResetToken.empty())
        return mService->VerifyResetPassword(mResetToken, [this](const cServiceResult& result) {
            if (result.result == cServiceResult::OK) onlineScreen().ShowResetPassword(mResetToken, toLower(asText(result.data)));
            else ShowLoginScreen(result.message);
        });
    if (!mVerifyToken.empty())
        return mService->RegisterStage2(mVerifyToken, [this](const cServiceResult& result) {
            if (result.result == cServiceResult::OK) onlineScreen().ShowVerifyAge(mVerifyToken, result.data);
            else ShowLoginScreen(result.message);
        });
    ShowLoginScreen();
}

void cIOSPortalInst::ShowLoginScreen(const std::string& errorMessage) { onlineScreen().ShowLogin(errorMessage, !mAdSource.empty()); }

void cIOSPortalInst::Register(const std::string& email, const std::string& password, cResultCB callback) {
    mService->RegisterStage3(email, password, nullptr, std::move(callback));
}

cJson cIOSPortalInst::GetPortalUserData() const {
    cJson data{{"source", nullptr}};
    if (!mAdSource.empty()) data["src_ad"] = mAdSource;
    return data;
}

// ---- real money

std::string cIOSPortalInst::LocalizePrice(int price) const { return replaceFirst(L("portal_dotcom_price"), "[price]", std::to_string(price)); }

void cIOSPortalInst::GetPremiumItemsCost(const std::vector<std::string>& identifiers, std::function<void(const cPriceList&)> callback) {
    if (!Billing) return cPortalInst::GetPremiumItemsCost(identifiers, std::move(callback));
    if (mPriceCB) std::exchange(mPriceCB, nullptr)({});             // whoever asked before waits no longer
    mPriceCB = std::move(callback);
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
    if (const auto callback = std::exchange(mPriceCB, nullptr)) callback(prices);
}

void cIOSPortalInst::PurchasePremiumItem(const std::string& identifier, cResultCB callback) {
    const auto item = cPortalListings::ProductIdToStoreKitId.find(identifier);
    if (!Billing || item == cPortalListings::ProductIdToStoreKitId.end()) return callback({.result = std::string(cServiceResult::FAILED)});
    mPurchaseIdentifier = identifier;
    mStoreItemId = item->second;
    mPurchaseCB = std::move(callback);
    onlineScreen().ShowProcessingOverlay();
    Billing->Purchase(mStoreItemId, identifier);
}

void cIOSPortalInst::LoadOwnedPurchases() {
    if (Billing) Billing->LoadOwnedPurchases();
}

void cIOSPortalInst::Confirm(const iBillingService::cPurchase& purchase) {
    mService->AndroidPurchaseInAppItem(purchase.DeveloperPayload, purchase.PurchaseData, purchase.Signature,
        [this, item = purchase.ItemId, identifier = purchase.DeveloperPayload](const cServiceResult& result) {
            if (result.result != cServiceResult::OK) return;        // it stays with the store until the next attempt
            if (!item.empty()) Billing->Consume(item);
            mService->CheckMailboxForPurchases([this, identifier](const cServiceResult& mailbox) { AnswerPurchase(identifier, mailbox); });
        });
}

void cIOSPortalInst::AnswerPurchase(const std::string& identifier, const cServiceResult& result) {
    if (mPurchaseCB && identifier == mPurchaseIdentifier) return std::exchange(mPurchaseCB, nullptr)(result);
    if (result.result != cServiceResult::OK) return;
    // Paid for on an earlier day, and no screen waits for it: the player gets it now all the same.
    cGlobals::PlayerDataMgr->UpdateVipData(member(result.data, "vipData"));
    cGlobals::PlayerDataMgr->ProcessMailbox(member(result.data, "mailbox"), nullptr);
}
