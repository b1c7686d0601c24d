#include "cmpGlobalEffectTooltip.h"
#include "cBattleMgr.h"
#include "effects/challengeEffects.h"
#include "frame/cBoxLabel.h"

static std::string textOf(const cGlobalEffect& effect) {    // empty for one that belongs to no challenge
    if (auto* world = dynamic_cast<const cGlobalEffectRuneWord*>(&effect)) return world->CardDef().DescriptionLocalized();
    if (auto* damage = dynamic_cast<const cGlobalEffectNonQuorvanTakesDamage*>(&effect))
        return replaceFirst(L("battle_global_effect_non_quorvan_takes_damage"), "[quorvan]", L("quorvan_name_" + toLower(textOf(damage->Quorvan))));
    return {};
}

bool isChallengeEffect(const cGlobalEffect& effect) {
    return dynamic_cast<const cGlobalEffectRuneWord*>(&effect) || dynamic_cast<const cGlobalEffectNonQuorvanTakesDamage*>(&effect);
}

cmpGlobalEffectTooltip::cmpGlobalEffectTooltip() : cBattleWidget(CMP_WIDTH, CMP_HEIGHT) {
    constexpr double FONT_SIZE = 18;
    std::vector<std::string> lines;
    for (const cGlobalEffect* effect : manager().CurrentBattle().Effects())
        if (isChallengeEffect(*effect)) lines.push_back(textOf(*effect));
    std::string text;
    for (std::size_t i = 0; i < lines.size(); ++i)
        text += (i > 0 ? "\n" : "") + (lines.size() > 1 ? std::to_string(i + 1) + ". " : "") + lines[i];

    auto background = mUiFactory.CreateImage(0, 0, "ability_tooltip");
    background->scaleY = -1;                            // it points up, at the clock
    background->y = CMP_HEIGHT;
    addText(*mMainContainer, {7, 20, 260, 80}, cQuorvansUiConstants::LabelStyleBodyKomika, FONT_SIZE, {.lineSpacing = -6, .text = text, .wraps = true});
}
