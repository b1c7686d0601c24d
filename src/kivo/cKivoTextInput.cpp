#include "cKivoTextInput.h"
#include "Shape.h"
#include "Stage.h"
#include "cConstants.h"

cKivoTextInput::cKivoTextInput(std::string font, double size, std::uint32_t colour, cKivoTextInputOptions options)
    : cKivoLabel(std::move(font), size,
                 {.filters = std::move(options.filters), .fontColor = colour, .maxTextWidth = options.multiline ? int(options.width) : 0,
                  .text = std::move(options.text), .textAlign = options.align, .verticalSpacing = options.verticalSpacing},
                 ui::New<ui::TextInput>()),
      mOnChangeEventCallback(std::move(options.onChange)), mDefaultText(std::move(options.defaultText)),
      mDefaultTextAlpha(options.defaultTextAlpha), mIsPassword(options.displayAsPassword), mWidth(options.width) {
    ui::TextInput& field = Field();
    field.maxChars = std::size_t(std::max(options.maxChars, 0));
    field.multiline = options.multiline;
    if (options.restrict) field.Restrict(*options.restrict);
    field.SetPassword(mIsPassword);
    SetHeight(options.height);
    field.onChange = [this](const std::string&) { TextChanged(); };
    field.Listen(ui::On::FocusIn, this, [this](ui::Event&) { FocusIn(); });
    field.Listen(ui::On::FocusOut, this, [this](ui::Event&) { FocusOut(); });
    field.Listen(ui::On::Tap, this, [this](ui::Event& event) {
        if (event.touch) SetFocusWithText(Text(), true);        // a mouse has already put the caret where it clicked
    });
    FocusOut();

    double width = Scale(cConstants::GAME_WIDTH_WITH_CHAT()), height = Scale(cConstants::GAME_HEIGHT);
    mClickShield = ui::New<cKivoContainer>(width, height);
    mClickShield->Add(ui::New<ui::Shape>(ui::Rect{0, 0, width, height}, [](ui::Pen&) {}));
    mClickShield->SetCustomClickCB([this](cComponentData&) { EndEditing(); });
}

void cKivoTextInput::CleanUp() {
    mClickShield->Remove();
    mClickShield->CleanUp();
    Field().onChange = nullptr;
    mOnChangeEventCallback = nullptr;
    cKivoLabel::CleanUp();
}

std::string cKivoTextInput::Text() const { return mDefaultTextDisplayed ? "" : Field().Value(); }

void cKivoTextInput::SetText(const std::string& text) {
    if (text.empty()) return FocusOut();
    FocusIn();
    cKivoLabel::SetText(text);
}

void cKivoTextInput::ClearText() {
    FocusIn();
    cKivoLabel::SetText("");
}

void cKivoTextInput::SetEnabled(bool enabled) {
    cKivoLabel::SetEnabled(enabled);
    Field().editable = enabled;
}

void cKivoTextInput::SetHeight(double height) { Field().SetField(mWidth, height); }

void cKivoTextInput::SetFieldFocus() {
    if (ui::Stage* stage = OnStage()) stage->Focus(&Field());
}

void cKivoTextInput::SetFocusWithText(const std::string& text, bool withShield) {
    ui::Stage* stage = OnStage();
    if (!stage) return;
    stage->Focus(&Field());
    Field().SetValue(text);
    if (withShield) stage->Add(mClickShield);
}

void cKivoTextInput::EndEditing() {
    if (ui::Stage* stage = mClickShield->OnStage()) stage->Focus(nullptr);
    mClickShield->Remove();
}

void cKivoTextInput::TextChanged() {
    if (Field().Value() == "\n") Field().SetValue("");  // Enter alone says nothing
    if (auto changed = mOnChangeEventCallback) changed(Field().Value());
}

// ---- the placeholder, which is never masked

void cKivoTextInput::FocusIn() {
    if (!std::exchange(mDefaultTextDisplayed, false)) return;
    Field().alpha = 1;
    Field().SetValue("");
    Field().SetPassword(mIsPassword);
}

void cKivoTextInput::FocusOut() {
    ui::Stage* stage = OnStage();
    bool isFocused = stage && stage->Focused() == &Field();
    if (mDefaultText.empty() || mDefaultTextDisplayed || isFocused || !Field().Value().empty()) return;
    mDefaultTextDisplayed = true;
    Field().alpha = mDefaultTextAlpha;
    Field().SetPassword(false);
    Field().SetValue(mDefaultText);
}
