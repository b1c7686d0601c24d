#pragma once
#include "battleParts.h"
#include "cEffect.h"
#include "frame/cBoxLabel.h"

class cCardBattle;

// The place of the world card in play: how many turns it stays, and when it acts.
class cmpWorldDisplay : public cBattleWidget {
public:
    static constexpr double CMP_WIDTH = 68, CMP_HEIGHT = 68;
    explicit cmpWorldDisplay(const cCardBattle& battle);
    std::string_view ClassName() const override { return "cmpWorldDisplay"; }
    void CleanUp() override;
    void UpdateDisplay();

private:
    void ShowTooltipOfWorld();

    const cCardBattle& mBattle;
    ui::Ref<cKivoComponent> mArea;                      // hears the pointer, and holds the effects
    ui::Ref<cBoxLabel> mTurnsLabel;
    cEffect mIdleEffect, mUseEffect;
};
