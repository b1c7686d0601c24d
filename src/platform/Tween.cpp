#include "Tween.h"

namespace ui {

double Motion::Length() const { return std::max(rounds, 1) * (seconds + pause) - pause; }

void Motion::Start() {
    started = true;
    for (Track& track : tracks) track.from = track.get();
}

void Motion::Advance(double at) {
    constexpr double SHORTEST = 1e-6;
    double way = std::max(seconds, SHORTEST), round = std::floor(at / (way + pause));
    if (rounds >= 0 && at + SHORTEST >= rounds * (way + pause) - pause) return End();
    Show(round, std::min(1., (at - round * (way + pause)) / way));
}

void Motion::Show(double round, double part) {
    bool isOnWayBack = thereAndBack && std::fmod(round, 2) == 1;
    double value = curve(isOnWayBack ? 1 - part : part);
    for (Track& track : tracks)
        if (track.live) track.set(track.from + (track.to - track.from) * value);
    if (onStep) onStep();
}

void Motion::End() {
    Show(rounds - 1, 1);
    if (!std::exchange(live, false)) return;            // killed by its own last step
    if (auto done = std::exchange(onDone, {})) done();
}

void Motion::Finish() {
    if (!live) return;
    if (rounds < 0) {
        live = false;
        return;
    }
    if (!started) Start();
    End();
}

}
