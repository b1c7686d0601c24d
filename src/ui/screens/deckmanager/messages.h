// Buttons of the editor's questions. The popup closes even where the editor has gone meanwhile.
#pragma once
#include "frame/cmpSmallMessagePopup.h"
#include "frame/shortcuts.h"

inline cSmallMessagePopupButtonData closingButton(std::string text, std::function<void()> then = nullptr,
                                                  const char* look = cQuorvansUiConstants::BUTTON_SIZE_60_150) {
    return {std::move(text), [then = std::move(then)] {
        const auto act = then;                          // closing ends the button
        cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
        popups().CloseGenericKivoComponentPopup();
        if (act) act();
        popups().ShowNextPopup();
    }, look};
}
