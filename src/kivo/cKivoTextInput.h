#pragma once
#include "TextInput.h"
#include "cKivoContainer.h"
#include "cKivoLabel.h"

struct cKivoTextInputOptions {
    ui::TextStyle::Align align = ui::TextStyle::Left;
    std::string defaultText;                            // shown while the field is empty and nobody types
    double defaultTextAlpha = 1;
    bool displayAsPassword = false;
    std::vector<ui::Filter> filters;
    double height = 30;
    int maxChars = 16;
    bool multiline = false;
    std::function<void(const std::string&)> onChange;   // after every edit
    std::optional<std::string> restrict = "A-Za-z. ";   // the characters that can be typed; nullopt: all
    std::string text;
    int verticalSpacing = -2;
    double width = 0;
};

// A field to type into, of fixed size: its text scrolls. A finger's next tap anywhere ends the editing.
class cKivoTextInput : public cKivoLabel {
public:
    cKivoTextInput(std::string font, double size, std::uint32_t colour, cKivoTextInputOptions options = {});
    void CleanUp() override;
    std::string Text() const override;                  // "" while the placeholder is shown
    void SetText(const std::string&) override;          // "" changes nothing: see ClearText
    void ClearText();
    void SetDefaultText(const std::string& text) { mDefaultText = text; }        // from the next time on that the field is left empty
    void SetEnabled(bool) override;
    void SetHeight(double);
    void SetFieldFocus();
    void SetFocusWithText(const std::string& text, bool withShield = false);    // the caret goes to its end

private:
    ui::TextInput& Field() const { return static_cast<ui::TextInput&>(*GetTextField()); }
    void TextChanged();
    void FocusIn();
    void FocusOut();
    void EndEditing();

    std::function<void(const std::string&)> mOnChangeEventCallback;
    std::string mDefaultText;
    const double mDefaultTextAlpha;
    const bool mIsPassword;
    const double mWidth;
    bool mDefaultTextDisplayed = false;
    ui::Ref<cKivoContainer> mClickShield;
};
