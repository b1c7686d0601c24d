/*
 * Follows one drag through two stage listeners, for moves and for the release; Stop ends both and
 * does nothing when none runs.
 */
#include "cKivoDrag.h"
#include "Stage.h"

void cKivoDrag::Start(ui::Node& widget, std::function<void(ui::Point)> moved, std::function<void()> released) {
    Stop();
    ui::Stage* stage = widget.OnStage();
    if (!stage) return;                                 // the press has taken it away
    mMoves = stage->Listen(ui::On::Move, &widget, [moved = std::move(moved)](ui::Event& event) { moved(event.stage); });
    mRelease = stage->Listen(ui::On::Up, &widget, [this, released = std::move(released)](ui::Event&) {
        // Comes before released, which thus finds IsRunning false and may start a new drag without
        // this Stop ending it.
        Stop();
        if (released) released();
    });
}

void cKivoDrag::Stop() {
    for (auto* listener : {&mMoves, &mRelease})
        if (auto ended = std::exchange(*listener, nullptr)) ended->live = false;
}
