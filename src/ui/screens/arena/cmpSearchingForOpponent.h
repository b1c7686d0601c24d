#pragma once
#include "cKivoCheckBox.h"
#include "cKivoSwf.h"
#include "frame/cmpPopup.h"

class cLadderClient;

// While the player waits for a live opponent in an arena. In a lesson it only offers the computer.
class cmpSearchingForOpponent : public cmpPopup {
public:
    explicit cmpSearchingForOpponent(int arenaId, std::function<void()> startedLiveplayCB, std::function<void()> tutorialArenaAiCallback = nullptr);
    std::string_view ClassName() const override { return "cmpSearchingForOpponent"; }
    void CleanUp() override;

private:
    void CreateParts();
    void CreateCheckBox();
    void CreateLessonBanner();
    void JoinPool();
    void Tick();
    void CanFightAI();
    void FightAI();
    void CancelClicked();

    static inline bool mLastFightAiValue = true;        // for as long as the program runs
    const int mArenaId;
    cLadderClient& mArenaClient;
    const std::function<void()> mStartedLiveplayCB, mTutorialArenaAiCallback;
    bool mCanFightAI = false;
    int mTicks = 0;
    ui::Timer mCountdownTimer;
    ui::Ref<cKivoContainer> mAiBattleBanner;
    ui::Ref<cKivoCheckBox> mAiBattleCheckBox;
    ui::Ref<cKivoLabel> mTimeLeftLabel;
    ui::Ref<cKivoImage> mCancelButton;
    ui::Ref<cKivoSwf> mSearchingSwf;
};
