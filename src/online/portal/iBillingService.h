// The device's own store, where there is one. Its answers come later, through the callbacks.
#pragma once
#include <functional>
#include <string>
#include <vector>

class iBillingService {
public:
    virtual ~iBillingService() = default;
    struct cItemDetails { std::string ItemId, Price; };
    struct cPurchase { std::string ItemId, DeveloperPayload, PurchaseData, Signature; };

    virtual void Start(const std::string& publicKey) = 0;
    virtual void LoadItemDetails(const std::vector<std::string>& itemIds) = 0;
    virtual void Purchase(const std::string& itemId, const std::string& developerPayload) = 0;
    virtual void Consume(const std::string& itemId) = 0;
    virtual void LoadOwnedPurchases() = 0;              // those not consumed yet

    std::function<void(const std::vector<cItemDetails>&)> OnItemDetails;        // empty when they cannot be had
    std::function<void(const std::string& purchaseData, const std::string& signature)> OnPurchased;
    std::function<void()> OnPurchaseFailed;
    std::function<void(const std::vector<cPurchase>&)> OnOwnedPurchases;
};
