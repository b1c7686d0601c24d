#pragma once
#include "cKivoTextInput.h"
#include "frame/cmpPopup.h"
#include "json.h"

// A code of three groups for gems, coins, a card or packs.
class cmpRedeemPromoCode : public cmpPopup {
public:
    cmpRedeemPromoCode();
    std::string_view ClassName() const override { return "cmpRedeemPromoCode"; }

private:
    enum eReward { TAB_INDEX_COINS, TAB_INDEX_PACKS, TAB_INDEX_GEMS, TAB_INDEX_CARD };
    void CreateTabs();
    void SelectTab(int index);
    void CreateBoxes();
    static bool IsFull(const ui::Ref<cKivoTextInput>& box) { return box->Text().size() == GROUP_LENGTH; }
    void BoxChanged(std::size_t index);
    void Redeem();
    void ShowReward(const cJson& reward);

    static constexpr std::size_t GROUPS = 3, GROUP_LENGTH = 4;
    ui::Ref<cKivoImage> mPanel, mRedeemButton;
    std::vector<ui::Ref<cKivoContainer>> mTabs;
    std::array<ui::Ref<cKivoTextInput>, GROUPS> mBoxes;
    ui::Ref<cKivoLabel> mError;
    int mSelectedTab = TAB_INDEX_GEMS;
};
