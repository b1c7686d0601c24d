#include "cmpRegisterGuestPopup.h"
#include "portal/cIpadPortalInst.h"
#include "portal/cPortalMgr.h"

static cIpadPortalInst& portal() { return dynamic_cast<cIpadPortalInst&>(cPortalMgr::GetInstance().Portal()); }

void cmpRegisterGuestPopup::Register(const std::string& email, const std::string& password) {
    portal().UpdateGuestAccountWithEmail(email, password, Bind([this] { RegisterCB({}); }), Bind([this](const std::string& error) {
        RegisterCB({.result = std::string(cServiceResult::FAILED)});
        ShowError(error);                               // the operator's own words
    }));
}

std::function<void()> cmpRegisterGuestPopup::WayOn(const cServiceResult&) {
    return [] { portal().UpdateGuestWithEmailSuccess(); };
}
