// The store's part that buys cards for decks.
#include "cStoreMgr.h"
#include "cServerErrors.h"
#include "smartfox/cConnectionMgr.h"

// The next purchase that the game server tells of, or refuses.
static cZonePlayerClient& awaitPurchase(cStoreMgr::cResultCB done) {
    // The client has one slot for each callback, so a second purchase begun before the answer
    // takes the first one's place, and the first done is not called.
    cZonePlayerClient& server = cGlobals::ConnectionMgr->ZonePlayerClient;
    // Either answer clears both slots, or a later error would still be taken for this purchase's.
    const auto forget = [&server] {
        server.OnErrorCB = nullptr;
        server.OnPurchaseCB = nullptr;
    };
    server.OnPurchaseCB = [forget, done](const cJson& details) {
        forget();
        done(cStoreMgr::PURCHASE_OK, details);
    };
    server.OnErrorCB = [forget, done](int error, char) {
        forget();
        // Only a changed price is reported to done. For other errors it is not called, and false
        // is returned.
        if (error != cServerErrors::ERROR_PRICE_CHANGED) return false;
        done(cStoreMgr::PURCHASE_FAILED_PRICE_CHANGED, nullptr);
        return true;
    };
    return server;
}

void cStoreMgr::PurchaseDeckEditorCards(const cCopies& cards, int gems, cResultCB done) const {
    awaitPurchase(std::move(done)).SendPurchaseDeckEditorCards(cards, gems);
}

void cStoreMgr::PurchaseMissingCards(const cDeckDef& deck, const cCopies& cards, int gems, cResultCB done) const {
    awaitPurchase(std::move(done)).SendPurchaseMissingCards(deck, cards, gems);
}
