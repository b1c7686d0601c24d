#pragma once
#include "Node.h"
#include "easing.h"
#include <algorithm>
#include <type_traits>

namespace ui {

class Scheduler;

// A running tween. It holds its node until it is done or the node is cleaned up.
class Motion {
public:
    struct Track {                                      // one property on its way
        const void* property;
        std::function<double()> get;
        std::function<void(double)> set;
        double to, from = 0;
        bool live = true;                               // until a later tween takes the property over
    };
    void Finish();                                      // an endless one only stops
    double Length() const;                              // without the delay; one round, if it is endless

    Ref<Node> node;
    std::vector<Track> tracks;
    Easing curve = ease::QuadOut;
    double begun = 0, delay = 0, seconds = 0, pause = 0;
    int rounds = 1;                                     // -1: endless
    bool thereAndBack = false, started = false, live = true;
    std::function<void()> onStep, onDone;

private:
    friend class Scheduler;
    void Start();
    void Advance(double seconds);                       // since it started
    void Show(double round, double part);
    void End();
};

// Handle of a tween that is being described or runs. Letting go of it leaves it running.
template <class T> class Tween {
public:
    template <auto Get, auto Set = nullptr> Tween& To(double value);    // To<&Node::x>(9), To<&W::Left, &W::SetLeft>(9)
    Tween& Ease(Easing curve) { motion->curve = std::move(curve); return *this; }
    Tween& Delay(double seconds) { motion->delay = seconds; return *this; }     // start values are read after it
    Tween& Repeat(int rounds, bool thereAndBack, double pause = 0) {            // -1: endless
        motion->rounds = rounds, motion->thereAndBack = thereAndBack, motion->pause = pause;
        return *this;
    }
    Tween& Step(std::function<void()> run) { motion->onStep = std::move(run); return *this; }
    Tween& Done(std::function<void()> run) { motion->onDone = std::move(run); return *this; }   // not when killed
    void Kill() { motion->live = false; }
    void Finish() { motion->Finish(); }                 // to the end at once, Done included
    double Length() const { return motion->Length(); }

    std::shared_ptr<Motion> motion;
    T* node;
};

template <auto Property> inline constexpr char PROPERTY_KEY = 0;

template <class T> template <auto Get, auto Set> Tween<T>& Tween<T>::To(double value) {
    T* owner = node;
    Motion::Track track{&PROPERTY_KEY<Get>, nullptr, nullptr, value};
    if constexpr (std::is_member_object_pointer_v<decltype(Get)>) {
        using Value = std::remove_cvref_t<decltype(owner->*Get)>;
        track.get = [owner] { return double(owner->*Get); };
        track.set = [owner](double now) { owner->*Get = Value(now); };
    } else {
        track.get = [owner] { return double((owner->*Get)()); };
        track.set = [owner](double now) { (owner->*Set)(now); };
    }
    motion->tracks.push_back(std::move(track));
    return *this;
}

// Tweens one after the other, by adding up their delays.
class Timeline {
public:
    template <class T> Tween<T> Then(Tween<T> tween, double gap = 0) { return At(end + gap, std::move(tween)); }
    template <class T> Tween<T> At(double seconds, Tween<T> tween) {
        tween.Delay(seconds);
        end = std::max(end, seconds + tween.Length());
        mMotions.push_back(tween.motion);
        return tween;
    }
    void Kill() { for (auto& motion : mMotions) motion->live = false; }
    void Finish() { for (auto& motion : std::exchange(mMotions, {})) motion->Finish(); }

    double end = 0;                                     // of the last tween; a negative gap overlaps with it
private:
    std::vector<std::shared_ptr<Motion>> mMotions;
};

}
