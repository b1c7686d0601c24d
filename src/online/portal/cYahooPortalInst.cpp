#include "cYahooPortalInst.h"
#include "cWebPage.h"

void cYahooPortalInst::PurchasePremiumItem(const std::string& identifier, cResultCB callback) {
    if (!HasTill()) return cVouchedPortalInst::PurchasePremiumItem(identifier, std::move(callback));
    mPurchaseCB = std::move(callback);
    mService.initYahooPurchase(identifier, [this](const cServiceResult& result) {
        if (result.result != cServiceResult::OK) return;
        mPurchaseData = member(result.data, "purchaseParams");
        cWebPage::Page->Callbacks["stepTwoPurchaseCB"] = [this](const cJson&) {
            mService.CheckMailboxForPurchases(mPurchaseData, [this](const cServiceResult& mailbox) { AnswerPurchase(mailbox); });
        };
        cWebPage::Page->Call("purchaseYahoo", {asText(member(mPurchaseData, "name")), asText(member(mPurchaseData, "price")),
                                               asText(member(result.data, "orderid"))});
    });
}
