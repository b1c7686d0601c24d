#include "cKivoSmoothStrip.h"
#include "listTools.h"

cKivoSmoothStrip::cKivoSmoothStrip(bool isHorizontal, int width, int height, const cRendererClass& rendererClass, cKivoRows data,
                                   cKivoSmoothStripOptions options)
    : mIsHorizontal(isHorizontal), mWidth(width), mHeight(height), mCell(int(isHorizontal ? rendererClass.Width : rendererClass.Height)),
      mGap(options.gap) {
    clip = ui::Rect{0, 0, double(width), double(height)};
    mView = Add(ui::New<cKivoContainer>(width, height));
    auto coordinate = [isHorizontal](const ui::Event& event) { return int(isHorizontal ? event.stage.x : event.stage.y); };
    mView->Listen(ui::On::Down, this, [this, coordinate](ui::Event& event) { mDraggedFrom = coordinate(event); });
    mView->Listen(ui::On::Move, this, [this, coordinate](ui::Event& event) {
        if (mDraggedFrom) Scroll(coordinate(event) - std::exchange(*mDraggedFrom, coordinate(event)));
    });
    for (auto end : {ui::On::Up, ui::On::Out}) mView->Listen(end, this, [this](ui::Event&) { mDraggedFrom.reset(); });

    cRendererArgs args = relays(options);
    args.MouseOverCB = [this, ownersCB = args.MouseOverCB](cComponentData& cell) {
        if (!mDraggedFrom) ownersCB(cell);
    };
    args.OnScreen = true;
    for (auto& row : *data) {
        mChildren.push_back(mView->Add(makeRenderer(rendererClass, row, int(mChildren.size()), args)));
        mChildren.back()->OnScreen(true);
    }
    mVisibleChildren = mChildren;
    cKivoSmoothStrip::Redraw();
}

void cKivoSmoothStrip::CleanUp() {
    mFilterFunction = nullptr;
    mSortFunction = nullptr;
    mVisibleChildren.clear();
    for (auto& renderer : std::exchange(mChildren, {})) renderer->CleanUp();    // also those out of view
    cKivoComponent::CleanUp();
}

void cKivoSmoothStrip::Redraw() {
    const int length = mIsHorizontal ? mWidth : mHeight;
    for (int at = mScrolled; auto& renderer : cRenderers(mVisibleChildren)) {
        const bool isInView = at > -mCell && at < length;
        if (isInView && !renderer->IsOnScreen()) {
            renderer->OnScreen(!renderer->Initialized());
            mView->Add(renderer);
        }
        if (!isInView) takeOffScreen(*renderer);
        (mIsHorizontal ? renderer->x : renderer->y) = at;
        at += mCell + mGap;
    }
    cKivoComponent::Redraw();
}

void cKivoSmoothStrip::Scroll(int delta) {
    if (delta == 0) return;
    const int length = int(mVisibleChildren.size()) * (mCell + mGap) - mGap;
    mScrolled = std::clamp(mScrolled + delta, std::min((mIsHorizontal ? mWidth : mHeight) - length, 0), 0);
    Redraw();
}

void cKivoSmoothStrip::SetFilterFunction(cKivoFilter filter) {
    mFilterFunction = std::move(filter);
    ApplyFilterAndSortFunctions();
}

void cKivoSmoothStrip::SetSortFunction(cKivoOrder order) {
    mSortFunction = std::move(order);
    ApplyFilterAndSortFunctions();
}

void cKivoSmoothStrip::ApplyFilterAndSortFunctions() {
    for (auto& renderer : cRenderers(mVisibleChildren)) takeOffScreen(*renderer);
    mVisibleChildren = filtered(mChildren, mFilterFunction);
    sortRows(mVisibleChildren, mSortFunction);
    mScrolled = 0;
    mDraggedFrom.reset();
    Redraw();
}
