#pragma once
#include "frame/shortcuts.h"

// How a button asks to be looked at: four blinks within two seconds, then four seconds of rest, until somebody has looked.
class cFlash {
public:
    ~cFlash() { Stop(); }
    void Start(std::function<void(bool isBright)> show) {
        constexpr double BLINK = .25;
        Stop();
        mTimer = timer().Every(BLINK, [show = std::move(show), tick = 0]() mutable {
            constexpr int ROUND = 24, BLINKS = 8;
            tick = (tick + 1) % ROUND;
            show(tick < BLINKS && tick % 2 == 1);
        });
    }
    void Stop() { mTimer.Cancel(); }                    // leaves the button as it looks at this moment
    bool IsRunning() const { return mTimer.IsRunning(); }
private:
    ui::Timer mTimer;
};
