#pragma once
#include "frame/cmpPopup.h"

// Base of the popups that deal with the portal's friends. What they ask of the portal is answered later, or never: then the
// close button works again after a while.
class cmpPortalPopup : public cmpPopup {
protected:
    cmpPortalPopup(const char* pictureName, const char* titleKey);
    void Open(double seconds, ui::Easing curve = ui::ease::QuadOut);            // the first moment of it is still
    void Close(double seconds, std::function<void()> then = nullptr, double below = 1.15);

    // What the portal shall call, once. Nothing can be tapped until then.
    template <class F> auto Await(F answered) {
        SetWaiting(true);
        return Bind([this, answered](auto&&... answer) {
            if (!mIsWaiting) return;                    // it has answered before, or the player has left
            SetWaiting(false);
            answered(answer...);
        });
    }
    virtual void Unanswered();

    double mCloseSeconds = cQuorvansUiConstants::POPUP_SLIDE_DOWN_SPEED;        // after the close button
    const ui::Ref<cKivoImage> mBackground;
    cQuorvansKivoFactory mPanelFactory{*mBackground};
    const ui::Ref<cKivoContainer> mContent;             // all that stands on it, but for the close button

private:
    void SetWaiting(bool);

    ui::Timer mPatience;
    bool mIsWaiting = false;
};
