#include "rdrGuildWar.h"
#include "cTimeMgr.h"
#include "cUtils.h"
#include "guildColumns.h"

using namespace guild;
using Align = ui::TextStyle::Align;

std::string ageOfWar(std::int64_t seconds) {
    constexpr std::int64_t MINUTE = 60, HOUR = 60 * MINUTE, DAY = 24 * HOUR;
    const auto text = [seconds](const char* key, std::int64_t unit) { return replaceFirst(L(key), "[time]", std::to_string(seconds / unit)); };
    if (seconds >= DAY) return text("days_ago", DAY);
    if (seconds >= HOUR) return text("hours_ago", HOUR);
    return seconds >= MINUTE ? text("minutes_ago", MINUTE) : text("seconds_ago", 1);
}

static std::string coloured(int difference, const char* ahead, const char* behind, const char* equal) {
    const std::string text = (difference > 0 ? "+" : "") + std::to_string(difference);
    return "<font color='" + std::string(difference > 0 ? ahead : difference < 0 ? behind : equal) + "'>" + text + "</font>";
}

rdrGuildWar::rdrGuildWar(cRendererArgs args) : rdrKivoBase(std::move(args)) {
    constexpr float WHITE = 255;
    constexpr double LIGHT = .6;
    mUiFactory.CreateContainer(0, 0, Width(), Height());
    mUiFactory.CreateImage(0, 0, "guildWar_button", {}, {.filters = {{Look::DropShadow}}});
    mContent = mUiFactory.CreateContainer(0, 0, Width(), Height());
    mLight = AddChildComponent(mUiFactory.CreateImage(0, 0, "guildWar_button", {}, {.mouseChildren = false, .mouseEnabled = false, .visible = false}));
    mLight->colour.add = {WHITE, WHITE, WHITE, 0};
    mLight->alpha = LIGHT;
    mLight->blend = ui::Blend::Overlay;
    SetIsButton(true);
    AllowMouseOverVisualChanges = false;
    MouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER;
    SetCustomMouseOverCB([this](cComponentData&) { ShowHover(true); });
    SetCustomMouseOutCB([this](cComponentData&) { ShowHover(false); });
    SetCustomClickCB([this](cComponentData&) {
        click();
        if (const auto clicked = mRow ? mRow->ClickedCB : nullptr) clicked(*this);
    });
    UpdateData(Data());
}

void rdrGuildWar::UpdateData(const cKivoRow& row) {
    if (row != Data()) rdrKivoBase::UpdateData(row);
    else if (mRow) return;
    mRow = std::dynamic_pointer_cast<rGuildWarData>(row);
    discard(mContent);
    mArrow = nullptr;
    mLead = mTime = nullptr;
    visible = bool(mRow);
    if (!mRow) return;
    mContent = ui::New<cKivoContainer>(Width(), Height());
    AddChildComponentAt(mContent, 1);
    mContent->pointer = mContent->pointerChildren = false;
    const bool isActive = mRow->Type == rGuildWarData::TYPE_ACTIVE_WAR;
    name = (isActive ? "war_" : "previous_war_") + std::to_string(Place());
    if (isActive && mRow->GuildWar) CreateActiveWar(*mRow->GuildWar);
    if (!isActive && mRow->RecentWarInfo) CreateRecentWar(*mRow->RecentWarInfo);
    Redraw();
}

void rdrGuildWar::CreateRecentWar(const cRecentGuildWarInfo& war) {
    cQuorvansKivoFactory factory = factoryOn(*mContent);
    factory.CreateLabelIn({Scale(12), Scale(5), Scale(210), Scale(26)}, Look::LabelStyleHeaderKelmScot, Scale(20), {.text = war.OpponentGuildInfo.GuildName});
    factory.CreateLabelIn({Scale(12), Scale(30), Scale(100), Scale(24)}, Look::LabelStyleHeaderKomika, Scale(19),
                          {.htmlText = replaceFirst(L("guild_war_wins_text"), "[wins]", coloured(war.NumWins - war.NumOpponentWins, "#00FF00", "#FF0000", "#FFFFFF"))});
    const std::int64_t age = cGlobals::TimeMgr->CurrentTime() - war.WarEndedTimestamp;
    factory.CreateLabelIn({Scale(108), Scale(30), Scale(116), Scale(24)}, Look::LabelStyleHeaderKomika, Scale(19),
                          {.text = age > 0 ? ageOfWar(age) : replaceFirst(L("seconds_ago"), "[time]", "< 1"), .textAlign = Align::Right});
}

void rdrGuildWar::CreateActiveWar(const cGuildWar& war) {
    cQuorvansKivoFactory factory = factoryOn(*mContent);
    factory.CreateLabelIn({Scale(12), Scale(5), Scale(180), Scale(26)}, Look::LabelStyleHeaderKelmScot, Scale(20), {.text = war.GuildName});
    factory.CreateImage(Scale(12), Scale(35), "war_icon", {.bitmapDataScale = Scale(.4)});
    mLead = factory.CreateLabelIn({Scale(32), Scale(29), Scale(44), Scale(26)}, Look::LabelStyleHeaderKomika, Scale(20), {.text = " "});
    mTime = factory.CreateLabelIn({Scale(74), Scale(29), Scale(86), Scale(26)}, Look::LabelStyleHeaderKomika, Scale(20), {.text = " ", .textAlign = Align::Centre},
                                  {.hAlign = eKivoHAlign::CENTER});
    mArrow = factory.CreateImage(Scale(208), Scale(18), "arrow_small_blue_right", {.bitmapDataScale = Scale(.5)});
}

void rdrGuildWar::Redraw() {
    if (const auto& season = zone().CurrentSeasonInfo; mTime && season) mTime->SetText(ConvertSecondsToHMString(season->RoundTimeRemaining()));
    if (mLead) mLead->SetHtmlText(coloured(mRow->GuildWar->WinDiff, "#01d923", "#f50a0a", "#ffffff"));
    if (mArrow) mArrow->visible = mLight->visible || mRow->Selected;
    rdrKivoBase::Redraw();
}

void rdrGuildWar::ShowHover(bool isUnderPointer) {
    mLight->visible = isUnderPointer;
    if (mArrow) mArrow->visible = isUnderPointer || mRow->Selected;
}
