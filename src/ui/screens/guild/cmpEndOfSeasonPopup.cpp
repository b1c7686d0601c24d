#include "cmpEndOfSeasonPopup.h"
#include "cUtils.h"
#include "frame/shortcuts.h"
#include "guildColumns.h"

using Look = cQuorvansUiConstants;

cmpEndOfSeasonPopup::cmpEndOfSeasonPopup(const cGuildEndOfSeasonData& season)
    : mFrame(mUiFactory.CreateImage(0, mMainContainer->Height(), "frame_campaigncomplete", {}, {.hAlign = eKivoHAlign::CENTER})) {
    constexpr std::uint32_t PINK = 0xFF73F3, PURPLE = 0x3A0030;
    constexpr double ROSE_X = -46.5, ROSE_Y = 190, GEMS_Y = 344;
    const auto write = [&](ui::Rect box, const cKivoLabelStyleDef& style, double size, const std::string& text) {
        mFrame->AddChildComponent(mUiFactory.CreateLabelIn({Scale(box.x), Scale(box.y), Scale(box.w), Scale(box.h)}, style, Scale(size),
                                                           {.text = text, .textAlign = ui::TextStyle::Centre}));
    };
    const std::string key = "guild_end_of_season_popup_";
    for (const bool isRight : {false, true}) {
        const auto rose = mFrame->AddChildComponent(mUiFactory.CreateImage(Scale(ROSE_X), Scale(ROSE_Y), "rosesShield_detail"));
        if (!isRight) continue;
        rose->scaleX = -rose->scaleX;
        rose->x = mFrame->Width() - Scale(ROSE_X);
    }
    write({115.5, 12, 320, 66}, Look::LabelStyleHeaderKelmScot, 50, L(key + "title"));
    write({57.5, 126, 436, 34}, Look::LabelStyleBodyKomika, 26, L(key + "finished"));
    cKivoLabelStyleDef placement = Look::LabelStyleGoldKelmScot;
    if (season.PreviousTier == cGuildSeasonInfo::TIER_EPIC) placement.Color = PINK, placement.Filters = {cKivoConstants::GetTextOutlineFilter(PURPLE)};
    write({45.5, 166, 460, 58}, placement, 40,
          replaceFirst(replaceFirst(L(key + "placement"), "[rank]", GetRankString(season.PreviousRank + 1)), "[oldTierName]", guild::tierName(season.PreviousTier)));
    const char* const move = season.NewTier < season.PreviousTier ? "promoted_tier" : season.NewTier > season.PreviousTier ? "demoted_tier" : "same_tier";
    write({45.5, 250, 460, 40}, Look::LabelStyleDarkBrownKelmScot, 26, replaceFirst(L(key + move), "[newTierName]", guild::tierName(season.NewTier)));
    const auto gems = mFrame->AddChildComponent(CreateGemsLine(season.Gems));
    gems->x = (mFrame->Width() - gems->Width()) / 2, gems->y = Scale(GEMS_Y) - gems->Height() / 2;
    mFrame->AddChildComponent(mUiFactory.CreateQuorvansButton(Scale(200.5), Scale(418), Look::BUTTON_SIZE_60_150, [this](cComponentData&) { Close(); }, L("okay"),
        {.fontSizeOverride = Scale(32)}, {.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .name = "okay"}));
    ShowPopupCB = [this] { SlideIn(*mFrame); };
}

ui::Ref<cKivoComponent> cmpEndOfSeasonPopup::CreateGemsLine(int gems) {
    constexpr double GAP = 8, SIZE = 24;
    const cKivoOptions middle{.vAlign = eKivoVAlign::CENTER};
    const auto gem = mUiFactory.CreateImage(0, 0, "header_gem", {}, middle);
    if (gems <= 0) return mUiFactory.CreateHGroup(0, 0, mUiFactory.CreateLabelIconArray(L("guild_end_of_season_popup_win", true), {"icon"}, {gem},
                                                                                        Look::LabelStyleBodyKomika, Scale(SIZE), {}, middle), Scale(GAP));
    const auto text = [&](const cKivoLabelStyleDef& style, const std::string& words) { return mUiFactory.CreateLabelWithStyle(0, 0, style, Scale(SIZE), {.text = words}, middle); };
    return mUiFactory.CreateHGroup(0, 0, {text(Look::LabelStyleBodyKomika, L("guild_end_of_season_you_received")), gem,
                                          text(Look::LabelStyleDarkBrownKelmScot, std::to_string(gems) + "!")}, Scale(GAP));
}

void cmpEndOfSeasonPopup::Close() {
    SlideOut(*mFrame, [] { popups().GoOn(); });
}
