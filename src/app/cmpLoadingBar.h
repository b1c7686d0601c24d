#pragma once
#include "cKivoProgressBar.h"
#include "frame/cQuorvansKivoFactory.h"

// What a player sees while pictures load: a bar, a hint, and how far it is.
class cmpLoadingBar : public cKivoContainer {
public:
    cmpLoadingBar();
    std::string_view ClassName() const override { return "cmpLoadingBar"; }
    void Begin();
    void Show(double fill, double percent);             // both of the whole bar: they need not be equal
    void SetDetails(const std::string& text) { mDetails->SetText(text); }
    void FadeOut(std::function<void()> done);

private:
    void UpdateLoadingText();
    cQuorvansKivoFactory mUiFactory{*this};
    ui::Ref<cKivoImage> mForeground;
    ui::Ref<cKivoLabel> mHint, mPercentage, mDetails;
    std::vector<std::string> mAllLoadingStrings, mLoadingStrings;   // keys; the latter not yet shown in this round
    double mNextStringTime = 0;
};
