#include "cBattleMgr.h"

cHeroAbility& cHeroAbility::Clone() const {
    auto& copy = makeObject<cHeroAbility>({Class, Params, DefId, Team, AbilityIndex, nullptr, mLevel, this});
    copy.WaitForAttackAnimation = WaitForAttackAnimation;
    if (const cHeroAbilityCharge* const charged = AsCharge()) copy.AsCharge()->Charges = charged->Charges;
    copy.CopyOwnState(*this);
    return copy;
}

cHeroInst& cHeroAbility::Hero() { return Battle().Hero(Team); }
const cHeroInst& cHeroAbility::Hero() const { return Battle().Hero(Team); }

void cHeroAbility::NotifyAbilityUsed() {
    const cCardBattle& battle = Battle();
    if (!battle.BattleIsOriginal) return;
    battle.CountHeroStat(Team, "ABILITY_USED_" + std::to_string(AbilityIndex + 1));
    UsedAbilityRecently = true;
}

bool cHeroAbility::MayBeUsed() const { return manager().Condition_CanHeroAbilityBeUsed(*this); }

int cHeroAbilityCharge::GetMaxCharges() const {
    if (const cRuleObject* const original = cMakeArgs::Now().Original) return static_cast<const cHeroAbilityCharge*>(original)->MaxCharges;
    static constexpr std::array<cKey, 4> MODIFIERS{"ChargeModifier0", "ChargeModifier1", "ChargeModifier2", "ChargeModifier3"};
    const cParam* const modifier = mLevel >= 0 && std::size_t(mLevel) < MODIFIERS.size() ? Params->Find(MODIFIERS[std::size_t(mLevel)]) : nullptr;
    return Int("Charges") + (modifier ? modifier->Number : 0);
}
