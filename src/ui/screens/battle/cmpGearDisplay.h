#pragma once
#include "rdrGearDisplayCard.h"

class cGearMgr;

// The gear of a side, from the screen's edge inwards: the first twenty cards in the order in which they entered play.
class cmpGearDisplay : public cBattleWidget {
public:
    static constexpr int MAX_GEAR_DISPLAYS = 20;
    static constexpr double CMP_WIDTH = 202, CMP_HEIGHT = 344;
    cmpGearDisplay(const cGearMgr& gear, eTeam team, bool leftSide, std::function<void(cGearInst&)> gearClickCB);
    std::string_view ClassName() const override { return "cmpGearDisplay"; }
    void CleanUp() override;
    void UpdateDisplay();

private:
    void FloatMessages(cGearInst& gear, int position);

    const cGearMgr& mGear;
    const eTeam mTeam;
    std::function<void(cGearInst&)> mGearClickCB;
    std::vector<std::shared_ptr<rGearDisplayData>> mRows;
    ui::Ref<cKivoVGrid> mGrid;
};
