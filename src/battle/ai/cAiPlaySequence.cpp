#include "ai/cAiPlaySequence.h"
#include "ai/chooseTargets.h"
#include "cBattleMgr.h"
#include "cMersenneTwister.h"

namespace {

bool play(const cActionPtr& action) {
    cCardBattle& battle = manager().CurrentBattle();
    battle.AddBattleAction(action);
    battle.DoActions();
    return true;
}

// A card that a clone could not foresee may have changed the hand or the board meanwhile.
bool canStillBeDone(const cCardBattle& battle, cBattleAction& action) {
    if (action.Type == cBattleAction::CAST) {
        const auto& hand = battle.Player(action.Team).Hand;
        const auto card = std::find(hand.begin(), hand.end(), action.CardDefId);
        action.HandIndex = int(card - hand.begin());
        return card != hand.end();
    }
    if (action.Type != cBattleAction::DEFEND_CREATURE) return true;
    const cCreatureSlotInst& slot = battle.Slot({action.Team, action.Slot});
    return slot.Creature() && manager().Condition_CanCreatureDefend(slot);
}

void showTarget(cCardBattle& battle, const cBattleAction& action) {
    if (action.TargetTeam == eTeam::None || action.TargetGear || action.TargetAbility) return;
    if (action.TargetHero) battle.Hero(action.TargetTeam).IsCurrentAITarget = true;
    else if (action.TargetSlot >= 0) battle.Slot({action.TargetTeam, action.TargetSlot}).IsCurrentAITarget = true;
}

} // namespace

cAiPlaySequence::cAiPlaySequence(int maxActions)
    : mMaxActions(maxActions), mChance(cMersenneTwister::BattleStep(~manager().CurrentBattle().Progress.Seed)) {}

bool cAiPlaySequence::PlayAction(const cActionPtr& action) {
    if (int(mSequence.size()) >= mMaxActions) return false;
    mSequence.push_back(action);
    cCardBattle::cProgress& progress = manager().CurrentBattle().Progress;
    const cCardBattle::cProgress before = progress;
    progress.Seed = mChance;
    const bool hasTarget = chooseTargets(*action);
    mChance = std::exchange(progress, before).Seed;
    return hasTarget && play(action);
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

bool cAiPlaySequence::ExecutePoppedAction(const cActionPtr& action) {
    cCardBattle& battle = manager().CurrentBattle();
    if (!canStillBeDone(battle, *action)) return false;
    showTarget(battle, *action);
    return play(action);
}

bool cAiPlaySequence::PlayAgainWithout(std::size_t step) {
    mSequence.erase(mSequence.begin() + std::ptrdiff_t(step));
    return std::all_of(mSequence.begin(), mSequence.end(), [&](const cActionPtr& action) { return ExecutePoppedAction(action) && action->SuccessfulAction; });
}

std::string cAiPlaySequence::AsString() const {
    std::string text;
    for (const cActionPtr& action : mSequence) text += (text.empty() ? "[" : ", [") + action->toString() + "]";
    return text;
}
