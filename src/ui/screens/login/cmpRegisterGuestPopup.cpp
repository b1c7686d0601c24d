#include "cmpRegisterGuestPopup.h"
#include "portal/cIpadPortalInst.h"

void cmpRegisterGuestPopup::Register(const std::string& email, const std::string& password) {
    cIpadPortalInst::Current().UpdateGuestAccountWithEmail(email, password, Bind([this] { RegisterCB({}); }), Bind([this](const std::string& error) {
        RegisterCB({.result = std::string(cServiceResult::FAILED)});
        ShowError(error);                               // the operator's own words
    }));
}

std::function<void()> cmpRegisterGuestPopup::WayOn(const cServiceResult&) {
    return [] { cIpadPortalInst::Current().UpdateGuestWithEmailSuccess(); };
}
