// Actions that the computer opponent has tried one after the other on clones, with the targets that it found for them
// there. Choosing has random numbers of its own. So a battle that carries out the plan uses up only what the actions
// themselves do, like the machine of a peer that merely hears of them, and they go as they did when they were tried.
#pragma once
#include "ai/cPlaySequence.h"
#include <cstdint>
#include <vector>

class cAiPlaySequence final : public cPlaySequence {
public:
    explicit cAiPlaySequence(int maxActions);

    bool PlayAction(const cActionPtr& action);           // adds it, aims it and does it; false when it is refused or the list is full
    void AddActionWithoutPlaying(const cActionPtr& action);
    bool PlayAgainWithout(std::size_t step);             // at the same targets; false when that is not possible
    void DropLast() { mSequence.pop_back(); }
    std::size_t Length() const { return mSequence.size(); }
    std::string AsString() const;

    cActionPtr PeekAtNextSequenceStep() override;
    bool ExecutePoppedAction(const cActionPtr& action) override;

private:
    std::vector<cActionPtr> mSequence;
    int mMaxActions;
    std::int32_t mChance;
};
