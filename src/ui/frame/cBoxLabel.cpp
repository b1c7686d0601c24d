#include "cBoxLabel.h"

cBoxLabel::cBoxLabel(const ui::Rect& box, const cKivoLabelStyleDef& style, double fontSize, const cBoxLabelOptions& options)
    : cKivoContainer(box.w, box.h), mFontSize(fontSize) {
    x = box.x, y = box.y;
    pointer = pointerChildren = false;
    mLabel = AddChildComponent(ui::New<cKivoLabel>(style.FontName, fontSize, cKivoLabelOptions{
        .filters = style.Filters, .fontColor = style.Color, .maxTextWidth = options.wraps ? int(box.w) : 0,
        .textAlign = options.hAlign == eKivoHAlign::LEFT ? ui::TextStyle::Left : ui::TextStyle::Centre, .verticalSpacing = options.lineSpacing}));
    mLabel->SetAlignmentProperties({.hAlign = options.hAlign, .vAlign = options.vAlign});
    SetText(options.text);
}

void cBoxLabel::SetText(const std::string& text) {
    if (text == Text()) return;
    mLabel->SetText(text);
    Fit();
}

void cBoxLabel::SetHtmlText(const std::string& html) {
    mLabel->SetHtmlText(html);
    mLabel->UpdatePosition();
}

void cBoxLabel::SetLook(const cKivoLabelStyleDef& style, double fontSize) {
    mFontSize = fontSize;
    mLabel->SetLabelStyle(style);
    Fit();
}

void cBoxLabel::Fit() {
    constexpr double SMALLEST = 8;
    for (double size = mFontSize; size >= SMALLEST; --size) {
        if (size != mLabel->FontSize()) mLabel->SetFontSize(size);
        if (mLabel->TextWidth() <= Width() && (mLabel->MaxTextWidth() == 0 || mLabel->TextHeight() <= Height())) return;
    }
}

void cBoxLabel::Pop() {
    constexpr double LARGER = 4. / 3, SECONDS = .25;
    mLabel->PopText(mLabel->FontSize() * LARGER, mLabel->FontSize(), SECONDS);
}

ui::Ref<cBoxLabel> addText(ui::Node& parent, const ui::Rect& box, const cKivoLabelStyleDef& style, double fontSize, const cBoxLabelOptions& options) {
    return parent.Add(ui::New<cBoxLabel>(box, style, fontSize, options));
}
