#pragma once
#include "cCardStoreDef.h"
#include "cardface/cmpDynamicCard.h"
#include "rdrKivoBase.h"

struct rPromoCardData : rKivoBase {
    rPromoCardData(const cCardStoreDef& card, std::function<void()> purchaseCallback) : CardDef(card), PurchaseCallback(std::move(purchaseCallback)) {}
    const cCardStoreDef& CardDef;
    const std::function<void()> PurchaseCallback;       // after each attempt
};

// A card that must be earned before it can be bought: a lock and its condition, then its prices.
class rdrPromoCard : public rdrKivoBase {
public:
    static constexpr int RDR_WIDTH = 152, RDR_HEIGHT = 292;
    explicit rdrPromoCard(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrPromoCard"; }
    void CleanUp() override;
    double Width() const override { return Scale(RDR_WIDTH); }
    double Height() const override { return Scale(RDR_HEIGHT); }
    void UpdateData(const cKivoRow& row) override;
    void Update();                                      // as the player's purse and cards are now

private:
    void CreateButtons(const cCardStoreDef& offer);

    cQuorvansKivoFactory mUiFactory{*this};
    ui::Ref<cmpDynamicCard> mCard;
    ui::Ref<cKivoImage> mLock, mPaper;
    ui::Ref<cKivoLabel> mUnlockText;
    ui::Ref<cKivoVGroup> mButtons;
};
