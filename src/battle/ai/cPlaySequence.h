// The plan for one turn of the computer opponent, which it carries out step by step.
#pragma once
#include "cBattleAction.h"

class cPlaySequence {
public:
    virtual ~cPlaySequence() = default;
    virtual cActionPtr PeekAtNextSequenceStep() = 0;     // takes it off the plan; null when none is left
    virtual bool ExecutePoppedAction(const cActionPtr& action) = 0;     // false when it can no longer be done
};
