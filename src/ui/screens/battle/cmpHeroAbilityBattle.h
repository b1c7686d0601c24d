#pragma once
#include "cHeroAbility.h"
#include "frame/cQuorvansKivoFactory.h"

class cPlayer;
class cmpHeroAbilityBattle;
struct cBattleData;

// The button of a hero's ability. A tap selects it, and then its cast button slides out.
class cmpHeroAbilityBattle : public cKivoComponent {
public:
    using cAbilityCB = std::function<void(cmpHeroAbilityBattle&)>;
    cmpHeroAbilityBattle(cPlayer& player, int abilityIndex, bool leftSide, cAbilityCB selectCB, cAbilityCB deselectCB, const cBattleData&);
    std::string_view ClassName() const override { return "cmpHeroAbilityBattle"; }
    void CleanUp() override;
    double Width() const override;
    double Height() const override;
    int AbilityIndex() const { return mAbilityIndex; }

    void UpdateAbilityDisplay();
    void ShowAbilityUsedSwf();
    void SetEnabled(bool usable) override;              // still a target when it is not, except in tutorials
    bool TutorialWaitForAbilitySelection() const { return mTutorialWaiting; }
    void SetTutorialWaitForAbilitySelection(bool);

private:
    cPlayer& mPlayer;
    const int mAbilityIndex;
    bool mTutorialWaiting = false;
};
