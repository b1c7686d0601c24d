// Who plays a side that no person plays. The battle asks for a plan at the start of the side's main phase, and then
// for one step after the other.
#pragma once
#include "cBattleAction.h"

class iPlayerAI {
public:
    virtual ~iPlayerAI() = default;
    // Plans the whole turn, then calls `done`: at once or in a later frame. Whenever it returns, the original battle is
    // the current one.
    virtual void CalculateTurn(std::function<void()> done) = 0;
    virtual cActionPtr PeekAtNextSequenceStep() = 0;     // takes the step off the plan; null when none is left
    virtual bool ExecutePoppedAiAction(const cActionPtr& action) = 0;   // queues and runs it; false when it can no longer be done
    virtual void FinalizeAITurn() = 0;                   // ends the turn, one second later
};
