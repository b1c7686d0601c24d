#include "cmpVipLeveledUpPopup.h"
#include "cDefDataMgr.h"
#include "cPlayerDataMgr.h"
#include "cardface/cDynamicCardCache.h"
#include "cardface/cmpCardTooltip.h"
#include "cmpVipLevelBanner.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;

cmpVipLeveledUpPopup::cmpVipLeveledUpPopup(const cMailboxMessageData& reward) {
    constexpr double TEXT_WIDTH = 320, TITLE_WIDTH = 286, REWARD_MIDDLE_X = 125, REWARD_MIDDLE_Y = 158, BANNER_BELOW = 80;
    const auto parameter = [&reward](std::size_t place) { return asInt(member(reward.Parameters, place)); };
    const int gems = parameter(1), card = parameter(2), level = parameter(3);
    const bool isCard = member(reward.Parameters, 0) == "CARD";

    mPanel = mUiFactory.CreateImage(0, 0, "campaign_basic_popup", {}, {.filters = {{Look::DropShadow}}, .hAlign = eKivoHAlign::CENTER});
    mPanel->y = mMainContainer->Height();
    auto title = mPanel->AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, Scale(36),
        {.text = replaceFirst(L("vip_leveled_up_popup_tile"), "[level]", std::to_string(level))}, {.hAlign = eKivoHAlign::CENTER, .top = Scale(14), .vAlign = eKivoVAlign::TOP}));
    cQuorvansKivoFactory::FitLabel(*title, Scale(TITLE_WIDTH));

    ui::Ref<cKivoComponent> picture;
    if (isCard) {
        mCard = cGlobals::DynamicCardCache->GetCachedDynamicCard(eCardScale::CARD_SCALE_HALF);
        mCard->UpdateCard(game().GetCardDef(card), {.PlayerData = cGlobals::PlayerDataMgr.get()});
        mCard->SetTooltip(ui::New<cmpCardTooltip>(card));
        picture = mCard;
    } else picture = mUiFactory.CreateImage(0, 0, "gem", {.bitmapDataScale = Scale(.4)});
    mPanel->AddChildComponent(picture);
    picture->x = Scale(REWARD_MIDDLE_X) - picture->Width() / 2, picture->y = Scale(REWARD_MIDDLE_Y) - picture->Height() / 2;

    const auto line = [&](const cKivoLabelStyleDef& style, const std::string& text) {
        return mUiFactory.CreateLabelWithStyle(0, 0, style, Scale(28), {.fontColor = Look::COLOR_BLACK, .maxTextWidth = int(Scale(TEXT_WIDTH)), .text = text,
            .textAlign = ui::TextStyle::Centre, .verticalSpacing = Scale(-8)}, {.hAlign = eKivoHAlign::CENTER});
    };
    mPanel->AddChildComponent(mUiFactory.CreateVGroup(0, 0, {
        line(Look::LabelStyleBodyKelmScot, isCard ? game().GetCardDef(card).CardNameLocalized() : replaceFirst(L("vip_leveled_up_subtitle_gems"), "[amount]", std::to_string(gems))),
        line(Look::LabelStyleBodyKomika, L(isCard ? "vip_leveled_up_message_card" : "vip_leveled_up_message_gems"))}, 0,
        {.hAlign = eKivoHAlign::RIGHT, .right = Scale(45), .vAlign = eKivoVAlign::CENTER}));
    mPanel->AddChildComponent(ui::New<cmpVipLevelBanner>(level, true, false))->SetAlignmentProperties(
        {.bottom = -Scale(BANNER_BELOW + cmpVipLevelBanner::BANNER_HEIGHT), .hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::BOTTOM});
    const bool isLast = level == player().VipLevel();
    mPanel->AddChildComponent(mUiFactory.CreateQuorvansButton(0, 0, Look::BUTTON_SIZE_60_150_GREEN, [this](cComponentData&) {
        SlideOut(*mPanel, [] { popups().GoOn(); });
    }, L(isLast ? "okay" : "next"), {.fontSizeOverride = Scale(30)},
        {.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "vip_next"}))
        ->SetAlignmentProperties({.bottom = -Scale(10), .hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::BOTTOM});
    ShowPopupCB = [this] { SlideIn(*mPanel); };
}

void cmpVipLeveledUpPopup::CleanUp() {
    if (const auto card = std::exchange(mCard, nullptr)) cGlobals::DynamicCardCache->ReturnDynamicCardToCache(card);
    cmpPopup::CleanUp();
}
