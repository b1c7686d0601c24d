#pragma once
#include "cKivoTouchGrid.h"
#include "cmpTwoPages.h"

// How the guild does: its own report, its members' season, and its place among all others.
class cmpGuildLeaderboardTab : public cKivoContainer {
public:
    explicit cmpGuildLeaderboardTab(std::function<void()> roomVarsUpdatedCB);
    std::string_view ClassName() const override { return "cmpGuildLeaderboardTab"; }

private:
    static constexpr std::size_t TIERS = 4;
    void CreateReportPanel(const std::vector<cAggregateGuildStat>& report);
    void CreateLeagueStatsPanel(const cGuildSeasonStats& current, const cGuildSeasonStats* previous);
    void CreateLeagueStatsTab(const ui::Ref<cKivoContainer>& page, const cGuildSeasonStats& season);
    void CreateLeaderboardPanel(const cZoneGuildClient::cGuilds& guilds);
    void CreateLeagueTabContent();
    void LeagueButtonClicked(int tier);
    void ShowTierLeaderboard(int tier);

    const std::shared_ptr<cGuild> mGuild;
    ui::Ref<cKivoContainer> mLeaguePage;
    std::array<ui::Ref<cKivoImage>, TIERS> mLeagueButtons;
    std::array<ui::Ref<cKivoTouchGrid>, TIERS> mTierLeaderboards;       // those that have been asked for
    int mSelectedTier = cGuildSeasonInfo::TIER_EPIC, mShownTier = -1;
    bool mIsWaiting = false;                            // for one of them
};
