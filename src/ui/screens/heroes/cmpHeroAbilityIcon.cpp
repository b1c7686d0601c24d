/*
 * Builds the whole icon once, in the constructor: the slot picture sets the size, the ability's
 * picture is centred in it, and a cost, if there is one, is laid over the bottom edge.
 */
#include "cmpHeroAbilityIcon.h"
#include "popups/deckLook.h"

cmpHeroAbilityIcon::cmpHeroAbilityIcon(const cHeroDef& hero, int ability) {
    const cKivoOptions centred{.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER};
    const auto frame = mUiFactory.CreateContainer(0, 0);
    mSlot = mUiFactory.CreateImage(0, 0, "ability_slot");
    frame->Resize(mSlot->Width(), mSlot->Height());
    // Index 0 puts the picture beneath the slot. Abilities count from 1 here but from 0 in
    // abilityIcon.
    frame->Add(mUiFactory.CreateImage(0, 0, abilityIcon(hero, ability - 1), {}, centred), 0);
    frame->Redraw();
    const int charges = hero.GetAbilityChargeCost(ability, 1);
    if (charges <= 0) return;
    auto overlay = mUiFactory.CreateImage(0, 0, "ability_percent_overlay", {},
        {.bottom = Scale(4), .hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::BOTTOM});
    overlay->AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 0, cQuorvansUiConstants::LabelStyleBodyKomika, Scale(20),
        {.text = std::to_string(charges)}, centred));
}
