// A screen on which everything that is shown takes its time.
#pragma once
#include "cQuickScreen.h"
#include "iScheduler.h"

struct cSlowScreen : cQuickScreen {
    explicit cSlowScreen(iScheduler& scheduler) : Scheduler(scheduler) {}
    void Wait(cCallback next) { Scheduler.After(0.25, std::move(next)); }
    void ShowCoinToss(eTeam, bool, cCallback closed) override { Wait(std::move(closed)); }
    void ShowTurnEffect(eTeam, cCallback done) override { Wait(std::move(done)); }
    void ShowAIAction(const cAIAction&, cCallback done) override { Wait(std::move(done)); }
    void WaitForCreatureOnAttack(cSlotPos, cCallback next) override { Wait(std::move(next)); }
    void PrepareCreatureAttack(cSlotPos, cCallback next) override { Wait(std::move(next)); }
    iScheduler& Scheduler;
};
