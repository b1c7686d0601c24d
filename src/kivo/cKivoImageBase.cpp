/*
 * Stacks the pictures of a widget's states as children and shows one at a time, chosen by pointer
 * and toggle state. Where a state has no picture, the normal one stays and colour marks the
 * difference. SetState puts the pictures up, and ShowOnly changes between them later and moves the
 * nested components along.
 */
#include "cKivoImageBase.h"
#include <cmath>

using enum eKivoButtonState;

cKivoImageBase::cKivoImageBase(bool isButton, cKivoCB clickCB) : cKivoComponent(isButton, std::move(clickCB)) {}

void cKivoImageBase::CleanUp() {
    mStates = {};
    cKivoComponent::CleanUp();
}

double cKivoImageBase::Width() const {
    auto& picture = State(NORMAL).Picture;
    return picture && picture->image ? picture->image->Width() * std::abs(scaleX) : 0;
}

double cKivoImageBase::Height() const {
    auto& picture = State(NORMAL).Picture;
    return picture && picture->image ? picture->image->Height() * std::abs(scaleY) : 0;
}

void cKivoImageBase::SetState(eKivoButtonState state, ui::BitmapRef bitmap) {
    cState& own = State(state);
    // A second call for a state keeps its node and whether it is visible, so a new size does not
    // disturb what is shown.
    if (!own.Picture) {
        own.Picture = Add(ui::New<ui::Picture>());
        own.Picture->visible = state == NORMAL;
        own.Picture->pointer = false;                   // the image itself is hit, or else what lies behind it
    }
    own.Width = bitmap ? bitmap->Width() : 0;
    own.Height = bitmap ? bitmap->Height() : 0;
    own.Picture->image = std::move(bitmap);
}

void cKivoImageBase::ShowOnly(eKivoButtonState state) {
    const cState& now = State(state);
    if (!now.Picture || now.Picture->visible) return;
    for (cState& before : mStates) {
        if (!before.Picture || !before.Picture->visible) continue;
        before.Picture->visible = false;
        for (auto& child : Children()) {
            if (!dynamic_cast<cKivoComponent*>(child.get())) continue;
            // From a picture of 100 by 40 to one of 110 by 50, a child moves 10 to the right and
            // 10 up. The pictures themselves stay where they are.
            child->x += now.Width - before.Width;
            child->y += before.Height - now.Height;
        }
    }
    now.Picture->visible = true;
}

void cKivoImageBase::SetActive(bool active) {
    if (!active && State(INACTIVE).Picture) {
        ShowOnly(INACTIVE);
    } else {
        ShowOnly(NORMAL);
        colour = cKivoConstants::ButtonColorTransforms(active ? NORMAL : INACTIVE);
    }
    cKivoComponent::SetActive(active);
}

void cKivoImageBase::MouseOverCB(ui::Event& event) {
    if (!Enabled()) return;
    cKivoSounds::Play(MouseOverSound);
    Call(ui::On::Over);
    if (Tooltip() && !event.rests) StartTooltipDelay(event.stage);
    if (!IsButton()) return;
    if (IsToggle && NormalToggleHighlight) {
        colour = cKivoConstants::ButtonColorTransforms(HOVER);
        return;
    }
    if (IsToggle && Active()) return;

    const bool hasHover = bool(State(HOVER).Picture);
    const bool changesPicture = Active() ? hasHover : bool(State(INACTIVE).Picture);
    // An inactive toggle with an inactive picture but no hover picture shows its normal one under
    // the pointer.
    ShowOnly(changesPicture && hasHover ? HOVER : NORMAL);
    if (changesPicture) return;
    if (IsToggle) colour = cKivoConstants::ButtonColorTransforms(NORMAL);
    else if (AllowMouseOverVisualChanges) colour = cKivoConstants::ButtonColorTransforms(HOVER);
}

void cKivoImageBase::MouseOutCB(ui::Event& event) {
    HideTooltip(event.stage);                           // also of a disabled one, which may have shown it
    if (!Enabled()) {
        mWasLeftDisabled = true;
        return;
    }
    Call(ui::On::Out);
    if (IsButton()) ShowResting();
}

void cKivoImageBase::SetEnabled(bool enabled) {
    cKivoComponent::SetEnabled(enabled);
    // The order of the tests matters: a call that disables does not reach the exchange and leaves
    // the flag for the next one that enables.
    if (enabled && std::exchange(mWasLeftDisabled, false) && IsButton()) ShowResting();
}

void cKivoImageBase::ShowResting() {
    if (IsToggle && NormalToggleHighlight) {
        colour = cKivoConstants::ButtonColorTransforms(NORMAL);
        return;
    }
    const eKivoButtonState resting = Active() ? NORMAL : INACTIVE;
    // The counterpart of MouseOverCB: an active button changed its picture only if it has one for
    // hovering, an inactive one only if it has one for that state. Otherwise the colour is what
    // has to be set back.
    if (State(Active() ? HOVER : INACTIVE).Picture) {
        ShowOnly(resting);
    } else {
        ShowOnly(NORMAL);
        if (AllowMouseOverVisualChanges) colour = cKivoConstants::ButtonColorTransforms(resting);
    }
}
