#pragma once
#include "Node.h"
#include "Tween.h"
#include "cGlobals.h"
#include "iScheduler.h"
#include "iTutorial.h"
#include <functional>
#include <map>

struct cTutorialSection;
struct cTutorialSequence;
struct cTutorialStep;

// Runs the tutorials that the definitions describe: step by step, until one has to wait. Whoever sees that the learner has
// done what was asked calls `ActionComplete`.
class cTutorialSequenceMgr final : public iTutorial {
public:
    static constexpr const char *TUTORIAL_NEW_PLAYER = "NewPlayerTutorial", *TUTORIAL_ARENAS = "BeginnerArenaTutorial";
    ~cTutorialSequenceMgr() override { ResetState(); }

    void StartSequence(std::string_view name, std::function<void()> doneCB = nullptr, std::size_t section = 0);
    void ActionComplete() override;                     // never from within a step
    void ResetState();                                  // abandons what runs, without a word to whoever started it
    bool IsTutorialInProgress() const override { return mSequence != nullptr; }
    static bool IsRunning() { return cGlobals::TutorialSequenceMgr && cGlobals::TutorialSequenceMgr->IsTutorialInProgress(); }
    std::string_view SequenceName() const override;     // "" when nothing runs
    std::function<void()> TakeDoneCB() { return std::exchange(mDoneCB, nullptr); }      // for the sequence that takes its place
    void GrantCardsOfTheRest();                         // those that the steps from this one on would have given
    bool SkippedNewPlayerTutorial = false;              // goes with registrations

private:
    void Run();
    void Advance();
    void Complete();
    void Perform(const cTutorialStep& step);
    void Log(std::string_view action) const;

    void ShowDialog(const cJson& parameters);
    void HideDialog(const cJson& parameters);
    void DialogClosed();
    void RunSceneSequence(const cJson& parameters);
    void ShowScene(const cJson& parameters);
    void BeginGlow(const cJson& parameters);
    void EndGlow(const std::string& componentName);
    void GrantReward(const cJson& parameters);

    const cTutorialSequence* mSequence = nullptr;
    std::size_t mSection = 0, mStep = 0;
    std::function<void()> mDoneCB;
    bool mIsWaiting = false, mIsExecuting = false;
    struct cGlow { ui::Weak<ui::Node> Node; std::shared_ptr<ui::Motion> Pulse; };
    std::map<std::string, cGlow> mGlows;                // by the component's name
    cTimer mLateDialog;
};
