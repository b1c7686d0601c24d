#pragma once
#include "Picture.h"
#include "cKivoComponent.h"

// Base of all picture widgets: one picture for each state of a button that has its own, else another colour.
class cKivoImageBase : public cKivoComponent {
public:
    void CleanUp() override;
    double Width() const override;                      // of the normal picture, never negative
    double Height() const override;
    void SetActive(bool) override;
    void SetEnabled(bool) override;
    void MouseOverCB(ui::Event&) override;
    void MouseOutCB(ui::Event&) override;
    bool NormalToggleHighlight = false;                 // a toggle only brightens under the pointer

protected:
    explicit cKivoImageBase(bool isButton = false, cKivoCB clickCB = nullptr);
    struct cState {
        ui::Ref<ui::Picture> Picture;                   // none: the state has no picture of its own
        double Width = 0, Height = 0;                   // as it was supplied; the children follow its upper right corner
    };
    cState& State(eKivoButtonState state) { return mStates[std::size_t(state)]; }
    const cState& State(eKivoButtonState state) const { return mStates[std::size_t(state)]; }
    void SetState(eKivoButtonState, ui::BitmapRef);     // hidden, unless it is the normal one
    void ShowOnly(eKivoButtonState);

private:
    void ShowResting();
    std::array<cState, 5> mStates;
    bool mWasLeftDisabled = false;                      // by the pointer: its hover picture still shows
};
