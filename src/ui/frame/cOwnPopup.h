#pragma once
#include "cPopupMgr.h"

// A popup that whoever shows it also closes. Another one may have taken its place by then, and stays.
class cOwnPopup {
public:
    void Show(const ui::Ref<cKivoComponent>& popup) {
        cPopupMgr::GetInstance().ShowGenericKivoComponentPopup(popup);
        mPopup = popup.get();
    }
    void Adopt() { mPopup = cPopupMgr::GetInstance().CurrentPopup().get(); }       // what has just been shown by other means
    bool IsShown() const {
        const auto popup = mPopup.Get();
        return popup && popup == cPopupMgr::GetInstance().CurrentPopup();
    }
    void Close() {
        if (IsShown()) cPopupMgr::GetInstance().CloseGenericKivoComponentPopup();
        mPopup = nullptr;
    }
private:
    ui::Weak<cKivoComponent> mPopup;
};
