#pragma once
#include "cCreatureSlotInst.h"
#include "frame/cQuorvansKivoFactory.h"

class cmpDynamicCard;

// One of the three places for creatures of a side: empty, a living creature, or a corpse. On the local player's own ones
// buttons slide out while they are selected.
class cmpCreatureSlot : public cKivoComponent {
public:
    static constexpr double CMP_WIDTH = 110, CMP_HEIGHT = 154;
    cmpCreatureSlot(cCreatureSlotInst& creatureSlotInst, std::function<void(cmpCreatureSlot&)> slotClickCB);
    ~cmpCreatureSlot() override;
    std::string_view ClassName() const override { return "cmpCreatureSlot"; }
    void CleanUp() override;
    double Width() const override { return CMP_WIDTH; } // the buttons reach outside
    double Height() const override { return CMP_HEIGHT; }

    cCreatureSlotInst& CreatureSlotInst() const { return mSlotInst; }
    void SetSelected(bool selected) { mSelected = selected; }       // shown from the next update on
    void UpdateDisplay(bool targetHighlight);           // shows, once, what has happened here since the last time

    // Each wait ends with the tap that it is for; during the last two a tap on the card does nothing.
    bool TutorialWaitingForSlotClick = false, TutorialWaitingDefend = false, TutorialWaitingForRemoveCorpse = false;

private:
    cCreatureSlotInst& mSlotInst;
    bool mSelected = false;
};
