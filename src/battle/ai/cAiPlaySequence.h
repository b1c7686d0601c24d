// Actions that the computer opponent has tried one after the other. Each finds its targets anew when it is done, drawing
// from the battle that is current: a clone continues the random numbers of its original, so a plan that is carried out
// on the real battle makes the same choices as it did when it was tried.
#pragma once
#include "ai/cPlaySequence.h"
#include <vector>

class cAiPlaySequence final : public cPlaySequence {
public:
    explicit cAiPlaySequence(int maxActions) : mMaxActions(maxActions) {}

    bool PlayAction(const cActionPtr& action);           // adds it and does it; false when it is refused or the list is full
    void AddActionWithoutPlaying(const cActionPtr& action);
    void DropLast() { mSequence.pop_back(); }
    std::size_t Length() const { return mSequence.size(); }
    std::string AsString() const;

    cActionPtr PeekAtNextSequenceStep() override;
    bool ExecutePoppedAction(const cActionPtr& action) override;

private:
    std::vector<cActionPtr> mSequence;
    int mMaxActions;
};
