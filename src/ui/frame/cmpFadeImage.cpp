#include "cmpFadeImage.h"
#include "cResourceMgr.h"
#include "shortcuts.h"

cmpFadeImage::cmpFadeImage(const std::string& imageName) : cKivoContainer(0, 0), mImageName(imageName) {
    const ui::BitmapRef bitmap = cResourceMgr::GetInstance().getBitmapAsset(imageName);
    mBack = Add(ui::New<cKivoImage>(bitmap));
    mFront = Add(ui::New<cKivoImage>(bitmap));
    mBack->visible = false;
    Resize(mFront->Width(), mFront->Height());
}

void cmpFadeImage::FadeToImage(const std::string& imageName) {
    if (std::exchange(mImageName, imageName) != imageName) FadeToBitmapData(cResourceMgr::GetInstance().getBitmapAsset(imageName));
}

void cmpFadeImage::FadeToBitmapData(const ui::BitmapRef& bitmap) {
    constexpr double FADE = .5;
    timer().KillTweens(this);                              // a fade that still runs would hide the picture behind
    mBack->SetBitmap(eKivoButtonState::NORMAL, mFront->GetBitmap());
    mFront->SetBitmap(eKivoButtonState::NORMAL, bitmap);
    mBack->visible = true;
    mBack->alpha = 1;
    mFront->alpha = 0;
    timer().Animate(mFront, FADE).To<&ui::Node::alpha>(1);
    timer().Animate(mBack, FADE).To<&ui::Node::alpha>(0).Done(Bind([this] { mBack->visible = false; }));
}
