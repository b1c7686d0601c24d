#pragma once
#include "Tween.h"
#include "iScheduler.h"

namespace ui {

using Timer = cTimer;

// The clock of the display, in steps of 1/60 s whatever is drawn: flings and inertia depend on the rate.
class Scheduler : public iScheduler {
public:
    static constexpr int STEPS_A_SECOND = 60;

    void Advance(double seconds, int mostSteps = 1 << 30);      // after a stall one long step makes up the rest
    double Now() const override { return double(mSteps) / STEPS_A_SECOND; }

    // A call with an owner ends when that is cleaned up. Where the picture stands still meanwhile, missed rounds are left out.
    Timer After(double seconds, std::function<void()> run) override { return After(nullptr, seconds, std::move(run)); }
    Timer After(Node* owner, double seconds, std::function<void()>);    // 0: in the next step, never inline
    Timer Every(double seconds, std::function<void()> run, int rounds = -1) override {
        return Every(nullptr, seconds, std::move(run), rounds);
    }
    Timer Every(Node* owner, double seconds, std::function<void()>, int rounds = -1);   // 0: every step

    template <class T> Tween<T> Animate(T* node, double seconds) { return {Start(node, seconds), node}; }
    template <class T> Tween<T> Animate(const Ref<T>& node, double seconds) { return Animate(node.get(), seconds); }
    void KillTweens(Node* root, bool finish = false);   // of the node and all below it

    std::function<void(double seconds)> afterStep;      // for what moves by itself: clips, carets, silent music

private:
    struct Task;
    std::shared_ptr<Motion> Start(Node*, double seconds);
    void Step(std::int64_t steps);
    void RunTimers();
    void RunTweens();
    void Start(Motion&);

    std::int64_t mSteps = 0;
    double mRest = 0;
    std::vector<std::shared_ptr<Task>> mTasks;
    std::vector<std::shared_ptr<Motion>> mMotions;
};

}
