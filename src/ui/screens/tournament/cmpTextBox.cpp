#include "cmpTextBox.h"

cmpTextBox::cmpTextBox(ui::Rect box, const cKivoLabelStyleDef& style, double fontSize, const std::string& text, eKivoHAlign side)
    : cKivoContainer(Scale(box.w), Scale(box.h)), mFontSize(Scale(fontSize)) {
    x = Scale(box.x), y = Scale(box.y);
    pointer = pointerChildren = false;
    cQuorvansKivoFactory factory(*this);
    factory.CreateContainer(0, 0, Width(), Height());
    mLabel = factory.CreateLabelWithStyle(0, 0, style, mFontSize, {}, {.hAlign = side, .vAlign = eKivoVAlign::CENTER});
    SetText(text);
}

void cmpTextBox::SetText(const std::string& text) {
    if (text == mText) return;                          // most of them are told each second
    mText = text;
    cQuorvansKivoFactory::SetFittingText(*mLabel, text, mFontSize, Width());
}

void cmpTextBox::SetHtmlText(const std::string& html) {
    mText = html;
    mLabel->SetHtmlText(html);
    mLabel->UpdatePosition();
}

void cmpTextBox::SetLook(const cKivoLabelStyleDef& style, double fontSize) {
    mFontSize = Scale(fontSize);
    mLabel->SetLabelStyle(style);
    cQuorvansKivoFactory::SetFittingText(*mLabel, mText, mFontSize, Width());
}
