#pragma once
#include "cEvent.h"
#include "cSearchPattern.h"
#include "frame/cDropDownMenu.h"
#include "frame/cOwnPopup.h"
#include "frame/sceneBase.h"
#include "rdrCollectionCardLarge.h"
#include "scenedataCollection.h"

class cKivoTextInput;
struct cExpansionDef;

// All cards of a set: those that the player has, to be made foils or scrapped; or, as the market, those that he can buy
// today.
class sceneCollection : public sceneBase {
public:
    explicit sceneCollection(std::shared_ptr<scenedataCollection> data);
    std::string_view ClassName() const override { return "sceneCollection"; }
    void CleanUp() override;

private:
    void CreateGrid(const cRendererClass&, cKivoRows rows, int rowCount, double aboveCentre, double hGap, double vGap);

    // ---- to be looked through
    void OpenBrowser();
    void CreateCardsDisplay();
    void CreateButtons();
    void CardSelectedCB(cComponentData&);
    void ClearSelection();
    void UpdateDetailsDisplay();
    template <class Popup> void ShowPopupOfSelected();
    void RedrawSelected();                              // the player's copies have changed

    // ---- the market
    void OpenMarket();
    void CreateOwnedCopiesBox();
    void GetGemShopCards();
    void AskForPrices();
    void OnGetGemShopCards();
    void ShopRefreshCB();
    void PurchaseCard(const rCollectionStoreCardData&);
    void PurchaseCardConfirmedCB(int card, int price);
    void CardPurchasedCB(int card, const std::string& result);
    void ShowCopiesOwned(int card);

    // ---- what is shown of it
    void CreateFilterButtons();
    ui::Ref<cDropDownMenu> CreateMenu(const char* name, const std::string& label, cKivoRows, cKivoCB changeCB);
    bool IsSetListed(const cExpansionDef&) const;
    void SetFilterChangedCB(const std::string& name, const std::string& label);
    void UpdateFilters();
    bool DoesCardMatchFilters(const cCardDef&) const;
    bool DoesSearchFind(const cCardDef&) const;

    const bool mIsShopMode;
    ui::Ref<cKivoContainer> mCardArea, mFooter;
    ui::Ref<cKivoSwapGrid> mCardGrid;
    int mSelectedExpansion = 0;

    std::vector<ui::Ref<cDropDownMenu>> mMenus;
    ui::Ref<cKivoTextInput> mSearchField;
    std::string mSetFilter, mCardTypeFilter, mQuorvanFilter, mQuorvanAllianceFilter, mRarityFilter;     // "": all
    std::string mSearched;
    cSearchPattern mSearchPattern{""};
    bool mHideUnownedCards = false;

    ui::Ref<rdrCollectionCardLarge> mCurrentlySelectedCard;
    std::shared_ptr<rCollectionCardData> mSelectedRow;
    ui::Ref<cKivoImage> mFoilButton, mScrapButton, mNotEnoughNote;

    ui::Ref<cKivoLabel> mOwnedCardsLabel;
    ui::Ref<cKivoHGroup> mOwnedCardsGroup;
    cOwnPopup mQuestion;                                // whether to buy at a price of this list
    cListener mSecondPassed;
};
