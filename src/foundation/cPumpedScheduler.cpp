/*
 * Runs delayed and repeating calls on a clock of its own, which moves only when the owner advances
 * it or asks for the next call. Calls run one at a time, earliest first, and those due together
 * run in the order of the list.
 */
#include "iScheduler.h"
#include <algorithm>
#include <limits>

cTimer cPumpedScheduler::After(double seconds, std::function<void()> run) { return Every(seconds, std::move(run), 1); }

cTimer cPumpedScheduler::Every(double seconds, std::function<void()> run, int rounds) {
    constexpr double SHORTEST_PERIOD = 1.0 / 60;        // a repeating call with no pause would stop time
    const double wait = std::max(seconds, 0.0);
    auto call = std::make_shared<cTimer::cCall>(
        cTimer::cCall{std::move(run), mNow + wait, std::max(wait, SHORTEST_PERIOD), rounds});
    mCalls.push_back(call);
    return cTimer(call);
}

void cPumpedScheduler::Advance(double seconds) {
    const double end = mNow + seconds;
    while (RunNext(end)) {}
    mNow = end;
}

bool cPumpedScheduler::RunNext() { return RunNext(std::numeric_limits<double>::infinity()); }

bool cPumpedScheduler::RunNext(double latest) {
    std::erase_if(mCalls, [](const auto& call) { return !call->Live; });
    const auto next = std::min_element(mCalls.begin(), mCalls.end(), [](auto& a, auto& b) { return a->Due < b->Due; });
    if (next == mCalls.end() || (*next)->Due > latest) return false;

    const std::shared_ptr<cTimer::cCall> call = *next;
    mNow = std::max(mNow, call->Due);
    mCalls.erase(next);
    // Rounds of 0 never count down, so such a call repeats until it is ended.
    if (call->Rounds > 0 && --call->Rounds == 0) {
        call->Live = false;
    } else {
        call->Due += call->Period;
        mCalls.push_back(call);
    }
    // Comes last, when the list and the clock are settled, so the call may add or end others.
    call->Run();
    return true;
}
