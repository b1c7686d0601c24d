#include "cmpHeroAbilitySlideout.h"
#include "cEffect.h"
#include "cHeroAbility.h"
#include "cHeroDef.h"
#include "frame/cBoxLabel.h"
#include "popups/deckLook.h"

static constexpr cEffectDef BLING{effects::ABILITY_USED, &cPerformanceConfig::BattleHeroAbilitySlideoutSwfEnabled, .7};

cmpHeroAbilitySlideout::cmpHeroAbilitySlideout(const cHeroDef& hero, const cHeroAbility& ability) : cBattleWidget(CMP_WIDTH, CMP_HEIGHT) {
    constexpr double FRAME_LEFT = 47, FRAME_TOP = -8, SLOT_TOP = 21, ICON_IN_SLOT = 4, BLING_IN_ICON = 8;
    const int number = ability.AbilityIndex + 1;
    auto frame = mUiFactory.CreateImage(FRAME_LEFT, FRAME_TOP, "ability_description_frame");
    addText(*frame, {42, 6, 222, 24}, cQuorvansUiConstants::LabelStyleGoldKelmScot, 18,
                                  {.hAlign = eKivoHAlign::LEFT, .text = hero.GetAbilityName(number)});
    addText(*frame, {42, 28, 222, 84}, cQuorvansUiConstants::LabelStyleBodyKomika, 18,
        {.hAlign = eKivoHAlign::LEFT, .lineSpacing = -6, .text = hero.AbilityDescription(number, ability.mLevel),
                         .vAlign = eKivoVAlign::TOP, .wraps = true});
    auto icon = mUiFactory.CreateImage(ICON_IN_SLOT, SLOT_TOP + ICON_IN_SLOT, abilityIcon(hero, ability.AbilityIndex));
    mUiFactory.CreateImage(0, SLOT_TOP, "ability_slot_blue");

    if (!BLING.IsOn()) return;
    mBlingSwf = Add(cGlobals::SwfCache->GetSwf(BLING.Path));
    mBlingSwf->visible = false;
    mBlingSwf->scaleX = mBlingSwf->scaleY = 1;
    mBlingSwf->x = icon->x + BLING_IN_ICON, mBlingSwf->y = icon->y + BLING_IN_ICON;
}

void cmpHeroAbilitySlideout::CleanUp() {
    SafeCleanUpSwf(mBlingSwf);
    cBattleWidget::CleanUp();
}

void cmpHeroAbilitySlideout::ShowBling() {
    if (!mBlingSwf || !mBlingSwf->HasClip()) return;
    mBlingSwf->visible = true;
    mBlingSwf->PlayForDuration(BLING.Seconds);
}
