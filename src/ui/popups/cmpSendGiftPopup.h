#pragma once
#include "cmpPortalPopup.h"

struct cFreeGiftDef;

// What the player can send to friends. The better gifts wait until he has earned enough hero stars.
class cmpSendGiftPopup : public cmpPortalPopup {
public:
    cmpSendGiftPopup();
    std::string_view ClassName() const override { return "cmpSendGiftPopup"; }

private:
    void CreateSlot(int slot, const cFreeGiftDef&, int stars);
    void GiftChosen(int giftIndex);
};
