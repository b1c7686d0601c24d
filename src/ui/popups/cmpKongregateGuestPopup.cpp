#include "cmpKongregateGuestPopup.h"

cmpKongregateGuestPopup::cmpKongregateGuestPopup(cKongregateGuestPopupData data) : mData(std::move(data)) {
    cQuorvansKivoFactory factory(*this);
    factory.CreateContainer(0, 0, Scale(cConstants::GAME_WIDTH), Scale(cConstants::GAME_HEIGHT));
    const bool isBesideChat = cConstants::CHAT_ENABLED && !cGlobals::UseChatSlideout;
    factory.CreateImage(0, 0, isBesideChat ? "splash_chat" : "splash", {}, {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER});
    const auto clicked = [this](cComponentData&) {
        const auto logIn = mData.LoginCB;               // it may close this popup
        logIn();
    };
    factory.CreateQuorvansButton(0, 0, cQuorvansUiConstants::BUTTON_SIZE_60_150, clicked, L("zera_guest_page_login"), {.fontSizeOverride = Scale(40)},
                                 {.bottom = Scale(60), .hAlign = eKivoHAlign::CENTER, .name = "log_in", .vAlign = eKivoVAlign::BOTTOM});
}
