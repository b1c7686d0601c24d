#pragma once
#include "frame/cPopupMgr.h"

// A popup that whoever shows it also closes. Another one may have taken its place by then, and stays.
class cOwnPopup {
public:
    void Show(const ui::Ref<cKivoComponent>& popup) {
        cPopupMgr::GetInstance().ShowGenericKivoComponentPopup(popup);
        mPopup = popup.get();
    }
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
