#include "rdrPlayerIcon.h"
#include "cDefDataMgr.h"
#include "cHeroDef.h"
#include "cPlayerDataMgr.h"
#include "cPlayerIconDef.h"
#include "cResourceMgr.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;

static bool isEarned(const cPlayerIconDef& icon) {
    const std::string wins = std::string(ePlayerStatistics::TOTAL_WINS_PREFIX) + std::string(textOf(icon.Quorvan));
    return player().GetPlayerStatistic(wins) >= icon.RequiredWins && std::ranges::any_of(game().HeroDefs(), [&](const auto& entry) {
        return entry.second->Quorvan == icon.Quorvan && player().IsHeroUnlocked(entry.first);
    });
}

rdrPlayerIcon::rdrPlayerIcon(cRendererArgs args) : rdrKivoBase(std::move(args)) {
    mUiFactory.CreateContainer(0, 0, Width(), Height());
    mPortrait = mUiFactory.CreateImage(0, 0, "", {}, {.mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER});
    const auto frame = mPortrait->AddChildComponent(mUiFactory.CreateImage(0, 0, "player_frame_choose"));
    frame->filters = {Look::DropShadow};
    mPortrait->SetIsButton(true);
    mPortrait->SetCustomClickCB([this](cComponentData&) {
        if (mIcon && mIcon->IconSelectedCB) mIcon->IconSelectedCB(*this);
    });
    mNeed = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKomika, Scale(20), {.maxTextWidth = int(Width()), .textAlign = ui::TextStyle::Centre},
                                            {.mouseChildren = false, .mouseEnabled = false});
    Update();
}

void rdrPlayerIcon::UpdateData(const cKivoRow& row) {
    if (row == Data()) return;
    rdrKivoBase::UpdateData(row);
    Update();
}

void rdrPlayerIcon::ShowSelection() {
    mPortrait->filters.clear();
    if (mIcon && mIcon->Selected)
        mPortrait->filters = {{.kind = ui::Filter::Glow, .colour = 0xFF000000 | Look::COLOR_ORANGE, .blur = float(Scale(8)), .strength = 4}};
}

void rdrPlayerIcon::Update() {
    constexpr double SCALE = .85, NUMBER_LARGER = 9, WINS_SPACING = -8, HERO_SPACING = -7;
    mIcon = std::dynamic_pointer_cast<rPlayerIconData>(Data());
    visible = bool(mIcon);
    if (!mIcon) return;
    const cPlayerIconDef& def = *mIcon->PlayerIconDef;
    name = "icon_" + std::to_string(def.DefId);
    mPortrait->SetBitmap(eKivoButtonState::NORMAL, cResourceMgr::GetInstance().getBitmapAssetScaled(def.ImageName, Scale(SCALE), Scale(SCALE)));
    const bool isOpen = isEarned(def);
    mPortrait->SetEnabled(isOpen);
    ShowSelection();
    const std::string faction = L("quorvan_name_" + toLower(textOf(def.Quorvan))), numbers = "<font face='KelmScot'";
    if (isOpen) ShowNeed("", 0);
    else if (def.RequiredWins > 0)
        ShowNeed(replaceFirst(replaceFirst(L("player_icon_popup_requires_wins_text"), "[wins]", numbers + " size='+" + std::to_string(int(Scale(NUMBER_LARGER))) + "'>" +
                                           std::to_string(def.RequiredWins) + "</font>"), "[quorvan]", faction), Scale(WINS_SPACING));
    else ShowNeed(replaceFirst(L("player_icon_popup_requires_hero_text"), "[quorvan]", numbers + ">" + faction + "</font>"), Scale(HERO_SPACING));
}

void rdrPlayerIcon::ShowNeed(const std::string& html, double lineSpacing) {
    constexpr double ABOVE = 2;
    mNeed->visible = !html.empty();
    if (html.empty()) return;
    mNeed->SetVerticalSpacing(lineSpacing);
    mNeed->SetHtmlText(html);
    mNeed->y = (Height() - mNeed->Height()) / 2 - (cGlobals::UsesSingleFont() ? 0 : Scale(ABOVE));
}
