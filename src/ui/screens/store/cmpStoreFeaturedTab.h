#pragma once
#include "cEvent.h"
#include "cmpStorePage.h"
#include "frame/cOwnPopup.h"
#include "json.h"

struct cBundleDef;
class rdrStoreProduct;

// The offers of the week, and bundles for real money. Identifiers of the former name the time at which the week ends, so that
// nobody pays for another offer than the one that he saw.
class cmpStoreFeaturedTab : public cmpStorePage {
public:
    cmpStoreFeaturedTab();
    std::string_view ClassName() const override { return "cmpStoreFeaturedTab"; }

private:
    void Shown() override;
    void PricesReceived() override { CreateBundles(); }
    void RefreshWhenOver();
    void SetFeaturedData(const cJson& data);
    void CreateOffer();
    ui::Ref<cKivoComponent> CreateMarketAd();
    void CreateBundles();

    std::string Item(const char* type);                 // of an offer of the week
    void PurchaseSpecialCard(bool withCoins);
    void PurchaseFeaturedPack(bool withCoins);
    void FeaturedPackPurchased(int packDefId, const std::string& result, const cJson& cards);
    void OpenedPackPopupClosedCB(const std::string& reason);
    void ShowFeatureExpiredPopup(const cJson& data);
    void PurchaseBundle(const cBundleDef& bundle);

    cListener mSecondPassed;
    std::int64_t mFeaturedDataExpireTime = 0;           // of the offer that the player has tried to buy; 0: none yet
    bool mIsRefreshing = false;
    cOwnPopup mOpenedPack, mQuestion;                   // the latter: whether to buy the offer
    ui::Ref<cKivoHGroup> mFeaturedRow;                 // none while the next week is asked for
    ui::Ref<rdrStoreProduct> mOffer;
    ui::Ref<cKivoHGrid> mBundleGrid;
};
