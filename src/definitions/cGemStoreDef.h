// Gems for real money.
#pragma once
#include "cPortalOffer.h"

struct cGemStoreDef : public cPortalOffer {
    explicit cGemStoreDef(const cJson& object);
    int GetPortalSalePrice() const;
    int BaseGemCount() const;                           // one portal gives more of them
    int GemAmount() const { return BaseGemCount() + BonusGemCount; }
    bool IsOnSale() const { return SalePercent > 0; }

    bool Enabled = false;
    int SalePercent = 0, BonusGemCount = 0, GemScale = 0;
    bool SpecialPack = false;                           // buying it uncovers the packs that are
    bool HiddenUntilSpecial = false;
    bool ShowMostPopularFlag = false;

private:
    int mBaseGemCount = 0, mDotcomBonusGemCount = 0;
};
