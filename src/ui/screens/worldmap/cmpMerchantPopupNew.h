#pragma once
#include "cEvent.h"
#include "campaign.h"
#include "cmpCampaignPopup.h"

// A merchant with one thing to sell. Once it is sold he is away until his next offer; when an offer ends, he leaves.
class cmpMerchantPopupNew : public cmpCampaignPopup {
public:
    // The place's record has the offer already, and keeps it up to date.
    cmpMerchantPopupNew(const cWorldMap& map, const cWorldMapNode& node, const cMapNodeData& offer, std::function<void()> closedCB = nullptr);
    std::string_view ClassName() const override { return "cmpMerchantPopupNew"; }

private:
    enum eCurrency { COINS = 1, GEMS = 2 };             // as the server counts them here
    const cMapNodeData& Offer() const { return *recordOf(mMapDef, mNodeDef).NodeData; }
    void CreateItem();
    ui::Ref<cKivoComponent> CreateBuyButtons();
    void Update();
    void SecondTickCB();
    void Arrived() override;
    void CloseClickedCB();
    void PurchaseItem(eCurrency currency);

    const cWorldMap& mMapDef;
    const cWorldMapNode& mNodeDef;
    const cMerchantItemData& mItem;
    const std::function<void()> mClosedCB;
    const ui::Ref<cKivoImage> mPanel;
    ui::Ref<cKivoComponent> mPicture, mBuyButtons, mOkayButton;
    ui::Ref<cKivoImage> mSoldOut;
    ui::Ref<cKivoLabel> mSpeech, mConfirmLine, mTimeLine;
    bool mHasArrived = false, mIsLeaving = false;
    cListener mSecondPassed;
};
