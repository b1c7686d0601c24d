#include "cmpBattleButton.h"
#include "cPlayerDataMgr.h"
#include "frame/cQuorvansKivoFactory.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;

cmpBattleButton::cmpBattleButton(int energyCost, cKivoCB clickCB, bool showsNothing) : cKivoContainer(Scale(188), Scale(56)) {
    name = "fight_button";
    const bool hasEnergy = player().Energy() >= energyCost;
    cQuorvansKivoFactory factory(*this);
    factory.CreateContainer(0, 0, Width(), Height());
    mButton = factory.CreateQuorvansButton(0, 0, Look::BUTTON_SIZE_70_235, std::move(clickCB), "", {.bitmapDataScale = .8},
        {.hAlign = eKivoHAlign::CENTER, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER});

    const auto size = Scale(28);
    auto caption = factory.CreateLabelWithStyle(0, 0, Look::LabelStyleWhiteKelmScot, size, {.text = L("campaign_battle_popup_battle_button")},
        {.hAlign = eKivoHAlign::CENTER, .mouseChildren = false, .mouseEnabled = false, .vAlign = eKivoVAlign::CENTER, .vCenter = Scale(2)});
    if (energyCost != 0 || showsNothing) {
        caption->SetAlignmentProperties({.hAlign = eKivoHAlign::LEFT, .left = Scale(14)});
        cQuorvansKivoFactory::FitLabel(*caption, Scale(98));
        const auto atRight = [](double right, double below) {
            return cKivoOptions{.hAlign = eKivoHAlign::RIGHT, .mouseChildren = false, .mouseEnabled = false, .right = Scale(right),
                                .vAlign = eKivoVAlign::CENTER, .vCenter = Scale(below)};
        };
        factory.CreateImage(0, 0, "header_energy", {.bitmapDataScale = .75}, atRight(45, 1));
        factory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, size,
            {.fontColor = hasEnergy ? Look::COLOR_WHITE : Look::COLOR_RED, .text = std::to_string(energyCost)}, atRight(15, 2));
    }
    mButton->SetEnabled(hasEnergy);
}

void cmpBattleButton::SetEnabled(bool enabled) {
    cKivoContainer::SetEnabled(enabled);
    pointer = pointerChildren = enabled;
}
