#pragma once
#include "cKivoDrag.h"
#include "cQuorvansKivoFactory.h"

struct cHSliderOptions {
    double edgeInset = 0;                               // between the bar's ends and its buttons
    std::string frameImageName;
    std::function<void()> stoppedScrollingCB;           // the player has let go of the thumb
    // After every move, also one that changes nothing. Owners count on that: a new maximum always reports 0.
    std::function<void(int value, bool fromBarClick)> valueChangedCB;
};

// Picks a whole number from 0 to a maximum: by its thumb, a tap on the bar, or the buttons at its ends. The thumb's place
// is all that it knows, so it may stand between two numbers.
class cQuorvansHSlider : public cKivoComponent {
public:
    cQuorvansHSlider(double barWidth, int maxValue, cHSliderOptions options = {});
    std::string_view ClassName() const override { return "cQuorvansHSlider"; }
    void CleanUp() override;
    int Value() const;
    void SetValue(int);
    int MaxValue() const { return mMaxValue; }
    void SetMaxValue(int);                              // starts at 0 again
    const ui::Ref<cKivoImage>& SubtractOneButton() const { return mSubtractOneButton; }
    const ui::Ref<cKivoImage>& AddOneButton() const { return mAddOneButton; }
    bool IsScrolling() const { return mDrag.IsRunning(); }
    void SetFrameColour(std::uint32_t);                 // only where there is a frame
    double Width() const override { return mBarWidth; }
    double Height() const override { return Scale(BAR_HEIGHT); }

private:
    static constexpr double BAR_HEIGHT = 40, HEIGHT = 43;
    void CreateBar();
    ui::Ref<cKivoImage> CreateStepButton(const char* imageName, const char* name, eKivoHAlign side, int step);
    void ScrollTo(double x, bool fromBarClick);

    cQuorvansKivoFactory mUiFactory{*this};
    const double mBarWidth;
    int mMaxValue;
    cHSliderOptions mOptions;
    ui::Ref<cKivoContainer> mContainer;
    ui::Ref<cKivoImage> mBarImage, mFrameImage, mSliderImage, mSubtractOneButton, mAddOneButton;
    double mSliderMinX = 0, mSliderMaxX = 0;
    cKivoDrag mDrag;
};
