#pragma once
#include "battleParts.h"
#include "cEffect.h"
#include "cGearInst.h"

class cmpDynamicCard;

struct rGearDisplayData : rKivoBase {
    rGearDisplayData(cGearInst* gear, bool targetHighlighted, eTeam team) : GearInst(gear), TargetHighlighted(targetHighlighted), Team(team) {}
    cGearInst* GearInst;                                // null: an empty cell
    bool TargetHighlighted;
    eTeam Team;
};

// A gear card in play, as a tiny card.
class rdrGearDisplayCard : public rdrKivoBase {
public:
    static constexpr double WIDTH = 46, HEIGHT = 64, RDR_WIDTH = WIDTH, RDR_HEIGHT = HEIGHT;
    explicit rdrGearDisplayCard(cRendererArgs args);
    ~rdrGearDisplayCard() override;
    std::string_view ClassName() const override { return "rdrGearDisplayCard"; }
    void CleanUp() override;
    double Width() const override { return WIDTH; }
    double Height() const override { return HEIGHT; }
    void Redraw() override;

    const rGearDisplayData& Row() const { return static_cast<const rGearDisplayData&>(*Data()); }
    cGearInst* GearInst() const { return Row().GearInst; }

private:
    void ShowGear(cGearInst& gear);
    void ShowTooltipOfGear();

    ui::Ref<cmpDynamicCard> mCard;                      // from the first gear on
    cEffect mTurnActionEffect;
};
