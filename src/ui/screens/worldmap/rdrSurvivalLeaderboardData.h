#pragma once
#include "frame/cQuorvansKivoFactory.h"
#include "rdrKivoBase.h"
#include "smartfox/worldmap/cMapNodes.h"

struct rSurvivalLeaderboardData : rKivoBase {
    explicit rSurvivalLeaderboardData(smartfox::worldmap::cLeaderboardEntry entry) : LeaderboardData(std::move(entry)) {}
    smartfox::worldmap::cLeaderboardEntry LeaderboardData;
};

// How far a player has come on a survival run. The own row is golden; a tap on any opens that player's profile.
class rdrSurvivalLeaderboardData : public rdrKivoBase {
public:
    static constexpr double RDR_WIDTH = 210, RDR_HEIGHT = 47;
    explicit rdrSurvivalLeaderboardData(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrSurvivalLeaderboardData"; }
    double Width() const override { return Scale(RDR_WIDTH); }
    double Height() const override { return Scale(RDR_HEIGHT); }
    void UpdateData(const cKivoRow&) override;

private:
    cQuorvansKivoFactory mUiFactory{*this};
    ui::Ref<cKivoImage> mBackground, mIcon;
    ui::Ref<cKivoLabel> mName, mScore;
};
