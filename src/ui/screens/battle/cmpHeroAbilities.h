#pragma once
#include "cmpHeroAbilityBattle.h"

// A side's health and mana, and the buttons of its hero's abilities.
class cmpHeroAbilities : public cKivoComponent {
public:
    static constexpr double CMP_WIDTH = 400, CMP_HEIGHT = 768;
    cmpHeroAbilities(cPlayer& player, bool leftSide, std::function<void()> selectionCB, const cBattleData&);
    std::string_view ClassName() const override { return "cmpHeroAbilities"; }
    void CleanUp() override;
    double Width() const override { return CMP_WIDTH; }
    double Height() const override { return CMP_HEIGHT; }
    void UpdateDisplay();

    void SetAbilitiesEnabled(bool);                     // whether the buttons take taps
    const std::vector<ui::Ref<cmpHeroAbilityBattle>>& AbilityComponents() const { return mButtons; }
    void TutorialSelectHeroAbility(int index);          // until it is cleared, only that button takes taps
    void ClearTutorialSelectHeroAbility() { mTutorialSelection = -1; }
    bool IsTutorialWaitingForHeroAbilitySelection() const { return mTutorialSelection != -1; }

private:
    cPlayer& mPlayer;
    const bool mLeftSide;
    std::vector<ui::Ref<cmpHeroAbilityBattle>> mButtons;
    int mTutorialSelection = -1;
};
