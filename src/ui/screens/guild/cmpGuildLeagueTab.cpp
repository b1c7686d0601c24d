#include "cmpGuildLeagueTab.h"
#include "cDefDataMgr.h"
#include "cUtils.h"
#include "frame/shortcuts.h"

using namespace guild;

cmpGuildLeagueTab::cmpGuildLeagueTab() : cKivoContainer(Scale(cConstants::GAME_WIDTH), Scale(cConstants::GAME_HEIGHT)), mUiFactory(factoryOn(*this)) {
    zone().SendGetGuildSeasonStats(room().Guild->GuildId).Then(Bind([this](const cGuildSeasonStats& current, const cGuildSeasonStats*) {
        CreatePage(current.Rank);
    }));
}

void cmpGuildLeagueTab::Write(ui::Rect box, const cKivoLabelStyleDef& style, double size, const std::string& text, bool wraps) {
    mUiFactory.CreateLabelIn({Scale(box.x), Scale(box.y), Scale(box.w), Scale(box.h)}, style, Scale(size),
                             {.maxTextWidth = wraps ? int(Scale(box.w)) : 0, .text = text, .textAlign = ui::TextStyle::Centre, .verticalSpacing = -3});
}

void cmpGuildLeagueTab::CreatePage(int rank) {
    constexpr std::uint32_t BLUE = 0x1E7DFF;
    constexpr std::array<const char*, 4> FRAMES{"epic", "gold", "silver", "bronze"};
    constexpr std::array<double, 4> FRAME_X{741, 505, 273, 35};
    mUiFactory.CreateThreeSliceImage(Scale(240.5), Scale(82), Look::HeaderBannerThreeSliceDef, Scale(543))->colour = Look::Tint(BLUE);
    Write({300, 80, 424, 58}, Look::LabelStyleHeaderKelmScot, 34, L("guild_league_leagues_text"));
    const int own = tierOf(room().Guild->GuildId);
    const double x = FRAME_X.at(std::size_t(own));
    mUiFactory.CreateImage(Scale(x), Scale(176), "current_" + std::string(FRAMES.at(std::size_t(own))) + "Tier_frame");
    Write({x + 14, 290, 210, 36}, Look::LabelStyleHeaderKelmScot, 22, replaceFirst(L("guild_league_your_guilds_rank_text"), "[rank]", GetRankString(rank + 1)));
    for (int tier = cGuildSeasonInfo::TIER_EPIC; tier <= cGuildSeasonInfo::TIER_BRONZE; ++tier) CreateColumn(tier);

    constexpr double OVERLAP = 4;
    const auto left = mUiFactory.CreateImage(Scale(184), Scale(570), "arena_quest_scroll2"), right = mUiFactory.CreateImage(0, Scale(570), "arena_quest_scroll2");
    right->scaleX = -right->scaleX;
    right->x = left->x + 2 * left->Width() - Scale(OVERLAP);
    Write({214, 580, 596, 66}, Look::LabelStyleBodyKomika, 20, L("guild_league_at_the_end_text"), true);
}

void cmpGuildLeagueTab::CreateColumn(int tier) {
    constexpr double FIRST = 45, STEP = 235, COIN = .6;
    const double x = FIRST + (cGuildSeasonInfo::TIER_BRONZE - tier) * STEP;
    const std::string coins = std::to_string(game().GuildWarBattleWinRewardCoins + game().WarBattleWinBonusGoldPerTier.at(std::size_t(tier)));
    Write({x + 10, 184, 203, 36}, Look::LabelStyleGoldKelmScot, 30, tierName(tier));
    const bool isEpic = tier == cGuildSeasonInfo::TIER_EPIC;
    if (isEpic) CreateTopGuilds(x);
    mUiFactory.CreateImage(Scale(x + (isEpic ? 22 : 52)), Scale(isEpic ? 396 : 448), "gift_coin50", {.bitmapDataScale = Scale(COIN)});
    if (isEpic) {                                       // the number stands below, so that the burst has room
        Write({x + 8, 446, 82, 36}, Look::LabelStyleGoldKelmScot, 30, coins);
        return Write({x + 6, 480, 88, 24}, Look::LabelStyleHeaderKomika, 16, L("guild_league_per_win_text"));
    }
    mUiFactory.CreateLabelIn({Scale(x + 112), Scale(452), Scale(90), Scale(46)}, Look::LabelStyleGoldKelmScot, Scale(36), {.text = coins});
    Write({x + 20, 505, 183, 26}, Look::LabelStyleHeaderKomika, 20, L("guild_league_per_win_text"));
}

void cmpGuildLeagueTab::CreateTopGuilds(double left) {
    constexpr double BURST = .9, STEP = 70;
    constexpr std::size_t BEST = 3;
    mUiFactory.CreateImage(Scale(left + 92), Scale(344), "star_burst_large", {.bitmapDataScale = Scale(BURST)});
    Write({left + 122, 382, 111, 46}, Look::LabelStyleDarkBrownKelmScot, 18, L("guild_league_top_3_guilds_text"), true);
    mUiFactory.CreateImage(Scale(left + 157.5), Scale(428), "header_gem");
    const auto& gems = game().TopGuildEndOfSeasonBonusGems;
    for (std::size_t place = 0; place < std::min(BEST, gems.size()); ++place)
        Write({left + 8 + double(place) * STEP, 512, 68, 20}, Look::LabelStyleHeaderKomika, 17,
              replaceFirst(replaceFirst(L("guild_league_rank_text"), "[rank]", GetRankString(int(place) + 1)), "[gems]", std::to_string(gems[place])));
    Write({left + 8, 531, 207, 18}, Look::LabelStyleHeaderKomika, 16, L("guild_league_split_based_on_text"));
}
