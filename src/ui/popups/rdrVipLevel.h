#pragma once
#include "cVipLevelDef.h"
#include "frame/cQuorvansKivoFactory.h"
#include "rdrKivoBase.h"

struct rVipLevelData : rKivoBase {
    rVipLevelData(const cVipLevelDef& level, int rowIndex) : VipLevelDef(level), RowIndex(rowIndex) {}
    const cVipLevelDef& VipLevelDef;
    int RowIndex;                                       // every other row is shaded
};

// A level in the table of all: the gems that it takes, and its gift. The next one to reach stands out.
class rdrVipLevel : public rdrKivoBase {
public:
    static constexpr double RDR_WIDTH = 415, RDR_HEIGHT = 28;
    static constexpr double LEVEL_X = -180, GEMS_X = -95, REWARD_X = 90;        // the middle of each column, from that of the row
    explicit rdrVipLevel(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrVipLevel"; }
    double Width() const override { return Scale(RDR_WIDTH); }
    double Height() const override { return Scale(RDR_HEIGHT); }
    void UpdateData(const cKivoRow&) override;

private:
    void Update();

    cQuorvansKivoFactory mUiFactory{*this};
    ui::Ref<cKivoContainer> mContent;
};
