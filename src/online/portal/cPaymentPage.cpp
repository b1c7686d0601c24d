/*
 * Starts a payment on the web page and, once the page reports success, asks the mailbox for the
 * purchase and hands the answer to the waiting callback.
 */
#include "cPaymentPage.h"
#include "WebAddress.h"
#include "cWebPage.h"
#include "iOnlineScreen.h"

cPaymentPage::cPaymentPage(cPortalSyncService& service) : mService(service) {
    if (!IsThere()) return;
    cWebPage::Page->Callbacks["paypalPaymentComplete"] = [this](const cJson& arguments) {
        if (!asFlag(member(arguments, 0))) return onlineScreen().ShowPaymentFailed();
        mService.CheckMailboxForPurchases([this](const cServiceResult& result) {
            // Emptied before it is called, so a second report finds nothing to call, and the
            // callback itself can start a new purchase without losing it.
            if (const auto callback = std::exchange(mPurchaseCB, nullptr)) callback(result);
        });
    };
}

bool cPaymentPage::IsThere() { return bool(cWebPage::Page); }

void cPaymentPage::Purchase(const std::string& identifier, cPortalInst::cResultCB callback) {
    if (!IsThere()) return callback({.result = std::string(cServiceResult::FAILED)});
    mPurchaseCB = std::move(callback);
    cWebPage::Page->Call("dg.startFlow", {cWebPage::ServerPathAddress + "/paypal.php?itemId=" + ui::FormText(identifier) +
                                          "&playerId=" + std::to_string(cGlobals::AuthPlayerId)});
}
