#pragma once
#include "cCreatureSlotMgr.h"
#include "cmpCreatureSlot.h"

class cPlayer;

// The column of a side's three creature slots. Its edge towards the other column lies on the board's middle line.
class cmpCreatureSlots : public cBattleWidget {
public:
    static constexpr double CMP_WIDTH = 176, CMP_HEIGHT = 474;
    using cSlotClickCB = std::function<bool(cmpCreatureSlot&)>;     // false: the slot may not be selected
    cmpCreatureSlots(eTeam team, cCreatureSlotMgr& slots, bool leftSide, cSlotClickCB slotClickCB, std::function<void()> redrawCB);
    std::string_view ClassName() const override { return "cmpCreatureSlots"; }
    void CleanUp() override;

    void DeselectCreatureSlot();                        // the caller redraws
    void UpdateCardSlots(const cPlayer& current);       // whose turn it is: his valid targets light up
    void SetClickEnabled(bool);                         // of the slots; selection and waits stay
    const std::vector<ui::Ref<cmpCreatureSlot>>& CreatureSlots() const { return mSlots; }

    void PrepareCreatureAttack(int slot, std::function<void()> done);       // the card slides towards the enemy
    void CompleteCreatureAttack(int slot, std::function<void()> done);      // and back

    // A tutorial waits for one slot, and the others take no taps.
    void SetTutorialWaitingForSlotClick(int slot);      // -1: for any empty one
    void SetTutorialWaitingForDefend(int slot);
    void SetTutorialWaitingForRemoveCorpse(int slot);
    void Lock();                                        // from then on only the lesson opens a slot. Ends all waits

private:
    void SlotClicked(cmpCreatureSlot&);
    void SelectOrMoveTo(cmpCreatureSlot& tapped, const ui::Ref<cmpCreatureSlot>& previous);
    void Slide(int slot, double forward, std::function<void()> done);
    cmpCreatureSlot& EnableOnly(int slot);

    const eTeam mTeam;
    const bool mLeftSide;
    bool mIsLocked = false;
    std::vector<ui::Ref<cmpCreatureSlot>> mSlots;
    static inline ui::Weak<cmpCreatureSlot> sSelected;  // one on the whole board: a tap on the enemy ends it, too
    cSlotClickCB mSlotClickCB;
    std::function<void()> mRedrawCB;
};
