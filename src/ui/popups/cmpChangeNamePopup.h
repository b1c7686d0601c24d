#pragma once
#include "cKivoTextInput.h"
#include "cServiceResult.h"
#include "frame/cmpPopup.h"
#include "iScheduler.h"

// A new name for the player. The first change is free; whether a name is, shows while he types.
class cmpChangeNamePopup : public cmpPopup {
public:
    cmpChangeNamePopup();
    std::string_view ClassName() const override { return "cmpChangeNamePopup"; }

private:
    static constexpr double CHECK_USERNAME_DELAY = 1.5;             // seconds after the last letter
    static bool IsFree();
    static bool CanPay();
    void CreateNameBox();
    void CreateConfirmButton();
    void InputBoxChanged(const std::string& text);
    void CheckName();
    void ShowAnswer(const std::string& name, bool isAvailable);
    void PurchaseClicked();
    void Renamed(const std::string& name, const cJson& account);
    void Close();

    const bool mIsFree = IsFree();
    const ui::Ref<cKivoImage> mBackground;
    cQuorvansKivoFactory mPanelFactory;                 // of what stands on it
    ui::Ref<cKivoTextInput> mNameInputBox;
    ui::Ref<cKivoImage> mNameStatusIcon, mConfirmButton;
    cTimer mInputChangedTimer;
};
