#include "cmpSidebarTabButton.h"
#include "cResourceMgr.h"

using enum eKivoButtonState;

ui::BitmapRef upsideDown(const ui::BitmapRef& picture, int top, int bottom) {
    if (!picture) return nullptr;
    return std::make_shared<ui::Bitmap>(ui::Point{double(picture->w), double(picture->h)}, [=] {
        auto turned = cResourceMgr::ScaleBitmapData(*picture, 1, 1);
        std::uint32_t* pixels = turned->Write();
        const auto row = [&](double unit) { return pixels + int(std::lround(unit * turned->density)) * turned->w; };
        for (std::uint32_t *upper = row(top), *lower = row(bottom + 1) - turned->w; upper < lower; upper += turned->w, lower -= turned->w)
            std::swap_ranges(upper, upper + turned->w, lower);
        return turned;
    }, picture->density);
}

static ui::BitmapRef hangingTab() {
    const ui::BitmapRef tab = cResourceMgr::GetInstance().getBitmapAsset("chat_tab");
    return tab ? upsideDown(tab, 0, int(tab->Height()) - 1) : nullptr;
}

cmpSidebarTabButton::cmpSidebarTabButton(const std::string& text)
    : cKivoComponent(true), mImage(Add(ui::New<cKivoImage>(hangingTab()))) {
    mUiFactory.CreateContainer(0, 0, Width(), Height());
    AllowMouseOverVisualChanges = false;
    SetLabelText(text);
}

void cmpSidebarTabButton::CleanUp() {
    mFlash.Stop();
    cKivoComponent::CleanUp();
}

void cmpSidebarTabButton::SetLabelText(const std::string& text) {
    constexpr double MARGIN = 5, FONT_SIZE = 18;
    discard(mLabel);
    mLabel = mUiFactory.CreateLabelIn({Scale(MARGIN), Scale(1), Width() - 2 * Scale(MARGIN), Height() - Scale(4)},
        cQuorvansUiConstants::LabelStyleHeaderKelmScot, Scale(FONT_SIZE), {.text = text, .textAlign = ui::TextStyle::Centre});
}

void cmpSidebarTabButton::Show(eKivoButtonState state) { mImage->colour = cKivoConstants::ButtonColorTransforms(state); }

void cmpSidebarTabButton::SetFlagShowing(bool on) {
    if (on == mFlash.IsRunning()) return;
    mFlash.Stop();
    ShowResting();
    if (on) mFlash.Start([this](bool isBright) { isBright ? Show(HOVER) : ShowResting(); });
}

void cmpSidebarTabButton::SetActive(bool active) {
    cKivoComponent::SetActive(active);
    ShowResting();
}

void cmpSidebarTabButton::MouseOverCB(ui::Event& event) {
    cKivoComponent::MouseOverCB(event);
    if (Enabled()) Show(NORMAL);
}
void cmpSidebarTabButton::MouseOutCB(ui::Event& event) {
    cKivoComponent::MouseOutCB(event);
    ShowResting();
}
