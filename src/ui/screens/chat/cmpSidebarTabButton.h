#pragma once
#include "cFlash.h"
#include "frame/cQuorvansKivoFactory.h"

// A tab that hangs from the beam above a list. It belongs into a `cKivoHTabGroup`.
class cmpSidebarTabButton : public cKivoComponent {
public:
    explicit cmpSidebarTabButton(const std::string& text);
    std::string_view ClassName() const override { return "cmpSidebarTabButton"; }
    void CleanUp() override;
    double Width() const override { return mImage->Width(); }
    double Height() const override { return mImage->Height(); }
    void SetFlagShowing(bool on);                       // it flashes: there is something new behind it
    bool IsFlagShowing() const { return mFlash.IsRunning(); }
    void SetLabelText(const std::string& text);
    void SetActive(bool active) override;
    void MouseOverCB(ui::Event&) override;
    void MouseOutCB(ui::Event&) override;

private:
    void Show(eKivoButtonState);                        // colours the wood, not the word
    void ShowResting() { Show(Active() ? eKivoButtonState::NORMAL : eKivoButtonState::INACTIVE); }

    cQuorvansKivoFactory mUiFactory{*this};
    const ui::Ref<cKivoImage> mImage;
    ui::Ref<cKivoLabel> mLabel;
    cFlash mFlash;
};

ui::BitmapRef upsideDown(const ui::BitmapRef& picture, int top, int bottom);    // a copy, with these rows in the other order
