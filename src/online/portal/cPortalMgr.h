#pragma once
#include "cPortalInst.h"
#include "cSingle.h"

// Chooses the portal, once, and keeps it for the whole run of the program.
class cPortalMgr : public cSingle<cPortalMgr> {
public:
    static constexpr std::string_view PORTAL_IPAD = "ipad";
    void Initialize(std::string type);                  // throws for a type that this build has no portal for
    void Initialize(std::string type, std::unique_ptr<cPortalInst> portal);
    bool HasPortal() const { return bool(mPortal); }
    cPortalInst& Portal() const;                        // throws before there is one
    const std::string& PortalType() const { return mPortalType; }

private:
    friend class cSingle<cPortalMgr>;
    cPortalMgr() = default;
    std::string mPortalType;
    std::unique_ptr<cPortalInst> mPortal;
};
