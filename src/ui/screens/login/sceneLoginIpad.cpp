#include "sceneLoginIpad.h"
#include "portal/QuorvansExtension.h"
#include "portal/cIpadPortalInst.h"

sceneLoginIpad::sceneLoginIpad(std::shared_ptr<scenedataLoginIpad> data) : sceneLoginDotcom(std::move(data), false) {
    if (!QuorvansExtension::isSupported()) return;
    const auto add = [this](double x, const char* textKey, void (cIpadPortalInst::*logIn)(cIpadPortalInst::cDoneCB, cIpadPortalInst::cErrorCB)) {
        const auto clicked = [this, logIn](cComponentData&) {
            ShowError("");
            (cIpadPortalInst::Current().*logIn)(Bind([this] { Leave(); }), Bind([this](const std::string& error) { ShowError(error); }));
        };
        mUiFactory.CreateQuorvansButton(x, 504, cQuorvansUiConstants::BUTTON_SIZE_44_146, clicked, L(textKey), {.fontSizeOverride = 17},
                                        {.mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = textKey});
    };
    add(360, "login_guest_button", &cIpadPortalInst::LoginAsGuest);
    add(518, "login_facebook_button", &cIpadPortalInst::LoginFacebook);
}

void sceneLoginIpad::LoggedIn(const cServiceResult& result) { cIpadPortalInst::Current().IpadLoginSuccess(result, mData.LoginCB); }
