/*
 * Declares the portal that buys through the device's store, and the service command that confirms
 * such a purchase. Billing is shared by all instances and may be empty; price requests and
 * purchases fall back or fail without it.
 */
#pragma once
#include "cEmailPortalInst.h"
#include "iBillingService.h"

class cIOSSyncService : public cEmailSyncService {
public:
    cIOSSyncService() : cEmailSyncService("cQuorvansIpadSyncService") {}
    void AndroidPurchaseInAppItem(const std::string& identifier, const std::string& purchaseData, const std::string& signature, cAnswered done);
};

// The portal of this build: purchases go through the device's store.
class cIOSPortalInst : public cEmailPortalInst {
public:
    static inline std::string StoreKey;                 // a setting
    static inline std::unique_ptr<iBillingService> Billing;                     // none where the device has no store

    explicit cIOSPortalInst(const cJson& options = nullptr)
        : cEmailPortalInst(options, std::make_unique<cIOSSyncService>(), "portal_dotcom_price") {}
    void Initialize() override;

    void GetPremiumItemsCost(const std::vector<std::string>& identifiers, std::function<void(const cPriceList&)> callback) override;
    void ClearGetPremiumItemsCostCallback() override { mPriceCB = nullptr; }
    void PurchasePremiumItem(const std::string& identifier, cResultCB callback) override;
    bool HasTill() const override { return bool(Billing); }
    void LoadOwnedPurchases() override;

protected:
    using cEmailPortalInst::cEmailPortalInst;

private:
    // The cast holds only while mService is a cIOSSyncService or derived from it. A subclass that
    // hands its own service to the inherited constructors has to keep to that.
    cIOSSyncService& Store() { return static_cast<cIOSSyncService&>(*mService); }
    void ItemDetailsLoaded(const std::vector<iBillingService::cItemDetails>& details);
    void Confirm(const iBillingService::cPurchase& purchase);
    void AnswerPurchase(const std::string& identifier, const cServiceResult& result);

    // Empty when nobody waits for prices.
    std::function<void(const cPriceList&)> mPriceCB;
    std::map<std::string, std::string> mStoreIds;       // the store's item to our identifier, of the last price request
    // Noted for the purchase under way, since the store's success event names neither.
    std::string mPurchaseIdentifier, mStoreItemId;
    cResultCB mPurchaseCB;
};
