#pragma once
#include "cEvent.h"
#include "frame/cmpPopup.h"

// Counts down until the game may load its new definitions. There is nothing else that the player could do.
class cmpDataUpdatePopup : public cmpPopup {
public:
    cmpDataUpdatePopup(int seconds, std::function<void()> startAgain);
    std::string_view ClassName() const override { return "cmpDataUpdatePopup"; }
    void CleanUp() override;

private:
    void SecondPassedCB();

    int mSecondsLeft;
    const std::function<void()> mStartAgain;
    ui::Ref<cKivoLabel> mCountdown;
    cListener mSecondPassed;
};
