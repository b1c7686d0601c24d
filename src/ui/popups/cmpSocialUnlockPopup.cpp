#include "cmpSocialUnlockPopup.h"
#include "cResourceMgr.h"
#include "cardface/cmpCardTooltip.h"
#include "cardface/cmpStaticCard.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;

ui::Ref<cKivoImage> pictureOnBurst(const std::string& name, double scale, std::vector<ui::Filter> filters) {
    cResourceMgr& assets = cResourceMgr::GetInstance();
    const auto burst = ui::New<cKivoImage>(assets.getBitmapAsset("star_burst_large"));
    const auto picture = burst->AddChildComponent(ui::New<cKivoImage>(assets.getBitmapAssetScaled(name, Scale(scale), Scale(scale))));
    picture->filters = std::move(filters);
    picture->SetAlignmentProperties({.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER});
    return burst;
}

cSocialUnlockPopupData socialNews(const std::string& wallpostType, const std::string& pictureName, cmpSocialCheckBoxPostToWall::cReplacements replacements) {
    const std::string key = "social_unlock_popup_" + wallpostType;
    const auto picture = pictureOnBurst(pictureName);
    picture->filters = {Look::DropShadow};
    return {.TitleText = L(key + "_title"), .ImageComponent = picture, .HeaderText = L(key + "_header"), .MessageText = L(key + "_message"),
            .WallpostType = wallpostType, .WallpostReplacements = std::move(replacements)};
}

cmpSocialUnlockPopup::cmpSocialUnlockPopup(cSocialUnlockPopupData data)
    : mData(std::move(data)), mBackground(mUiFactory.CreateImage(0, Scale(cConstants::GAME_HEIGHT), "campaign_basic_popup", {}, {.hAlign = eKivoHAlign::CENTER})),
      mPanelFactory(*mBackground) {
    constexpr double SPEED = .85;
    mPanelFactory.CreateContainer(0, 0, mBackground->Width(), mBackground->Height());
    mPanelFactory.CreateLabelIn({Scale(109), Scale(7), Scale(366), Scale(58)}, Look::LabelStyleHeaderKelmScot, Scale(30),
                                {.text = mData.TitleText, .textAlign = ui::TextStyle::Centre});
    if (mData.CloseButton)
        mPanelFactory.CreateQuorvansCloseButton(0, 0, [this](cComponentData&) { Close(false); },
            {.hAlign = eKivoHAlign::RIGHT, .right = Scale(5), .top = Scale(25), .vAlign = eKivoVAlign::TOP})->name = "close";
    CreateContent();
    ShowPopupCB = [this] {
        ReloadCard();
        SlideIn(*mBackground, Look::POPUP_SLIDE_UP_SPEED * SPEED);
        pointerChildren = true;
    };
}

void cmpSocialUnlockPopup::CreateContent() {
    constexpr double X = 31, Y = 74, WIDTH = 510, HEIGHT = 196, ABOVE = 15, IMAGE_SHARE = .28, TEXT_MARGIN = 13, BOX_ABOVE = 40, BUTTON_BELOW = 26;
    const auto content = mPanelFactory.CreateContainer(Scale(X), Scale(Y), Scale(WIDTH), Scale(HEIGHT));
    const auto header = mPanelFactory.CreateLabelIn({0, Scale(ABOVE), Scale(WIDTH), 0}, Look::LabelStyleGoldKelmScot, Scale(30),
                                                    {.text = mData.HeaderText, .textAlign = ui::TextStyle::Centre});
    header->y = Scale(ABOVE);
    const double top = header->y + header->Height(), height = content->Height() - header->Height() - Scale(ABOVE), imageWidth = std::floor(Scale(WIDTH) * IMAGE_SHARE);
    if (mData.ImageComponent) {
        const auto box = mPanelFactory.AddComponent(0, top, ui::New<cKivoContainer>(imageWidth, height));
        box->AddChildComponent(mData.ImageComponent)->SetAlignmentProperties({.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER});
    }
    mPanelFactory.CreateLabelWithStyle(imageWidth, top + Scale(ABOVE), Look::LabelStyleBodyKomika, Scale(20),
        {.maxTextWidth = int(Scale(WIDTH) - imageWidth - Scale(TEXT_MARGIN)), .text = mData.MessageText, .verticalSpacing = Scale(-5)});
    if (!mData.WallpostType.empty() && cmpSocialCheckBoxPostToWall::IsOffered()) {
        mPostToWall = mPanelFactory.AddComponent(imageWidth, 0, ui::New<cmpSocialCheckBoxPostToWall>(mData.WallpostType, mData.WallpostReplacements));
        mPostToWall->y = top + height - Scale(BOX_ABOVE) - mPostToWall->Height();
    }
    const auto button = mPanelFactory.CreateQuorvansButton(0, 0, Look::BUTTON_SIZE_60_150_GREEN, [this](cComponentData&) {
        cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
        Close(true);
    }, L("okay"), {}, {.hAlign = eKivoHAlign::CENTER, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "okay"});
    button->y = content->Height() + Scale(BUTTON_BELOW) - button->Height();
}

void cmpSocialUnlockPopup::ReloadCard() {
    auto* card = dynamic_cast<cmpStaticCard*>(mData.ImageComponent.get());
    if (!card) return;
    card->ReloadImage();
    if (auto* tooltip = dynamic_cast<cmpCardTooltip*>(card->Tooltip().get())) tooltip->ReloadStaticCard();
}

void cmpSocialUnlockPopup::Close(bool post) {
    constexpr double SPEED = .9;
    SlideOut(*mBackground, [this, post] {
        const auto closed = mData.ClosedCB;
        if (post && mPostToWall) mPostToWall->PostToWall();
        popups().CloseGenericKivoComponentPopup();
        if (closed) closed();
        popups().ShowNextPopup();
    }, Look::POPUP_SLIDE_DOWN_SPEED * SPEED);
}
