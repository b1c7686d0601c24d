#include "cPortalMgr.h"
#include "cIOSPortalInst.h"
#include "cPortalOffer.h"

void cPortalMgr::Initialize(std::string type) {
    if (mPortal) return;
    mPortalType = std::move(type);
    if (mPortalType != PORTAL_IPAD) throw cGameError("cPortalMgr: Misconfigured portal!");
    cPortalListings::PortalType = mPortalType;
    mPortal = std::make_unique<cIOSPortalInst>();
    mPortal->Initialize();
    cPortalListings::LocalizePrice = [this](int price) { return mPortal->LocalizePrice(price); };
}

cPortalInst& cPortalMgr::Portal() const {
    if (!mPortal) throw cGameError("There is no portal yet");
    return *mPortal;
}
