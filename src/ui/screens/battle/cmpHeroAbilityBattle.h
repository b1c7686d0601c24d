#pragma once
#include "battleParts.h"
#include "cEffect.h"
#include "cHeroAbility.h"
#include "frame/cBoxLabel.h"

class cPlayer;
struct cBattleData;

// The button of a hero's ability. A tap selects it, and then its cast button slides out.
class cmpHeroAbilityBattle : public cBattleWidget {
public:
    static constexpr double SIZE = 66;
    using cAbilityCB = std::function<void(cmpHeroAbilityBattle&)>;
    cmpHeroAbilityBattle(cPlayer& player, int abilityIndex, bool leftSide, cAbilityCB selectCB, cAbilityCB deselectCB, const cBattleData&);
    std::string_view ClassName() const override { return "cmpHeroAbilityBattle"; }
    void CleanUp() override;

    int AbilityIndex() const { return mAbilityIndex; }
    cHeroAbility& Ability() const;
    bool IsClickable() const;                           // passive abilities are not
    bool IsAllowed() const;                             // by the tutorial battle, on the player's own side

    void UpdateAbilityDisplay();
    void ShowAbilityUsedSwf();
    bool Enabled() const { return mUsable; }
    void SetEnabled(bool usable) override;              // still a target when it is not, except in tutorials
    bool TutorialWaitForAbilitySelection() const { return mTutorialWaiting; }
    void SetTutorialWaitForAbilitySelection(bool);

private:
    void BuildCastButton();
    void BuildSlot();
    void BuildTooltip();
    bool IsSelected() const;
    bool IsTarget() const;                              // of what the current player has selected
    void ShowSelected(bool isSelected);
    void CastButtonIsOut();
    void ShowCharges();

    void SlotClicked();
    void Tell(cAbilityCB callback) { callback(*this); } // a copy: it may end the battle
    bool IsTapIgnored() const;
    void CastClicked();

    cPlayer& mPlayer;
    const int mAbilityIndex;
    const bool mLeftSide;
    cAbilityCB mSelectCB, mDeselectCB;
    const cBattleData& mBattleData;
    bool mUsable = true, mIsOut = false, mTutorialWaiting = false, mArrowShown = false;

    ui::Ref<cKivoImage> mCastButton, mCancelMark, mIcon, mSlot;
    ui::Ref<cKivoComponent> mTooltipFrame;
    ui::Ref<ui::Node> mRings;                           // clips around the slot, below the cost
    ui::Ref<cBoxLabel> mCost;
    ui::Ref<cKivoSwf> mProgressSwf;
    cEffect mSelectedEffect, mUsedEffect;
};
