#pragma once
#include "cKivoContainer.h"
#include "cKivoImage.h"

// A picture that fades into the next one.
class cmpFadeImage : public cKivoContainer {
public:
    explicit cmpFadeImage(const std::string& imageName);
    std::string_view ClassName() const override { return "cmpFadeImage"; }
    void FadeToImage(const std::string& imageName);     // nothing when it is the one shown
    void FadeToBitmapData(const ui::BitmapRef& bitmap);

private:
    std::string mImageName;
    ui::Ref<cKivoImage> mBack, mFront;
};
