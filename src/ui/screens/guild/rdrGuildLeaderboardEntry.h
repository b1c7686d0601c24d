#pragma once
#include "frame/cQuorvansKivoFactory.h"
#include "rdrKivoBase.h"
#include "smartfox/cServerPlayerInfo.h"

struct rGuildLeaderboardEntryData : rKivoBase {
    using cGuildCB = std::function<void(int guildId)>;
    rGuildLeaderboardEntryData(cGuildInfo guild, cGuildCB showProfileCB, bool leagueLeaderboard = false)
        : GuildInfo(std::move(guild)), ShowProfileCB(std::move(showProfileCB)), LeagueLeaderboard(leagueLeaderboard) {}
    cGuildInfo GuildInfo;
    cGuildCB ShowProfileCB;
    bool LeagueLeaderboard;                             // counts the season's wins, else points
};

// A guild and its place among others.
class rdrGuildLeaderboardEntry : public rdrKivoBase {
public:
    static constexpr double RDR_WIDTH = 290, RDR_HEIGHT = 57;
    explicit rdrGuildLeaderboardEntry(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrGuildLeaderboardEntry"; }
    double Width() const override { return Scale(RDR_WIDTH); }
    double Height() const override { return Scale(RDR_HEIGHT); }
    void UpdateData(const cKivoRow&) override;

private:
    void Update();
    cQuorvansKivoFactory mUiFactory{*this};
    std::shared_ptr<rGuildLeaderboardEntryData> mEntry;
    ui::Ref<cKivoImage> mCard, mLeague;
    ui::Ref<cKivoLabel> mRank, mName, mPoints;
};
