#pragma once
#include "shortcuts.h"

// A popup that whoever shows it also closes. Another one may have taken its place by then, and stays.
class cOwnPopup {
public:
    void Show(const ui::Ref<cKivoComponent>& popup) {
        popups().ShowGenericKivoComponentPopup(popup);
        mPopup = popup.get();
    }
    void Adopt() { mPopup = popups().CurrentPopup().get(); }       // what has just been shown by other means
    bool IsShown() const {
        const auto popup = mPopup.Get();
        return popup && popup == popups().CurrentPopup();
    }
    void Close() {
        if (IsShown()) popups().CloseGenericKivoComponentPopup();
        mPopup = nullptr;
    }
private:
    ui::Weak<cKivoComponent> mPopup;
};
