#pragma once
#include "Scheduler.h"
#include "cKivoContainer.h"

// The window onto a map that is larger than it: the player drags the map, throws it, and looks at it from further away.
// The map always covers the window. While a tutorial runs it stands still.
class cmpWorldMapView : public cKivoContainer {
public:
    static constexpr double FULL_ZOOM_AMOUNT = 1;
    cmpWorldMapView(double width, double height, ui::Ref<cKivoContainer> map);
    std::string_view ClassName() const override { return "cmpWorldMapView"; }
    double ZoomFactor() const { return mMap->scaleX; }
    void ToggleZoom();                                  // between full size and the most that fits
    void CenterOn(ui::Point onMap);
    void GlideTo(const std::function<void()>& place);   // instead of jumping where the calls in it put the map
    void AdjustMapScrollToScreen(bool force = false);   // force: also during a tutorial

private:
    void StartDrag(ui::Point at);
    void UpdateScrollPosition();
    void EndDrag(ui::Point at);
    void UpdateMovement();
    void Move(ui::Point by);
    void EndGlide();

    const ui::Ref<cKivoContainer> mMap;
    ui::Point mScrollStartPoint, mLastPoint, mScrollVelocity;       // on the stage; the last one in units a frame
    ui::Timer mDrag;
    std::shared_ptr<ui::Motion> mGlide;
    std::shared_ptr<ui::Listener> mRelease;
};
