#include "buying.h"
#include "frame/cPopupMgr.h"

void buy(const std::string& item, int sound, cStoreMgr::cResultCB done) {
    if (!cGlobals::StoreMgr->CanPurchaseItemWithCurrency(item)) return;
    cKivoSounds::Play(sound);
    cGlobals::StoreMgr->PurchaseItem(item, std::move(done));
}

void showPriceChanged() {
    cPopupMgr::GetInstance().CreateSimplePopup(L("store_singles_price_changed_title"), L("store_singles_price_changed_message"), "popup_icon_error", L("okay"));
}

void askAndBuy(cSmallMessagePopupData question, int gems, const std::string& item, int sound, cStoreMgr::cResultCB done) {
    question.CloseButton = true;
    question.Buttons = {cSmallMessagePopupCurrencyButtonData{eCurrencyType::CURRENCY_TWO, gems, [item, sound, done = std::move(done)] {
        cPopupMgr& popups = cPopupMgr::GetInstance();
        popups.CloseGenericKivoComponentPopup();
        if (cGlobals::StoreMgr->CanPurchaseItemWithCurrency(item)) buy(item, sound, done);
        else popups.ShowNotEnoughGemsPopup();
    }}};
    showMessage(std::move(question));
}
