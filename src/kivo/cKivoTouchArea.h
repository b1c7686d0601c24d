#pragma once
#include "cKivoContainer.h"
#include "cKivoDrag.h"
#include "cKivoImage.h"

struct cKivoTouchAreaOptions {
    bool scrollInertia = true, showSlider = true;       // without a thumb it is never flung
    double sliderOffset = 0;                            // to the right of the view
    bool useMask = true;
};

// Base of what is dragged anywhere on it, and runs on when it is let go of. A thumb beside it shows the place.
class cKivoTouchArea : public cKivoComponent {
public:
    double Width() const override { return mWidth; }
    double Height() const override { return mHeight; }
    void DisableScrolling();

protected:
    cKivoTouchArea(double width, double height, const cKivoTouchAreaOptions& options);
    virtual void ScrollBy(double delta) = 0;            // below 0: towards the end
    void PlaceSlider(double scrolled, double end);      // both 0 or less
    ui::Ref<cKivoContainer> mView;                      // takes the content

private:
    void Press(double stageY);
    void Drag(double stageY);
    void LetGo();
    void Fling(double speed);
    ui::Tween<cKivoImage> FadeSlider(double alpha);

    const double mWidth, mHeight;
    const bool mScrollInertia;
    ui::Ref<cKivoImage> mSlider;
    std::shared_ptr<ui::Listener> mPressed;
    cKivoDrag mDrag;
    double mDragStartTime = 0, mDragLastStageY = 0, mDragLastDeltaY = 0, mDragTotalMovement = 0;
    double mScrollSpeed = 0;                            // of the fling, in units a second
    std::weak_ptr<ui::Motion> mFling;
};
