#pragma once
#include "cBundleDef.h"
#include "cEvent.h"
#include "cmpStorePage.h"

// A page that sells something for a while only. It counts down, also behind other pages. At the end the whole store is built
// anew and shows another tab, as soon as no popup stands above it and no purchase is under way: both still belong to this store.
class cmpSalePage : public cmpStorePage {
protected:
    void CreateBoard(double top);                       // what is for sale stands on it
    static std::string PictureOf(const cBundleDef& bundle, std::string cBundleDef::cExtraData::*picture, const std::string& otherwise);

    struct cEnd { std::int64_t Time; int NextTab; std::int64_t Least = 0; };    // seconds left that are still shown
    void StopCountdown() { mSecondPassed = nullptr; }
    void CountDown(ui::Rect box, const cKivoLabelStyleDef& style, double fontSize, cEnd end);

private:
    void SecondPassedCB(const cEnd& end);
    ui::Ref<cKivoLabel> mCountdown;
    cListener mSecondPassed;
};
