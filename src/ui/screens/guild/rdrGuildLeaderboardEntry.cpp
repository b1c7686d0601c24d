#include "rdrGuildLeaderboardEntry.h"
#include "cResourceMgr.h"

using Look = cQuorvansUiConstants;

static constexpr double SCALE = .75, NAME_SIZE = 22, POINTS_SIZE = 20, TEXT_X = 96, TEXT_WIDTH = 186;

rdrGuildLeaderboardEntry::rdrGuildLeaderboardEntry(cRendererArgs args) : rdrKivoBase(std::move(args)) {
    constexpr double CARD_X = 38, LEAGUE_X = 44, LEAGUE_Y = 4;
    const cKivoOptions deaf{.mouseChildren = false, .mouseEnabled = false};
    mUiFactory.CreateContainer(0, 0, Width(), Height());
    mCard = mUiFactory.CreateImageButton(Scale(CARD_X), 0, "guild_component", {.bitmapDataScale = Scale(SCALE), .clickCB = [this](cComponentData&) {
        if (mEntry && mEntry->ShowProfileCB) mEntry->ShowProfileCB(mEntry->GuildInfo.GuildId);
    }}, {.filters = {{Look::DropShadow}}, .mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER});
    mLeague = mUiFactory.CreateImage(Scale(LEAGUE_X), Scale(LEAGUE_Y), "icon_bronze_league", {.bitmapDataScale = Scale(SCALE)}, deaf);
    mRank = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, 0, {}, deaf);
    mName = mUiFactory.CreateLabelWithStyle(Scale(TEXT_X), 0, Look::LabelStyleGoldKelmScot, Scale(NAME_SIZE), {}, deaf);
    mPoints = mUiFactory.CreateLabelWithStyle(Scale(TEXT_X), Scale(29), Look::LabelStyleHeaderKomika, Scale(POINTS_SIZE), {}, deaf);
    mEntry = std::dynamic_pointer_cast<rGuildLeaderboardEntryData>(Data());
    Update();
}

void rdrGuildLeaderboardEntry::UpdateData(const cKivoRow& row) {
    if (row == Data()) return;
    rdrKivoBase::UpdateData(row);
    mEntry = std::dynamic_pointer_cast<rGuildLeaderboardEntryData>(row);
    if (mEntry) Update();
}

void rdrGuildLeaderboardEntry::Update() {
    constexpr double RANK_WIDTH = 35, NAME_MIDDLE = 17;
    const cGuildInfo& guild = mEntry->GuildInfo;
    mCard->name = guild.GuildName;
    const std::string league(cQuorvansKivoFactory::GetLeagueIcon(guild.Tier));
    mLeague->visible = !league.empty();
    if (mLeague->visible) mLeague->SetBitmap(eKivoButtonState::NORMAL, cResourceMgr::GetInstance().getBitmapAssetScaled(league, SCALE, SCALE));
    cQuorvansKivoFactory::SetFittingText(*mRank, std::to_string(guild.LeaderboardRank), Scale(guild.LeaderboardRank > 9 ? 24 : 30), Scale(RANK_WIDTH));
    mRank->x = (Scale(RANK_WIDTH) - mRank->Width()) / 2, mRank->y = (Height() - mRank->Height()) / 2;
    cQuorvansKivoFactory::SetFittingText(*mName, guild.GuildName, Scale(NAME_SIZE), Scale(TEXT_WIDTH));
    mName->y = Scale(NAME_MIDDLE) - mName->Height() / 2;
    cQuorvansKivoFactory::SetFittingText(*mPoints, replaceFirst(L(mEntry->LeagueLeaderboard ? "guild_component_season_points_text" : "guild_component_overall_points_text"),
        "[points]", std::to_string(mEntry->LeagueLeaderboard ? guild.SeasonWins : guild.TotalPoints)), Scale(POINTS_SIZE), Scale(TEXT_WIDTH));
}
