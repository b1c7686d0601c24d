#pragma once
#include "battleParts.h"
#include "cCreatureSlotInst.h"
#include "cEffect.h"

class cmpDynamicCard;

// One of the three places for creatures of a side: empty, a living creature, or a corpse. On the local player's own ones
// buttons slide out while they are selected.
class cmpCreatureSlot : public cBattleWidget {
public:
    static constexpr double CMP_WIDTH = 110, CMP_HEIGHT = 154;
    cmpCreatureSlot(cCreatureSlotInst& creatureSlotInst, std::function<void(cmpCreatureSlot&)> slotClickCB);
    ~cmpCreatureSlot() override;
    std::string_view ClassName() const override { return "cmpCreatureSlot"; }
    void CleanUp() override;

    cCreatureSlotInst& CreatureSlotInst() const { return mSlotInst; }
    void SetSelected(bool selected) { mSelected = selected; }       // shown from the next update on
    void UpdateDisplay(bool targetHighlight);           // shows, once, what has happened here since the last time

    // Each wait ends with the tap that it is for; during the last two a tap on the card does nothing.
    bool TutorialWaitingForSlotClick = false, TutorialWaitingDefend = false, TutorialWaitingForRemoveCorpse = false;
    bool IsAwaited() const { return TutorialWaitingForSlotClick || TutorialWaitingDefend || TutorialWaitingForRemoveCorpse; }
    void EndWaits() { TutorialWaitingForSlotClick = TutorialWaitingDefend = TutorialWaitingForRemoveCorpse = false; }

private:
    ui::Ref<cKivoImage> CreateButton(const char* iconName, std::string_view title, cKivoCB clickCB);
    bool IsMine() const;
    void Clicked();
    void DefendClicked();
    void RemoveCorpseClicked();
    void EndStep(bool& awaited);
    void ShowTooltipOfCreature();

    void ShowDamage();
    void ShowActions();
    void ShowCard();
    void LandCard();
    void ShowCorpse(const cCreatureInst& corpse);
    void DrawFace(const cCreatureInst& creature);
    void SlideOut(cKivoImage& button);
    void ShowHighlight(bool on);
    void Play(cEffect& effect, ui::Node& layer, const cEffectDef& def, std::function<void()> done = nullptr);

    cCreatureSlotInst& mSlotInst;
    std::function<void(cmpCreatureSlot&)> mSlotClickCB;
    bool mSelected = false, mHighlighted = false, mSlowShown = false;
    double mStepEnded = -1;                             // when a tap here has ended a lesson's step, by the display's clock

    ui::Ref<cKivoImage> mRemoveCorpseButton, mDefendButton, mCancelDefendImage, mBackground, mDefendingMark, mTombstone;
    ui::Ref<cmpDynamicCard> mCard;
    ui::Ref<ui::Node> mEffectLayer;                     // over the card
    cEffect mHighlightEffect, mActivityEffect, mTombstoneEffect, mCorpseRemovedEffect, mHitOrHealEffect, mSlowEffect;
};
