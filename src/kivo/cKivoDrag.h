#pragma once
#include "Node.h"

// Follows a pointer that has been pressed on a widget, wherever it goes, until it is let go of. Belongs to that widget.
class cKivoDrag {
public:
    void Start(ui::Node& widget, std::function<void(ui::Point onStage)> moved, std::function<void()> released = {});
    void Stop();
    bool IsRunning() const { return bool(mMoves); }
private:
    std::shared_ptr<ui::Listener> mMoves, mRelease;
};
