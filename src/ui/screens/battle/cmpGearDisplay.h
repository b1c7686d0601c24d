#pragma once
#include "rdrGearDisplayCard.h"

class cGearMgr;
class cPlayer;

// The gear of a side, from the screen's edge inwards: the first twenty cards in the order in which they entered play.
class cmpGearDisplay : public cKivoComponent {
public:
    static constexpr int MAX_GEAR_DISPLAYS = 20;
    static constexpr double CMP_WIDTH = 202, CMP_HEIGHT = 344;
    cmpGearDisplay(const cGearMgr& gear, eTeam team, bool leftSide, std::function<void(cGearInst&)> gearClickCB);
    std::string_view ClassName() const override { return "cmpGearDisplay"; }
    void CleanUp() override;
    double Width() const override { return CMP_WIDTH; }
    double Height() const override { return CMP_HEIGHT; }
    void SetEnabled(bool) override;
    void UpdateDisplay();

private:
    const cGearMgr& mGear;
    const eTeam mTeam;
    std::function<void(cGearInst&)> mGearClickCB;
};
