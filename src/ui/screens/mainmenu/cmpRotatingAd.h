#pragma once
#include "cAdDef.h"
#include "cEvent.h"
#include "frame/cQuorvansKivoFactory.h"

struct cBundleDef;

// The show window of the main menu: one advertisement after the other, or the one whose number is tapped.
class cmpRotatingAd : public cKivoContainer {
public:
    static constexpr double CMP_WIDTH = 472, CMP_HEIGHT = 510;
    cmpRotatingAd();
    std::string_view ClassName() const override { return "cmpRotatingAd"; }

private:
    void DisplayAd(std::size_t index);
    void CreatePicture(const cAdDef& ad, cQuorvansKivoFactory& factory);
    void CreateTexts(const cAdDef& ad, cQuorvansKivoFactory& factory);
    void CreateButton(const cAdDef& ad, cQuorvansKivoFactory& factory);
    void CreateNumbers(cQuorvansKivoFactory& factory);
    void PurchaseBundle(const cBundleDef& bundle, bool isForGems);
    void SecondPassedCB();

    std::vector<int> mVisibleAds;
    std::size_t mCurrentAdIndex = 0;
    ui::Ref<cKivoContainer> mAd;
    bool mAdRotationPaused = true;                      // also while the pointer is on the button that buys
    int mAdDisplaySeconds = 0;
    cListener mSecondPassed;
};
