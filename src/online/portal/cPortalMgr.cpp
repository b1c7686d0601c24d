#include "cPortalMgr.h"
#include "cArmorPortalInst.h"
#include "cDotcomPortalInst.h"
#include "cFacebookPortalInst.h"
#include "cIOSPortalInst.h"
#include "cKongregatePortalInst.h"
#include "cNewgroundsPortalInst.h"
#include "cPortalOffer.h"
#include "cR2gamesPortalInst.h"
#include "cYahooPortalInst.h"
#include "cZevuPortalInst.h"

template<class Portal> static std::unique_ptr<cPortalInst> make(const cJson& options) { return std::make_unique<Portal>(options); }

static const std::map<std::string_view, std::unique_ptr<cPortalInst> (*)(const cJson& options)> PORTALS{
    {cPortalMgr::PORTAL_ARMOR, make<cArmorPortalInst>},
    {cPortalMgr::PORTAL_CHINA_WEB, make<cChinaWebPortalInst>},
    {cPortalMgr::PORTAL_DOTCOM, make<cDotcomPortalInst>},
    {cPortalMgr::PORTAL_FACEBOOK, make<cFacebookPortalInst>},
    {cPortalMgr::PORTAL_IPAD, make<cIOSPortalInst>},
    {cPortalMgr::PORTAL_KONGREGATE, make<cKongregatePortalInst>},
    {cPortalMgr::PORTAL_MINICLIP, make<cMiniclipPortalInst>},
    {cPortalMgr::PORTAL_NEWGROUNDS, make<cNewgroundsPortalInst>},
    {cPortalMgr::PORTAL_R2GAMES, make<cR2gamesPortalInst>},
    {cPortalMgr::PORTAL_YAHOO, make<cYahooPortalInst>},
    {cPortalMgr::PORTAL_ZEVU, make<cZevuPortalInst>}};

void cPortalMgr::Initialize(std::string type, const cJson& options) {
    if (mPortal) return;
    mPortalType = std::move(type);
    if (mPortalType == PORTAL_STEAM) return;            // it has no portal of its own yet
    const auto portal = PORTALS.find(mPortalType);
    if (portal == PORTALS.end()) throw cGameError("cPortalMgr: Misconfigured portal!");
    Initialize(mPortalType, portal->second(options));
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

bool cPortalMgr::HasEmailAccounts() const {
    const std::set<std::string_view> types{PORTAL_CHINA_WEB, PORTAL_DOTCOM, PORTAL_IPAD, PORTAL_MINICLIP, PORTAL_STEAM};
    return types.contains(mPortalType);
}
