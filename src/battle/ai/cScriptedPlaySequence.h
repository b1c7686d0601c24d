// One turn of a tutorial's script. Each move becomes an action just before it runs, so that it meets the board as it is
// then. A script that does not fit the battle is an error that names the fault.
#pragma once
#include "ai/cPlaySequence.h"

class cScriptedPlaySequence final : public cPlaySequence {
public:
    explicit cScriptedPlaySequence(const cJson& moves);  // a list; of anything else nothing is played
    ~cScriptedPlaySequence() override;
    cActionPtr PeekAtNextSequenceStep() override;
    bool ExecutePoppedAction(const cActionPtr& action) override;

private:
    std::unique_ptr<cJson> mScript;
    std::size_t mNext = 0;
};
