#pragma once
#include "frame/cQuorvansKivoFactory.h"

// A text in a box of the layout. Whatever it says, it stays in the middle or at its side, and becomes smaller where there is no room.
class cmpTextBox : public cKivoContainer {
public:
    cmpTextBox(ui::Rect box, const cKivoLabelStyleDef& style, double fontSize, const std::string& text = "", eKivoHAlign side = eKivoHAlign::CENTER);
    std::string_view ClassName() const override { return "cmpTextBox"; }
    void SetText(const std::string& text);
    void SetHtmlText(const std::string& html);
    void SetLook(const cKivoLabelStyleDef& style, double fontSize);
    cKivoLabel& Label() const { return *mLabel; }

private:
    double mFontSize;
    std::string mText;
    ui::Ref<cKivoLabel> mLabel;
};
