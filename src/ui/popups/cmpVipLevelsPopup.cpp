#include "cmpVipLevelsPopup.h"
#include "cDefDataMgr.h"
#include "cPlayerDataMgr.h"
#include "cmpVipLevelBanner.h"
#include "frame/shortcuts.h"
#include "rdrVipLevel.h"
#include "screens/store/cmpPurchaseGemsPopup.h"

using Look = cQuorvansUiConstants;

cmpVipLevelsPopup::cmpVipLevelsPopup() {
    constexpr double TITLE_MIDDLE = 37, TITLE_WIDTH = 360, HEADINGS = 90, HEADING_WIDTH = 100, LIST = 114, LIST_HEIGHT = 275, BUTTON = 388, BANNER_BELOW = 30;
    const auto centredAt = [](double top, double aside = 0) {
        return cKivoOptions{.hAlign = eKivoHAlign::CENTER, .hCenter = Scale(aside), .top = Scale(top), .vAlign = eKivoVAlign::TOP};
    };
    mPanel = mUiFactory.CreateImage(0, 0, "campaign_popup_small", {}, {.filters = {{Look::DropShadow}}, .hAlign = eKivoHAlign::CENTER});
    mPanel->y = mMainContainer->Height();
    auto title = mPanel->AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, Scale(36), {.text = L("vip_popup_title")},
                                                                           {.hAlign = eKivoHAlign::CENTER}));
    cQuorvansKivoFactory::FitLabel(*title, Scale(TITLE_WIDTH));
    title->y = Scale(TITLE_MIDDLE) - title->Height() / 2;
    for (const double side : {1, -1}) {                 // a pair that looks at each other
        constexpr double ROSES = .55, MARGIN = 12, TOP = 22;
        auto roses = mPanel->AddChildComponent(mUiFactory.CreateImage(0, Scale(TOP), "tournament_cupRoses", {.bitmapDataScale = Scale(ROSES)}));
        roses->scaleX = side;
        roses->x = side > 0 ? Scale(MARGIN) : mPanel->Width() - Scale(MARGIN);
    }
    const auto heading = [&](const char* key, double x) {
        auto label = mPanel->AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleBodyKelmScot, Scale(18), {.text = L(key)}, centredAt(HEADINGS, x)));
        cQuorvansKivoFactory::FitLabel(*label, Scale(HEADING_WIDTH));
    };
    heading("vip_popup_subtitle_level", rdrVipLevel::LEVEL_X);
    heading("vip_popup_subtitle_total_gems", rdrVipLevel::GEMS_X);
    heading("vip_popup_subtitle_reward", rdrVipLevel::REWARD_X);

    auto rows = std::make_shared<std::vector<cKivoRow>>();
    for (int i = 0; const cVipLevelDef& level : game().VipLevelDefs()) {
        if (level.Level != 0) rows->push_back(std::make_shared<rVipLevelData>(level, i));
        ++i;
    }
    auto list = mPanel->AddChildComponent(mUiFactory.CreateTouchGrid(0, 0, Scale(rdrVipLevel::RDR_WIDTH), Scale(LIST_HEIGHT), 1, RendererClass<rdrVipLevel>(), rows, {.showSlider = false}));
    list->SetAlignmentProperties(centredAt(LIST));
    mPanel->AddChildComponent(mUiFactory.CreateQuorvansButton(0, 0, Look::BUTTON_SIZE_60_150, [this](cComponentData&) { Close(); }, L("okay"), {.fontSizeOverride = Scale(30)},
        {.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "vip_okay"}))->SetAlignmentProperties(centredAt(BUTTON));
    mPanel->AddChildComponent(ui::New<cmpVipLevelBanner>(player().VipLevel(), false, false))
        ->SetAlignmentProperties({.bottom = -Scale(BANNER_BELOW + cmpVipLevelBanner::BANNER_HEIGHT), .hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::BOTTOM});
    ShowPopupCB = [this] { SlideIn(*mPanel); };
}

void cmpVipLevelsPopup::Close() {
    SlideOut(*mPanel, [] { popups().ShowGenericKivoComponentPopup(ui::New<cmpPurchaseGemsPopup>()); });
}
