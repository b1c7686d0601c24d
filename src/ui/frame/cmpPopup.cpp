#include "cmpPopup.h"
#include "shortcuts.h"

cmpPopup::cmpPopup() : mMainContainer(mUiFactory.CreateContainer(0, 0, Scale(cConstants::GAME_WIDTH), Scale(cConstants::GAME_HEIGHT))) {}

void cmpPopup::SlideIn(cKivoComponent& body, double seconds, double delay, ui::Easing curve) {
    body.SetVerticalAlignment(eKivoVAlign::NONE);       // or the next redraw would put it there at once
    body.y = Scale(cConstants::GAME_HEIGHT);
    pointerChildren = mIsLeaving = false;
    timer().Animate(&body, seconds).To<&ui::Node::y>((Scale(cConstants::GAME_HEIGHT) - body.Height()) / 2)
        .Delay(delay).Ease(std::move(curve)).Done(Bind([this] { pointerChildren = true; }));
}

void cmpPopup::SlideOut(cKivoComponent& body, std::function<void()> then, double seconds, double below) {
    body.SetVerticalAlignment(eKivoVAlign::NONE);
    pointerChildren = false;
    mIsLeaving = true;
    timer().Animate(&body, seconds).To<&ui::Node::y>(Scale(cConstants::GAME_HEIGHT) * below)
        .Ease(ui::ease::QuadInOut).Done(std::move(then));
}
