#pragma once
#include "cKivoContainer.h"
#include "cKivoImage.h"
#include "texts.h"

// Starts a battle of the campaign, and says what energy that costs. It counts with the energy of the moment when it is made.
class cmpBattleButton : public cKivoContainer {
public:
    cmpBattleButton(int energyCost, cKivoCB clickCB, bool showsNothing = false);     // a cost of 0, too
    std::string_view ClassName() const override { return "cmpBattleButton"; }
    void SetEnabled(bool) override;                     // beside the button's own state: without energy that stays off

private:
    ui::Ref<cKivoImage> mButton;
};
