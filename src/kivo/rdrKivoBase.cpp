#include "rdrKivoBase.h"
#include "cGameError.h"

rdrKivoBase::rdrKivoBase(cRendererArgs args)
    : cKivoComponent(args.IsButton), mMouseClickRendererCB(std::move(args.MouseClickCB)), mMouseOverRendererCB(std::move(args.MouseOverCB)),
      mMouseOutRendererCB(std::move(args.MouseOutCB)), mData(std::move(args.Data)), mOnScreen(args.OnScreen), mInitialized(args.OnScreen) {
    if (!mData) throw cGameError("rdrKivoBase: null passed for data to a renderer, this is not allowed");
    ComponentData = std::move(args.ComponentData);
}

void rdrKivoBase::CleanUp() {
    mData = nullptr;
    mMouseClickRendererCB = mMouseOverRendererCB = mMouseOutRendererCB = nullptr;
    cKivoComponent::CleanUp();
}

void rdrKivoBase::UpdateData(const cKivoRow& row) { mData = row; }

static void giveToButtons(const cKivoComponent& component, const std::shared_ptr<cComponentData>& data) {
    for (auto& child : component.Children()) {
        auto part = dynamic_cast<cKivoComponent*>(child.get());
        if (!part) continue;
        if (part->IsButton()) part->ComponentData = data;
        giveToButtons(*part, data);
    }
}

void rdrKivoBase::OnScreen(bool) {
    mOnScreen = mInitialized = true;
    giveToButtons(*this, ComponentData);
}
