#pragma once
#include "cmpRegisterPlayerPopup.h"

// Gives a guest, who plays already, an account by e-mail.
class cmpRegisterGuestPopup : public cmpRegisterPlayerPopup {
public:
    std::string_view ClassName() const override { return "cmpRegisterGuestPopup"; }

private:
    void Register(const std::string& email, const std::string& password) override;
    std::function<void()> WayOn(const cServiceResult&) override;
};
