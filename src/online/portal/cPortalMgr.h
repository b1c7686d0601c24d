#pragma once
#include "cPortalInst.h"
#include "cSingle.h"

// Chooses the portal, once, and keeps it for the whole run of the program: whoever tells of another one before the game does
// decides.
class cPortalMgr : public cSingle<cPortalMgr> {
public:
    static constexpr std::string_view PORTAL_IPAD = "ipad", PORTAL_DOTCOM = "dotcom", PORTAL_MINICLIP = "miniclip", PORTAL_CHINA_WEB = "china_web",
        PORTAL_STEAM = "steam", PORTAL_ARMOR = "armor", PORTAL_NEWGROUNDS = "newgrounds", PORTAL_R2GAMES = "r2games", PORTAL_YAHOO = "yahoo",
        PORTAL_FACEBOOK = "facebook", PORTAL_KONGREGATE = "kongregate", PORTAL_ZEVU = "zevu";
    void Initialize(std::string type, const cJson& options = nullptr);          // throws for a type that has no portal
    void Initialize(std::string type, std::unique_ptr<cPortalInst> portal);
    bool HasPortal() const { return bool(mPortal); }
    cPortalInst& Portal() const;                        // throws before there is one
    const std::string& PortalType() const { return mPortalType; }
    bool HasEmailAccounts() const;                      // an account is an e-mail address and a password

private:
    friend class cSingle<cPortalMgr>;
    cPortalMgr() = default;
    std::string mPortalType;
    std::unique_ptr<cPortalInst> mPortal;
};

inline cPortalInst& portal() { return cPortalMgr::GetInstance().Portal(); }
