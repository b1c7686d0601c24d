/*
 * Moves a large map behind a fixed window. While the pointer is down, a frame timer shifts the map
 * by the pointer's steps; on release the last step becomes a speed, which UpdateMovement uses up
 * frame by frame. Drag, throw, centring and zoom all end in AdjustMapScrollToScreen, which keeps
 * the edges out of view. A glide is finished at once when a drag or another glide begins.
 */
#include "cmpWorldMapView.h"
#include "cConstants.h"
#include "frame/cTutorialSequenceMgr.h"
#include "frame/shortcuts.h"

cmpWorldMapView::cmpWorldMapView(double width, double height, ui::Ref<cKivoContainer> map) : cKivoContainer(width, height), mMap(std::move(map)) {
    clip = ui::Rect{0, 0, width, height};
    AddChildComponent(mMap);
    mMap->SetCustomMouseDownCB([this](cComponentData& data) { StartDrag(data.Event->stage); });
    timer().Every(this, 0, [this] { UpdateMovement(); });
}

// ---- dragging

void cmpWorldMapView::StartDrag(ui::Point at) {
    EndGlide();
    mScrollStartPoint = mLastPoint = at;
    mScrollVelocity = {};
    // While a release is still awaited, the drag timer is running too, and a second press must not
    // start another.
    if (mRelease) return;
    mDrag = timer().Every(this, 0, [this] { UpdateScrollPosition(); });
    mRelease = OnStage()->Listen(ui::On::Up, this, [this](ui::Event& event) { EndDrag(event.stage); });
}

void cmpWorldMapView::UpdateScrollPosition() {
    constexpr double MOUSE_SCROLL_DETECT_DISTANCE = 10;
    if (!OnStage() || cTutorialSequenceMgr::IsRunning()) return;
    const ui::Point now = OnStage()->PointerAt(), before = std::exchange(mLastPoint, now);
    Move({now.x - before.x, now.y - before.y});
    // From here on this is no tap, whatever the pointer does until it lets go.
    if (std::hypot(now.x - mScrollStartPoint.x, now.y - mScrollStartPoint.y) > MOUSE_SCROLL_DETECT_DISTANCE) mMap->pointerChildren = false;
}

void cmpWorldMapView::EndDrag(ui::Point at) {
    constexpr double VERTICAL_THROW = double(cConstants::GAME_WIDTH) / cConstants::GAME_HEIGHT;
    mDrag.Cancel();
    std::exchange(mRelease, nullptr)->live = false;
    // mLastPoint is where the pointer was at the last frame, so the difference is already a speed
    // per frame. A pointer held still before release gives no throw.
    mScrollVelocity = {at.x - mLastPoint.x, (at.y - mLastPoint.y) * VERTICAL_THROW};
    mMap->pointerChildren = true;
}

void cmpWorldMapView::UpdateMovement() {
    constexpr double KEPT = .78, SLOWEST = 1;
    if (mScrollVelocity == ui::Point{} || cTutorialSequenceMgr::IsRunning()) return;
    Move(mScrollVelocity);
    // A speed of 10 goes on with 7.8, then about 6.1, and stops after ten frames, when it falls
    // below 1.
    mScrollVelocity = {mScrollVelocity.x * KEPT, mScrollVelocity.y * KEPT};
    if (std::hypot(mScrollVelocity.x, mScrollVelocity.y) < SLOWEST) mScrollVelocity = {};
}

void cmpWorldMapView::Move(ui::Point by) {
    mMap->x += by.x;
    mMap->y += by.y;
    AdjustMapScrollToScreen();
}

// ---- place and size

void cmpWorldMapView::AdjustMapScrollToScreen(bool force) {
    if (cTutorialSequenceMgr::IsRunning() && !force) return;
    // With a window of 800 and a map of 1600 at full size, x stays between -800 and 0.
    mMap->x = std::max(std::min(mMap->x, 0.), Width() - mMap->Width() * ZoomFactor());
    mMap->y = std::max(std::min(mMap->y, 0.), Height() - mMap->Height() * ZoomFactor());
}

void cmpWorldMapView::CenterOn(ui::Point onMap) {
    mMap->x = std::trunc(Width() / 2) - onMap.x * ZoomFactor();
    mMap->y = std::trunc(Height() / 2) - onMap.y * ZoomFactor();
    AdjustMapScrollToScreen();
}

void cmpWorldMapView::EndGlide() {
    if (mGlide) std::exchange(mGlide, nullptr)->Finish();
}

void cmpWorldMapView::GlideTo(const std::function<void()>& place) {
    constexpr double SECONDS = .3;
    // Ends the old glide first, so that the start read below is its goal and not a point halfway.
    EndGlide();
    mScrollVelocity = {};
    const double x = mMap->x, y = mMap->y, zoom = ZoomFactor();
    // The calls really move the map. Their result is taken as the goal, then the map is put back
    // so that the motion starts from the old place.
    place();
    const auto glide = timer().Animate(mMap, SECONDS)
        .To<&ui::Node::x>(mMap->x).To<&ui::Node::y>(mMap->y).To<&ui::Node::scaleX>(ZoomFactor()).To<&ui::Node::scaleY>(ZoomFactor());
    mGlide = glide.motion;
    mMap->x = x, mMap->y = y, mMap->scaleX = mMap->scaleY = zoom;
}

void cmpWorldMapView::ToggleZoom() {
    // The larger ratio wins, so the map covers the window both ways: 800 by 600 over 1600 by 1000
    // gives .5 and .6, hence .6.
    const double smallest = std::max(Width() / mMap->Width(), Height() / mMap->Height());
    mMap->scaleX = mMap->scaleY = ZoomFactor() == FULL_ZOOM_AMOUNT ? std::min(FULL_ZOOM_AMOUNT, smallest) : FULL_ZOOM_AMOUNT;
    AdjustMapScrollToScreen();
}
