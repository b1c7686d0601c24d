#include "ai/cAiPlaySequence.h"
#include "ai/chooseTargets.h"

bool cAiPlaySequence::PlayAction(const cActionPtr& action) {
    if (int(mSequence.size()) >= mMaxActions) return false;
    mSequence.push_back(action);
    return chooseTargetsAndPlay(action);
}

void cAiPlaySequence::AddActionWithoutPlaying(const cActionPtr& action) {
    if (int(mSequence.size()) < mMaxActions) mSequence.push_back(action);
}

cActionPtr cAiPlaySequence::PeekAtNextSequenceStep() {
    if (mSequence.empty()) return nullptr;
    cActionPtr next = std::move(mSequence.front());
    mSequence.erase(mSequence.begin());
    return next;
}

bool cAiPlaySequence::ExecutePoppedAction(const cActionPtr& action) { return chooseTargetsAndPlay(action); }

std::string cAiPlaySequence::AsString() const {
    std::string text;
    for (const cActionPtr& action : mSequence) text += (text.empty() ? "[" : ", [") + action->toString() + "]";
    return text;
}
