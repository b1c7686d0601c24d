#pragma once
#include "cKivoImage.h"
#include "cKivoLabel.h"

struct cKivoProgressBarOptions {
    bool animateOnChange = false;
    std::uint32_t backgroundColor = 0;
    std::uint32_t color = 0;                            // tints the bar's picture
    int ellipseHeight = 6, ellipseWidth = 6;
    std::string fontName = "Komika";
    double fontSize = 18;                               // 0: no label is seen
    std::uint32_t outlineColor = 0;
    double outlineThickness = 2;
    bool showAsPercent = false;
};

class cKivoProgressBar : public cKivoComponent {
public:
    cKivoProgressBar(const ui::Bitmap& barImage, double width, cKivoProgressBarOptions options = {});
    std::string_view ClassName() const override { return "cKivoProgressBar"; }
    void CleanUp() override;
    void SetProgress(double current, double max);
    void PreviewProgress(int current, int max, bool show);      // beside the progress itself, which stays
    bool AnimateOnChange;
    double AnimationLengthS = 2.5;
    const ui::Ref<cKivoLabel>& Label() const { return mLabel; }
    double Width() const override { return mWidth * scaleX; }
    double Height() const override { return mHeight * scaleY; }
private:
    std::string ValueText(double current, double max) const;

    ui::Ref<cKivoImage> mFilledPortion, mPreviewPortion;
    ui::Ref<cKivoLabel> mLabel;
    double mWidth, mHeight;
    bool mShowAsPercent;
};
