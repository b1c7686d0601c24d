#include "cmpChinaHealthWarningPopup.h"
#include "cAchievementMgr.h"
#include "cmpHeader.h"

using Look = cQuorvansUiConstants;

cmpChinaHealthWarningPopup::cmpChinaHealthWarningPopup(eMessageType type) {
    constexpr double SLIDE_UP = Look::POPUP_SLIDE_UP_SPEED * .85, SLIDE_DOWN = Look::POPUP_SLIDE_DOWN_SPEED * .9;
    constexpr double BODY_WIDTH = 510, BODY_HEIGHT = 196, TEXT_MARGIN = 15, RAISED = 8, OVERHANG = 26;
    const double width = mMainContainer->Width(), height = mMainContainer->Height();
    mUiFactory.CreateRectangle(0, 0, width, height, {.fillAlpha = .9, .outlineThickness = 0});
    auto panel = mUiFactory.CreateImage(0, height, "health_warning_popup", {}, {.hAlign = eKivoHAlign::CENTER});
    panel->AddChildComponent(mUiFactory.CreateLabelIn({Scale(109), Scale(7), Scale(366), Scale(58)}, Look::LabelStyleHeaderKelmScot, Scale(36),
        {.text = L("china_health_warning_popup_title"), .textAlign = ui::TextStyle::Centre}));

    auto body = panel->AddChildComponent(ui::New<cKivoContainer>(Scale(BODY_WIDTH), Scale(BODY_HEIGHT)));
    body->SetAlignmentProperties({.hAlign = eKivoHAlign::CENTER, .top = Scale(74), .vAlign = eKivoVAlign::TOP});
    body->AddChildComponent(mUiFactory.CreateLabel(0, 0, "KelmScot", Scale(24),
        {.fontColor = Look::COLOR_DARK_BROWN, .maxTextWidth = int(Scale(BODY_WIDTH - 2 * TEXT_MARGIN)),
         .text = L(type == MESSAGE_TYPE_FATIGUED ? "china_health_warning_popup_warning_text" : "china_health_warning_popup_unhealthy_text"),
         .textAlign = ui::TextStyle::Centre, .verticalSpacing = Scale(-3)},
        {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER, .vCenter = -Scale(RAISED)}));
    const auto closed = [] {
        cGlobals::AchievementMgr->CloseAchievementPopup();
        cGlobals::AchievementMgr->ShowNextAchievementPopup();
        cGlobals::Header->StartUnhealthyTimer();
    };
    body->AddChildComponent(mUiFactory.CreateQuorvansButton(0, 0, Look::BUTTON_SIZE_60_150_GREEN,
        [this, panel = panel.get(), closed](cComponentData&) { SlideOut(*panel, closed, SLIDE_DOWN); }, L("okay"), {.fontSizeOverride = Scale(36)},
        {.bottom = -Scale(OVERHANG), .hAlign = eKivoHAlign::CENTER, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "okay",
         .vAlign = eKivoVAlign::BOTTOM}));
    ShowPopupCB = [this, panel = panel.get()] { SlideIn(*panel, SLIDE_UP); };
}
