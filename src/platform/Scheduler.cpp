#include "Scheduler.h"
#include "App.h"

namespace ui {

static constexpr double HAIR = 1e-9;                    // sums of steps fall short by less

struct Scheduler::Task : cTimer::cCall {
    Weak<Node> owner;
    bool IsAlive() const {
        auto node = owner.Get();
        return Live && !owner.Gone() && !(node && node->CleanedUp());
    }
};

static bool isAlive(const Motion& motion) { return motion.live && !motion.node->CleanedUp(); }

Timer Scheduler::After(Node* owner, double seconds, std::function<void()> run) { return Every(owner, seconds, std::move(run), 1); }

Timer Scheduler::Every(Node* owner, double seconds, std::function<void()> run, int rounds) {
    auto task = std::make_shared<Task>();
    task->owner = owner;
    task->Due = Now() + seconds;
    task->Period = seconds;
    task->Rounds = rounds;
    task->Run = std::move(run);
    mTasks.push_back(task);
    return Timer(task);
}

std::shared_ptr<Motion> Scheduler::Start(Node* node, double seconds) {
    auto motion = std::make_shared<Motion>();
    motion->node = node;
    motion->begun = Now();
    motion->seconds = seconds;
    return mMotions.emplace_back(std::move(motion));
}

void Scheduler::KillTweens(Node* root, bool finish) {
    for (auto& motion : std::vector(mMotions)) {
        Node* node = motion->node;
        while (node && node != root) node = node->Parent();
        if (!node) continue;
        if (finish) motion->Finish();
        motion->live = false;
    }
}

void Scheduler::Advance(double seconds, int mostSteps) {
    mRest += seconds;
    auto steps = std::int64_t(mRest * STEPS_A_SECOND + HAIR);
    mRest -= double(steps) / STEPS_A_SECOND;
    if (steps > mostSteps) {
        Step(steps - mostSteps);
        steps = mostSteps;
    }
    while (steps-- > 0) Step(1);
}

void Scheduler::Step(std::int64_t steps) {
    mSteps += steps;
    RunTimers();
    RunTweens();
    if (afterStep) afterStep(double(steps) / STEPS_A_SECOND);
}

void Scheduler::RunTimers() {
    const double now = Now() + HAIR;
    std::vector<std::shared_ptr<Task>> due;
    std::ranges::copy_if(mTasks, std::back_inserter(due), [now](auto& task) { return task->Due <= now; });
    std::ranges::stable_sort(due, {}, [](auto& task) { return task->Due; });
    for (auto& task : due) {
        auto hold = task->owner.Get();
        if (!task->IsAlive()) continue;
        if (task->Rounds > 0 && --task->Rounds == 0) task->Live = false;
        task->Due += task->Period;
        if (task->Due <= now && task->Period > 0) task->Due += task->Period * std::floor((now - task->Due) / task->Period + 1);
        App::Guarded(task->Run);
    }
    std::erase_if(mTasks, [](auto& task) { return !task->IsAlive(); });
}

void Scheduler::RunTweens() {
    for (auto& motion : std::vector(mMotions)) {
        double at = Now() - motion->begun - motion->delay;
        if (!isAlive(*motion) || at < -HAIR) continue;
        bool isWell = false;
        App::Guarded([&] {
            if (!motion->started) Start(*motion);
            motion->Advance(at);
            isWell = true;
        });
        if (!isWell) motion->live = false;              // or it would fail again in every step
    }
    std::erase_if(mMotions, [](auto& motion) { return !isAlive(*motion); });
}

void Scheduler::Start(Motion& motion) {
    motion.Start();
    for (auto& other : mMotions) {
        if (other.get() == &motion || other->node != motion.node || !other->started) continue;
        for (auto& track : motion.tracks)
            for (auto& earlier : other->tracks) earlier.live &= earlier.property != track.property;
    }
}

}
