#include "sceneVerifyAge.h"
#include "frame/cSceneMgr.h"
#include "rdrLanguage.h"

using Look = cQuorvansUiConstants;

sceneVerifyAge::sceneVerifyAge(std::shared_ptr<scenedataVerifyAge> data) : sceneBase(data), mData(*data) {
    addLanguages(mUiFactory, [this](const std::string& code) { LanguageClickedCB(code); });
    accountForm::addSheet(mUiFactory, "age_verify_popup_title");
    mUiFactory.CreateLabelIn({60, 72, 432, 30}, Look::LabelStyleGoldKelmScot, 24,
                             {.text = L("age_verify_popup_subtitle"), .textAlign = ui::TextStyle::Centre});
    CreateCheckBox();
    mUiFactory.CreateLabelIn({66, 160, 420, 62}, Look::LabelStyleBodyKomika, 20,
                             {.maxTextWidth = 420, .text = L("age_text_instructions"), .textAlign = ui::TextStyle::Centre});
    mOkButton = accountForm::addMainButton(mUiFactory, "age_verify_popup_button", "next", false, [this](cComponentData&) { OkClickedCB(); });
}

void sceneVerifyAge::CreateCheckBox() {
    auto box = mUiFactory.CreateRectangle(176, 114, 30, 30, {.fillColor = Look::COLOR_WHITE, .outlineColor = Look::COLOR_BLACK, .outlineThickness = 2},
                                          {.name = "age"});
    box->SetIsButton(true);
    box->AllowMouseOverVisualChanges = false;
    box->SetCustomClickCB([this](cComponentData&) { CheckBoxClickedCB(); });
    mCheckBoxImage = box->AddChildComponent(mUiFactory.CreateImage(5.8, 5.8, "check", {.bitmapDataScale = .5}, {.visible = false}));
    mUiFactory.CreateLabelIn({216, 114, 240, 30}, Look::LabelStyleBodyKomika, 24, {.text = L("age_text_checkbox")});
}

void sceneVerifyAge::CheckBoxClickedCB() {
    mAgeVerified = !mAgeVerified;
    mCheckBoxImage->visible = mAgeVerified;
    mOkButton->SetEnabled(mAgeVerified);
}

void sceneVerifyAge::LanguageClickedCB(const std::string& code) {
    cGlobals::Language = code;
    cGlobals::ReloadLocalization(nullptr);              // and makes this scene anew
}

void sceneVerifyAge::OkClickedCB() {
    constexpr int NOBODY_ASKS_HOW_OLD = 0;
    const cVerifyAgeForm form = mData;                  // the scene goes first
    cSceneMgr::GetInstance().PopStack();
    form.NextStepFunction(NOBODY_ASKS_HOW_OLD, cGlobals::Language, form.SessionId);
}
