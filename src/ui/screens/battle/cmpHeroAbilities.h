#pragma once
#include "cEffect.h"
#include "cmpHeroAbilityBattle.h"
#include "frame/cBoxLabel.h"

// A side's health and mana, and the buttons of its hero's abilities.
class cmpHeroAbilities : public cBattleWidget {
public:
    static constexpr double CMP_WIDTH = 400, CMP_HEIGHT = 768;
    cmpHeroAbilities(cPlayer& player, bool leftSide, std::function<void()> selectionCB, const cBattleData&);
    std::string_view ClassName() const override { return "cmpHeroAbilities"; }
    void CleanUp() override;
    void UpdateDisplay();

    void SetAbilitiesEnabled(bool);                     // whether the buttons take taps
    const std::vector<ui::Ref<cmpHeroAbilityBattle>>& AbilityComponents() const { return mButtons; }
    void TutorialSelectHeroAbility(int index);          // until it is cleared, only that button takes taps
    void ClearTutorialSelectHeroAbility() { mTutorialSelection = -1; }
    bool IsTutorialWaitingForHeroAbilitySelection() const { return mTutorialSelection != -1; }
    void Lock();                                        // from then on only the lesson opens a button

private:
    struct cNumber {                                    // health or mana
        ui::Ref<cBoxLabel> Label;
        ui::Ref<cKivoComponent> Box;
        cEffect Effect;
        void Show(int value, bool isChanged, const cEffectDef&);
    };
    void BuildNumbers();
    void BuildNumber(cNumber&, cKivoComponent& frame, double x, double numberLeft, const std::string& tooltip);
    void BuildButtons(const cBattleData&);
    double FromEdge(double left, double width) const { return mLeftSide ? left : CMP_WIDTH - left - width; }

    void AbilityClickCB(cmpHeroAbilityBattle& tapped);
    bool AimAbilityAt(cmpHeroAbilityBattle& tapped);
    bool AimSpellAt(cmpHeroAbilityBattle& tapped);
    void SelectOrUse(const cmpHeroAbilityBattle& tapped);
    void DeselectClickedCB();
    void TellSelection() const;

    cPlayer& mPlayer;
    const bool mLeftSide;
    std::function<void()> mSelectionCB;
    cNumber mHealth, mMana;
    std::vector<ui::Ref<cmpHeroAbilityBattle>> mButtons;
    int mTutorialSelection = -1;
    bool mIsLocked = false;
};
