#pragma once
#include "cKivoContainer.h"
#include "cKivoDrag.h"
#include "cKivoImage.h"
#include "texts.h"

struct cScrollViewOptions {
    bool forceScrollbar = false;                        // also where the content fits, because it will grow
    bool showScrollBar = true;
    double sliderOffset = 0;                            // from the view to the bar
    double sliderVerticalPadding = 0;                   // keeps the thumb away from the ends
};

// Shows as much of a tall component as there is room for. The player drags the thumb of the bar beside it.
class cQuorvansScrollView : public cKivoContainer {
public:
    cQuorvansScrollView(double width, double height, ui::Ref<cKivoComponent> content, const cScrollViewOptions& = {});
    std::string_view ClassName() const override { return "cQuorvansScrollView"; }
    double ScrollPosition() const { return mThumb ? mThumb->y : 0; }            // of the thumb
    void Scroll(double delta);                          // moves the thumb on
    void SetScrollBarVisible(bool);
    void ScrollToTop() { ScrollToEnd(-1); }
    void ScrollToBottom() { ScrollToEnd(1); }
    bool IsAtBottom() const;                            // also where all of the content can be seen
    void ContentChanged(double removedAbove);           // what is shown stays where it is, and the thumb shows the new place
    bool IsScrolling() const { return mDrag.IsRunning(); }       // the player holds the thumb

private:
    void CreateScrollbar(double verticalPadding);
    void ScrollToEnd(int direction);
    void GrabThumb(double stageY);

    const ui::Ref<cKivoComponent> mContent;
    ui::Ref<cKivoContainer> mTrack;
    ui::Ref<cKivoImage> mThumb;
    double mMinY = 0, mMaxY = 0;
    cKivoDrag mDrag;
};
