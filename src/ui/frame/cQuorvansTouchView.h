#pragma once
#include "cKivoTouchArea.h"

// Shows as much of a tall component as there is room for. The player drags it with the finger.
class cQuorvansTouchView : public cKivoTouchArea {
public:
    cQuorvansTouchView(double width, double height, ui::Ref<cKivoComponent> content, const cKivoTouchAreaOptions& options = {.sliderOffset = 15})
        : cKivoTouchArea(width, height, options), mContent(mView->AddChildComponent(std::move(content))) {}
    std::string_view ClassName() const override { return "cQuorvansTouchView"; }
    double ScrollPosition() const { return -mContent->y; }          // how much is hidden above
    void Scroll(double delta) { ScrollBy(-delta); }
    void ScrollToBottom() { ScrollBy(-mContent->Height()); }
    bool IsAtBottom() const { return mContent->y + mContent->Height() <= Height() + 1; }

private:
    void ScrollBy(double delta) override {
        const double end = std::min(Height() - mContent->Height(), 0.);
        mContent->y = std::clamp(mContent->y + delta, end, 0.);
        PlaceSlider(mContent->y, end);
    }
    const ui::Ref<cKivoComponent> mContent;
};
