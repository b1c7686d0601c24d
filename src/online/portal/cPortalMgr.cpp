#include "cPortalMgr.h"
#include "cIOSPortalInst.h"
#include "cPortalOffer.h"

void cPortalMgr::Initialize(std::string type) {
    if (mPortal) return;
    if (type != PORTAL_IPAD) throw cGameError("cPortalMgr: Misconfigured portal!");
    Initialize(std::move(type), std::make_unique<cIOSPortalInst>());
}

void cPortalMgr::Initialize(std::string type, std::unique_ptr<cPortalInst> portal) {
    mPortalType = std::move(type);
    cPortalListings::PortalType = mPortalType;
    mPortal = std::move(portal);
    mPortal->Initialize();
    cPortalListings::LocalizePrice = [this](int price) { return mPortal->LocalizePrice(price); };
}

cPortalInst& cPortalMgr::Portal() const {
    if (!mPortal) throw cGameError("There is no portal yet");
    return *mPortal;
}
