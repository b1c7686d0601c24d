#pragma once
#include "cEvent.h"
#include "cmpDealtPack.h"
#include "frame/cBoxLabel.h"
#include "frame/cmpPopup.h"

// Base of the popups in which a tournament deals its cards: they cover the game, and count the packs and the time.
class cmpCardPoolPopup : public cmpPopup {
protected:
    cmpCardPoolPopup();
    void SlideUp(std::function<void()> then);
    ui::Ref<cBoxLabel> AddNote(double x, double y);     // on a paper of its own
    void CreateNotes(double packX, double timeX, double y);
    void ShowPackNumber(const char* textKey, int number, int count);
    virtual std::int64_t EndTime() const = 0;
    virtual void ShowTimeLeft(std::int64_t seconds);    // also when none are left
    void CountDown();                                   // now, and then each second

    ui::Ref<cBoxLabel> mPackLabel, mTimeLabel;
    ui::Ref<cmpDealtPack> mPack;                        // on the table

private:
    cListener mSecondPassed;
};
