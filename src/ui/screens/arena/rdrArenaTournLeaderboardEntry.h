#pragma once
#include "frame/cQuorvansKivoFactory.h"
#include "rdrKivoBase.h"
#include "smartfox/clients/cLadderClient.h"

struct rArenaLeaderboardEntryData : rKivoBase {
    rArenaLeaderboardEntryData(cLeaderboardEntry entry, int arena) : LeaderboardEntry(std::move(entry)) { LeaderboardEntry.ArenaId = arena; }
    cLeaderboardEntry LeaderboardEntry;
};

// A row of a leaderboard: of an arena, or of tournaments. A tap opens the player's profile.
class rdrArenaTournLeaderboardEntry : public rdrKivoBase {
public:
    static constexpr double RDR_WIDTH = 384, RDR_HEIGHT = 75;
    explicit rdrArenaTournLeaderboardEntry(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrArenaTournLeaderboardEntry"; }
    double Width() const override { return Scale(RDR_WIDTH); }
    double Height() const override { return Scale(RDR_HEIGHT); }
    void UpdateData(const cKivoRow&) override;

private:
    ui::Ref<cKivoLabel> AddNumber(const char* icon, double iconScale, ui::Point iconAt, ui::Point textAt);

    cQuorvansKivoFactory mUiFactory{*this};
    std::shared_ptr<rArenaLeaderboardEntryData> mEntry;
    ui::Ref<cKivoImage> mIcon;
    ui::Ref<cKivoLabel> mName, mRank, mStars, mHonor, mRating;
};
