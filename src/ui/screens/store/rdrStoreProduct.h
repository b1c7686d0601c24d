#pragma once
#include "cPackDef.h"
#include "cKivoContainer.h"
#include "frame/cQuorvansKivoFactory.h"

// Something to buy: its picture, which says what is inside, and a button for each currency. It sells nothing itself.
class rdrStoreProduct : public cKivoContainer {
public:
    using cPurchaseCB = std::function<void(bool withCoins)>;
    virtual void Update();                              // after each change of the player's coins

protected:
    static constexpr double BUTTON_HEIGHT = 44;
    struct cProduct { int DefId, Coins, Gems; };        // -1: not for sale
    rdrStoreProduct(ui::Point size, double buttonsAbove, const cProduct& product, cPurchaseCB purchaseCB);
    void ShowPack(const std::string& texts, const std::string& image, int id, double scale = .6);
    void Show(const ui::Ref<cKivoComponent>& picture) { mContent->AddChildComponentAt(picture, 0); }
    ui::Ref<cKivoImage> mCoins, mGems;                  // either may be missing
    cQuorvansKivoFactory mUiFactory{*this};

private:
    const int mPrice;
    const ui::Ref<cKivoContainer> mContent;
};

class rdrExpansionPack : public rdrStoreProduct {
public:
    static constexpr double RDR_WIDTH = 146, RDR_HEIGHT = 229;
    rdrExpansionPack(const cPackDef& pack, cPurchaseCB purchaseCB);
    std::string_view ClassName() const override { return "rdrExpansionPack"; }
    void Update() override;
    int PackDefId() const { return mPackDefId; }
    void OfferForFree();                                // in a lesson

private:
    const int mPackDefId;
    bool mIsFree = false, mIsPulsing = false;
};

class rdrMultipack : public rdrStoreProduct {
public:
    static constexpr double RDR_WIDTH = 146, RDR_HEIGHT = 256;
    rdrMultipack(const cMultipackDef& multipack, cPurchaseCB purchaseCB);
    std::string_view ClassName() const override { return "rdrMultipack"; }
};
