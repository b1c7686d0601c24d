#pragma once
#include "cPortalInst.h"
#include "cPortalSyncService.h"

// Sells for real money on a page of the web site. What was paid for comes by mailbox.
class cPaymentPage {
public:
    explicit cPaymentPage(cPortalSyncService& service);                         // the page may report to it from now on
    static bool IsThere();
    void Purchase(const std::string& identifier, cPortalInst::cResultCB callback);          // "FAILED" at once where there is no page

private:
    cPortalSyncService& mService;
    cPortalInst::cResultCB mPurchaseCB;                 // also kept while a payment has failed: the player may try again
};
