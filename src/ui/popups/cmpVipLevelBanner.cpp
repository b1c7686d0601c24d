#include "cmpVipLevelBanner.h"
#include "cDefDataMgr.h"
#include "cPlayerDataMgr.h"
#include "cVipLevelDef.h"
#include "cmpVipLevelsPopup.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;

cmpVipLevelBanner::cmpVipLevelBanner(int level, bool isReached, bool isHelpEnabled) : cKivoContainer(Scale(BANNER_WIDTH), Scale(BANNER_HEIGHT)) {
    mUiFactory.CreateContainer(0, 0, Width(), Height());
    mUiFactory.CreateImage(0, 0, "special_frame_large", {.bitmapDataScale = Scale(.9)});
    mUiFactory.CreateLabelIn({Scale(80), Scale(2), Scale(365), Scale(34)}, Look::LabelStyleHeaderKelmScot, Scale(28),
        {.text = replaceFirst(L("vip_level_banner_title"), "[level]", std::to_string(level)), .textAlign = ui::TextStyle::Centre});
    auto help = mUiFactory.CreateQuorvansButton(Scale(16), Scale(40), Look::BUTTON_SIZE_44_44,
        [](cComponentData&) { popups().ShowGenericKivoComponentPopup(ui::New<cmpVipLevelsPopup>()); }, "", {},
        {.enabled = isHelpEnabled, .mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "vip_help"});
    help->AddChildComponent(mUiFactory.CreateImage(0, 0, "battle_help", {.bitmapDataScale = Scale(.6)}, CENTRED));
    CreateProgress(level, isReached);
    auto chest = mUiFactory.AddComponent(Scale(442), Scale(26), ui::New<cKivoContainer>(Scale(75), Scale(63)));
    if (isReached) chest->AddChildComponent(mUiFactory.CreateImage(0, 0, "star_burst_large", {.bitmapDataScale = Scale(.9)}, CENTRED));
    chest->AddChildComponent(mUiFactory.CreateImage(0, 0, isReached ? "chest_open_epic" : "chest_closed_epic", {.bitmapDataScale = Scale(.5)}, CENTRED));
}

void cmpVipLevelBanner::CreateProgress(int level, bool isReached) {
    constexpr double LEFT = 94, TOP = 37, WIDTH = 337, HEIGHT = 47, FILL_LEFT = 5, FILL_WIDTH = 327, GEM_SCALE = .6;
    std::string text = replaceFirst(L("vip_banner_level_reached"), "[level]", std::to_string(level));
    double part = 1;
    if (!isReached) {
        const cVipLevelDef& present = game().GetVipLevelDef(level);
        if (level == int(game().VipLevelDefs().size()) - 1) text = L("vip_banner_max_level");
        else {
            const cVipLevelDef& next = game().GetVipLevelDef(level + 1);
            const int bought = player().VipTotalGems(), span = next.GemAmount - present.GemAmount;
            text = replaceFirst(L("vip_level_up_banner_amount_to_go"), "[amount]", std::to_string(next.GemAmount - bought));
            part = span > 0 ? std::clamp(double(bought - present.GemAmount) / span, 0., 1.) : 1;
        }
    }
    auto area = mUiFactory.AddComponent(Scale(LEFT), Scale(TOP), ui::New<cKivoContainer>(Scale(WIDTH), Scale(HEIGHT)));
    auto inside = area->AddChildComponent(ui::New<cKivoContainer>(area->Width(), area->Height()));
    inside->layer = true;                               // so that its mask cuts nothing else
    inside->AddChildComponent(mUiFactory.CreateImage(0, 0, "vip_frame_bg"));
    auto fill = inside->AddChildComponent(mUiFactory.CreateImage(Scale(FILL_LEFT), 0, "monthly_bonus_fill"));
    fill->scaleX = Scale(FILL_WIDTH) * part;            // the picture is one unit wide
    inside->AddChildComponent(mUiFactory.CreateImage(0, 0, "vip_frame_mask"))->blend = ui::Blend::Keep;
    area->AddChildComponent(mUiFactory.CreateImage(0, 0, "vip_frame"));
    auto gem = mUiFactory.CreateImage(0, 0, "store_gem", {.bitmapDataScale = Scale(GEM_SCALE)}, {.vAlign = eKivoVAlign::CENTER});
    gem->visible = text.find("[icon]") != std::string::npos;
    area->AddChildComponent(mUiFactory.CreateHGroup(0, 0, mUiFactory.CreateLabelIconArray(text, {"icon"}, {gem}, Look::LabelStyleWhiteKelmScot, Scale(20), {},
                                                                                         {.vAlign = eKivoVAlign::CENTER}), Scale(2), CENTRED));
    if (!gem->visible) gem->Remove();
}
