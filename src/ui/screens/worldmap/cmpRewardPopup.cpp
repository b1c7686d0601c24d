#include "cmpRewardPopup.h"

using Look = cQuorvansUiConstants;

cmpRewardPopup::cmpRewardPopup(const cRewardPopupData& data) : cmpCampaignPopup({.SecondsAlone = .85 * UP, .EaseAlone = ui::ease::QuadOut}) {
    constexpr double BANNER_GAP = 10;
    auto panel = mUiFactory.CreateImage(0, 0, "campaign_basic_popup");
    Write(*panel, {145.5, 14, 286, 44}, Look::LabelStyleHeaderKelmScot, 34, {L(data.TitleKey)});
    AddCloseButton(*panel, {531, 30}, [this] { CloseForNext(); });
    CreateItem(*panel, data);
    AddButton(*panel, {213.5, 226}, Look::BUTTON_SIZE_60_150_GREEN, "okay", L("okay"), [this] { CloseForNext(mShareCheckbox.get()); });
    cKivoGroup::cElements parts{panel};
    if (data.Below) parts.push_back(data.Below);
    for (const auto& part : parts) part->SetHorizontalAlignment(eKivoHAlign::CENTER);
    PlaceBelow(mMainContainer->AddChildComponent(ui::New<cKivoVGroup>(std::move(parts), Scale(BANNER_GAP))));
}

void cmpRewardPopup::CreateItem(cKivoComponent& panel, const cRewardPopupData& data) {
    constexpr ui::Rect BOX{40, 74, 140, 150};
    constexpr double TEXT_LEFT = 192;
    auto box = panel.AddChildComponent(ui::New<cKivoContainer>(Scale(BOX.w), Scale(BOX.h)));
    box->x = Scale(BOX.x), box->y = Scale(BOX.y);
    auto picture = rewardPicture(mUiFactory, data.Reward, data.Sizes);
    auto holder = box->AddChildComponent(ui::New<cKivoContainer>(picture->Width(), picture->Height()));
    holder->SetAlignmentProperties({.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER});
    holder->Add(picture);
    if (data.HasAmount) writeAmount(mUiFactory, *holder, data.Reward.Amount, 30, {16, 8});
    Write(panel, {TEXT_LEFT, 78, 330, 36}, Look::LabelStyleGoldKelmScot, 28, {data.Name, ui::TextStyle::Left});
    const bool isShared = cmpSocialCheckBoxPostToWall::IsOffered();
    Write(panel, {TEXT_LEFT, 116, 330, isShared ? 80. : 104.}, Look::LabelStyleBodyKomika, 22, {.Text = data.Description, .Align = ui::TextStyle::Left, .Wraps = true, .FromTop = true});
    if (!isShared) return;
    mShareCheckbox = panel.AddChildComponent(
        ui::New<cmpSocialCheckBoxPostToWall>(data.WallpostType, cmpSocialCheckBoxPostToWall::cReplacements{{"[Item]", data.Name}}));
    mShareCheckbox->x = Scale(TEXT_LEFT), mShareCheckbox->y = Scale(204);
}
