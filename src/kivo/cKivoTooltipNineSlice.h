#pragma once
#include "cKivoLabel.h"
#include "cKivoNineSliceImage.h"

// A text on a panel that fits it.
class cKivoTooltipNineSlice : public cKivoComponent {
public:
    cKivoTooltipNineSlice(const cKivoNineSliceDef& def, const cKivoLabelStyleDef& labelStyle, double fontSize, double maxTextWidth,
                          const std::string& text, bool isHtml = false, double textBuffer = 10);
    std::string_view ClassName() const override { return "cKivoTooltipNineSlice"; }
    void CleanUp() override;
    void SetText(const std::string& text) { Show(text, false); }
    void SetHtmlText(const std::string& html) { Show(html, true); }
    double Width() const override { return mNineSlice ? mNineSlice->Width() : 0; }
    double Height() const override { return mNineSlice ? mNineSlice->Height() : 0; }
    const ui::Ref<cKivoLabel>& Label() const { return mLabel; }
    const ui::Ref<cKivoNineSliceImage>& NineSlice() const { return mNineSlice; }
private:
    void Show(const std::string& text, bool isHtml);

    ui::Ref<cKivoNineSliceImage> mNineSlice;
    ui::Ref<cKivoLabel> mLabel;
    double mMaxTextWidth, mTextBuffer;
};
