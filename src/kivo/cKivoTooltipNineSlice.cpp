#include "cKivoTooltipNineSlice.h"
#include "cKivoFactory.h"

cKivoTooltipNineSlice::cKivoTooltipNineSlice(const cKivoNineSliceDef& def, const cKivoLabelStyleDef& labelStyle, double fontSize,
                                             double maxTextWidth, const std::string& text, bool isHtml, double textBuffer)
    : mMaxTextWidth(maxTextWidth), mTextBuffer(textBuffer) {
    cKivoFactory factory(*this);
    factory.CreateContainer(0, 0);
    mNineSlice = factory.CreateNineSliceImage(0, 0, def, 100, 100);
    mLabel = mNineSlice->AddChildComponent(factory.CreateLabelWithStyle(0, 0, labelStyle, fontSize, {},
        {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER}));
    mLabel->SetWordWrap(true);
    Show(text, isHtml);
}

void cKivoTooltipNineSlice::CleanUp() {
    mNineSlice = nullptr;
    mLabel = nullptr;
    cKivoComponent::CleanUp();
}

void cKivoTooltipNineSlice::Show(const std::string& text, bool isHtml) {
    if (CleanedUp()) return;
    mLabel->SetMaxTextWidth(mMaxTextWidth);             // or it would wrap where the last text did
    if (isHtml) mLabel->SetHtmlText(text);
    else mLabel->SetText(text);
    mLabel->SetMaxTextWidth(std::min(mLabel->TextWidth() + mTextBuffer, mMaxTextWidth));
    mLabel->ResizeParentToFit(mTextBuffer, mTextBuffer);
}
