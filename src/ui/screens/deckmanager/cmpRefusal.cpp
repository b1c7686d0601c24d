/*
 * Covers something with a small frame and a reason in red, and lets the pointer through to what
 * lies below. It starts hidden, and Show makes the label only when a reason differs from the last
 * one.
 */
#include "cmpRefusal.h"
#include "popups/deckLook.h"

cmpRefusal::cmpRefusal() : cKivoContainer(Scale(122), Scale(62)) {
    visible = pointer = pointerChildren = false;
    mUiFactory.CreateContainer(0, 0, Width(), Height());
    mUiFactory.CreateImage(0, 0, "battle_frame_mini");
    mUiFactory.CreateImage(Scale(6), Scale(19), "x_mini");
}

void cmpRefusal::Show(const std::string& reason) {
    constexpr double LEFT = 30, WIDTH = 88, HEIGHT = 58, FONT_SIZE = 17;
    constexpr std::uint32_t COLOUR = 0xDC2017;
    visible = !reason.empty();
    // Hiding keeps the label and its reason, so the same one can reappear without being built
    // again.
    if (reason.empty() || std::exchange(mReason, reason) == reason) return;
    discard(mLabel);
    mLabel = mUiFactory.CreateLabel(Scale(LEFT), 0, "KelmScot", Scale(FONT_SIZE),
        {.filters = cQuorvansUiConstants::LabelStyleHeaderKelmScot.Filters, .fontColor = COLOUR, .maxTextWidth = int(Scale(WIDTH)), .text = L(reason),
         .textAlign = ui::TextStyle::Centre, .verticalSpacing = -Scale(3)});
    fitInto(*mLabel, Scale(WIDTH), Scale(HEIGHT));
    // Centred only now, as fitting may have changed the height.
    mLabel->y = (Height() - mLabel->TextHeight()) / 2;
}
