#pragma once
#include "frame/cQuorvansKivoFactory.h"
#include "rdrKivoBase.h"
#include "smartfox/guild/guildSeason.h"

struct rGuildSeasonPlayerStats : rKivoBase {
    rGuildSeasonPlayerStats(cGuildSeasonPlayerStats stats, int gridIndex) : PlayerStats(std::move(stats)), GridIndex(gridIndex) {}
    cGuildSeasonPlayerStats PlayerStats;
    int GridIndex;                                      // in the sorted list; every other row is shaded
};

// What a member has won in a season's wars.
class rdrGuildSeasonPlayerStats : public rdrKivoBase {
public:
    static constexpr double RDR_WIDTH = 322, RDR_HEIGHT = 31;
    explicit rdrGuildSeasonPlayerStats(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrGuildSeasonPlayerStats"; }
    double Width() const override { return Scale(RDR_WIDTH); }
    double Height() const override { return Scale(RDR_HEIGHT); }
    void UpdateData(const cKivoRow&) override;

private:
    void Update();
    cQuorvansKivoFactory mUiFactory{*this};
    std::shared_ptr<rGuildSeasonPlayerStats> mStats;
    ui::Ref<cKivoRectangle> mGround;
    ui::Ref<cKivoLabel> mName, mAttacks, mDefences;
};
