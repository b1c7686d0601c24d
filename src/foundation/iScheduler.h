// Calls that come later, on the one thread of the game.
#pragma once
#include <functional>
#include <memory>
#include <vector>

// Letting go of a timer leaves its call running; `Cancel` ends it.
class cTimer {
public:
    struct cCall {
        std::function<void()> Run;
        double Due = 0, Period = 0;
        int Rounds = 1;                                 // -1: until cancelled
        bool Live = true;
    };
    cTimer() = default;
    explicit cTimer(std::shared_ptr<cCall> call) : mCall(std::move(call)) {}
    void Cancel() {
        if (mCall) mCall->Live = false;
        mCall.reset();
    }
    bool IsRunning() const { return mCall && mCall->Live; }
private:
    std::shared_ptr<cCall> mCall;
};

class iScheduler {
public:
    virtual ~iScheduler() = default;
    virtual cTimer After(double seconds, std::function<void()> run) = 0;    // 0: soon, but never within this call
    virtual cTimer Every(double seconds, std::function<void()> run, int rounds = -1) = 0;
    virtual double Now() const = 0;                     // seconds since it was made
};

// A scheduler whose time passes only when it is told to: for tests and for battles without a screen.
class cPumpedScheduler : public iScheduler {
public:
    cTimer After(double seconds, std::function<void()> run) override;
    cTimer Every(double seconds, std::function<void()> run, int rounds = -1) override;
    double Now() const override { return mNow; }
    void Advance(double seconds);                       // runs all that falls due, in order of time, then of asking
    bool RunNext();                                     // jumps to the next call and runs it; false when none waits
private:
    bool RunNext(double latest);

    std::vector<std::shared_ptr<cTimer::cCall>> mCalls;
    double mNow = 0;
};
