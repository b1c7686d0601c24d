/*
 * Turns the place of a thumb on a bar into a whole number, and back. Drags, bar taps, the step
 * buttons and the setters all end in ScrollTo, which keeps the thumb between mSliderMinX and
 * mSliderMaxX and then tells the owner. The number itself is not stored: Value works it out from
 * the thumb's x, so both limits must be set before anything scrolls.
 */
#include "cQuorvansHSlider.h"
#include "cResourceMgr.h"

using Look = cQuorvansUiConstants;

cQuorvansHSlider::cQuorvansHSlider(double barWidth, int maxValue, cHSliderOptions options)
    : mBarWidth(barWidth), mMaxValue(maxValue), mOptions(std::move(options)) {
    constexpr double BUTTON = 44;
    mContainer = mUiFactory.CreateContainer(0, 0, mBarWidth, Scale(HEIGHT));
    CreateBar();
    mSliderImage = mUiFactory.CreateImage(0, 0, "scroller", {}, {.name = "thumb", .vAlign = eKivoVAlign::CENTER});
    // The thumb runs between the two buttons. The bar needs room for both of them and the thumb,
    // because std::clamp in ScrollTo requires the lower limit not to exceed the upper one.
    mSliderMinX = Scale(BUTTON + mOptions.edgeInset);
    mSliderMaxX = mBarWidth - mSliderMinX - mSliderImage->Width();
    // Set directly and not through ScrollTo, so that making a slider reports no change.
    mSliderImage->x = mSliderMinX;
    mSliderImage->SetIsButton(true);
    mSliderImage->SetCustomMouseDownCB([this](cComponentData&) {
        mDrag.Start(*this, [this](ui::Point onStage) {
            ScrollTo(mContainer->FromStage({std::trunc(onStage.x), onStage.y}).x - mSliderImage->Width() / 2, false);
        }, [this] {
            // Calls a copy: the owner may clean up the slider from within the callback, and
            // CleanUp empties mOptions.
            if (const auto stopped = mOptions.stoppedScrollingCB) stopped();
        });
    });
    mSubtractOneButton = CreateStepButton(Look::BUTTON_SIZE_44_44_MINUS, "minus", eKivoHAlign::LEFT, -1);
    mAddOneButton = CreateStepButton(Look::BUTTON_SIZE_44_44_PLUS, "plus", eKivoHAlign::RIGHT, 1);
}

void cQuorvansHSlider::CleanUp() {
    mDrag.Stop();
    mOptions = {};
    cKivoComponent::CleanUp();
}

// The bar's picture is a strip, one unit wide. A frame lies over it, and then the whole bar takes the taps.
void cQuorvansHSlider::CreateBar() {
    constexpr double CORNER = 6;
    const double height = Scale(BAR_HEIGHT), width = mBarWidth - (mOptions.frameImageName.empty() ? 0 : 2 * Scale(CORNER));
    const auto strip = cResourceMgr::GetInstance().getBitmapAsset("progressbar");
    const cKivoOptions centred{.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER};
    mBarImage = mUiFactory.CreateImageFromBitmapData(0, 0,
        cResourceMgr::GetInstance().getBitmapAssetScaled("progressbar", width / strip->Width(), height / strip->Height()), {}, centred);
    ui::Ref<cKivoComponent> tapArea = mBarImage;
    if (!mOptions.frameImageName.empty()) {
        mFrameImage = mUiFactory.CreateImage(0, 0, mOptions.frameImageName, {}, centred);
        mFrameImage->pointer = mFrameImage->pointerChildren = false;
        tapArea = mUiFactory.CreateRectangle(0, 0, mBarWidth, height, {.fillAlpha = .01, .outlineThickness = 0}, centred);
    }
    tapArea->name = "bar";
    tapArea->AllowMouseOverVisualChanges = false;
    tapArea->SetIsButton(true);
    // A click without an event counts as x 0, which ScrollTo turns into the left end. Only moves
    // from here report fromBarClick as true.
    tapArea->SetCustomClickCB([this](cComponentData& data) {
        const double x = data.Event ? mContainer->FromStage(data.Event->stage).x : 0;
        ScrollTo(x - mSliderImage->Width() / 2, true);
    });
}

ui::Ref<cKivoImage> cQuorvansHSlider::CreateStepButton(const char* imageName, const char* buttonName, eKivoHAlign side, int step) {
    const double inset = Scale(mOptions.edgeInset);
    return mUiFactory.CreateQuorvansButton(0, 0, imageName, [this, step](cComponentData&) {
        cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
        ScrollTo(mSliderImage->x + step * (mSliderMaxX - mSliderMinX) / mMaxValue, false);      // without a maximum: to that end
    }, "", {}, {.hAlign = side, .left = inset, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = buttonName, .right = inset,
                .vAlign = eKivoVAlign::CENTER});
}

// Rounds to the nearest number. With limits 50 and 250 and a maximum of 10, a thumb at 155 stands
// at 5.25 and gives 5. A step to the right adds 20, so it stands at 6.25 and gives 6.
int cQuorvansHSlider::Value() const {
    return int(std::floor((mSliderImage->x - mSliderMinX) / (mSliderMaxX - mSliderMinX) * mMaxValue + .5));
}

// The reverse of Value: between 50 and 250, 3 of 10 goes to x 110. Without a maximum, x 0 avoids a
// division by zero and ends at the left limit.
void cQuorvansHSlider::SetValue(int value) {
    ScrollTo(mMaxValue > 0 ? mSliderMinX + double(value) / mMaxValue * (mSliderMaxX - mSliderMinX) : 0, false);
}

void cQuorvansHSlider::SetMaxValue(int maxValue) {
    mMaxValue = maxValue;
    ScrollTo(mSliderMinX, false);
}

void cQuorvansHSlider::ScrollTo(double x, bool fromBarClick) {
    mSliderImage->x = std::clamp(x, mSliderMinX, mSliderMaxX);
    if (const auto changed = mOptions.valueChangedCB) changed(Value(), fromBarClick);
}

void cQuorvansHSlider::SetFrameColour(std::uint32_t colour) { mFrameImage->colour = Look::Tint(colour); }
