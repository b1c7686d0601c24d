#include "cBattleMgr.h"
#include "frame/shortcuts.h"
#include "sceneBattle.h"
#include "smartfox/cConnectionMgr.h"
#include "smartfox/clients/cRealtimeBattleClient.h"
#include "targets.h"

// The engine runs each action, tests it once more, clears the selection and redraws, mostly before `runAction` returns.

void sceneBattle::CastSpell(const cPlayer& player, const cActionTarget& target) {
    auto action = std::make_shared<cCastCardBattleAction>(mLeft.Team, cBattleAction::CASTING_SPELL, player.SelectedCardHandIndex, target);
    action->WaitForAttackAnimation = player.SelectedSpellInst->WaitForAttackAnimation;
    runAction(std::move(action));
}

void sceneBattle::UseAbility(const cPlayer& player, const cActionTarget& target) {
    auto action = std::make_shared<cHeroAbilityBattleAction>(mLeft.Team, player.SelectedHeroAbility, target);
    action->WaitForAttackAnimation = player.Hero().GetAbility(player.SelectedHeroAbility).WaitForAttackAnimation;
    runAction(std::move(action));
}

// Returns whether the tap may also select the slot.
bool sceneBattle::CreatureCardSlotClickedCB(cmpCreatureSlot& slot) {
    cPlayer& player = mBattle->CurrentPlayer();
    if (player.Control != eControl::NO_INTERACTION) return false;
    cCreatureSlotInst& tapped = slot.CreatureSlotInst();
    const cActionTarget target = cActionTarget::Slot(tapped.At);
    const auto click = [] { cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK); };

    if (player.SelectedHeroAbility != -1) {             // stays selected when this is no target for it
        if (!player.IsInCastMode()) return false;
        click();
        if (IsValidTarget(player.Hero().GetAbility(player.SelectedHeroAbility), tapped)) UseAbility(player, target);
        UpdateDisplay();
        return false;
    }
    if (!player.SelectedCard) {
        mBattle->Log(cQuorvansLog::FILTER_SYSTEM, "Team ", player.Team, " did not have a card selected to play in the clicked slot.");
        player.DeSelectCardAndAbility();
        return true;
    }
    if (player.SelectedCard->CardType == eCardType::CREATURE) {
        click();
        const bool fits = player.CastCreatureCard(tapped, true);
        if (fits && !player.IsInCastMode()) return false;
        if (fits) runAction(std::make_shared<cCastCardBattleAction>(player.Team, cBattleAction::CASTING_CREATURE, player.SelectedCardHandIndex, target));
        player.DeSelectCardAndAbility();
        UpdateDisplay();
        return !fits;
    }
    if (const cSpellInst* spell = player.SelectedSpellInst) {
        constexpr auto AIMED_AT_SLOTS = setOf({eSpellTargets::AOE_SLOT, eSpellTargets::CORPSE, eSpellTargets::CREATURE,
                                               eSpellTargets::CREATURE_SLOT, eSpellTargets::CREATUREORHERO, eSpellTargets::CREATUREORGEAR});
        if (contains(AIMED_AT_SLOTS, spell->mTargetType) && spell->mTargetNeededToCast) {
            if (!player.IsInCastMode()) return false;
            click();
            CastSpell(player, target);
        }
    }
    player.DeSelectCardAndAbility();
    UpdateDisplay();
    return true;
}

bool sceneBattle::IsValidTarget(const cHeroAbility& ability, const cCreatureSlotInst& slot) const {
    return ability.CanTargetCreatureSlot(slot.At) ||
           (slot.HasLiving() && ability.CanTargetCreature(slot.At) && manager().Condition_CanCreatureBeTargeted(slot, &ability)) ||
           (slot.HasCorpse() && ability.CanTargetCorpse(slot.At));
}

// A refused tap leaves the selection as it was.
void sceneBattle::HeroClickedCB(eTeam team) {
    const cPlayer& player = mBattle->CurrentPlayer();
    if (!player.IsInCastMode() || player.Team != mLeft.Team) return;
    cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
    if (!canTargetHero(player, team) || (mIsGuided && team != mTutorialWaitForHeroClickTeam)) return;
    if (player.SelectedSpellInst) CastSpell(player, cActionTarget::Hero(team));
    else UseAbility(player, cActionTarget::Hero(team));
    if (mTutorialWaitForHeroClickTeam != team) return;
    mTutorialWaitForHeroClickTeam = eTeam::None;
    tutorialActionComplete();
}

void sceneBattle::GearCardClicked(cGearInst& gear) {
    const cPlayer& player = mBattle->CurrentPlayer();
    if (mIsGuided || !player.IsInCastMode() || player.Team != mLeft.Team) return;
    const cActionTarget target = cActionTarget::Gear(gear.Team, gear.InstId);
    const cSpellInst* spell = player.SelectedSpellInst;
    const bool isSpell = spell && (spell->mTargetType == eSpellTargets::GEAR || spell->mTargetType == eSpellTargets::CREATUREORGEAR);
    const bool isAbility = !isSpell && player.SelectedHeroAbility != -1 && player.Hero().GetAbility(player.SelectedHeroAbility).CanTargetGear(gear);
    if (!isSpell && !isAbility) return;
    cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
    if (isSpell) CastSpell(player, target);
    else UseAbility(player, target);
    UpdateDisplay();
}

void sceneBattle::PlayerActionSelected() {
    mLeft.CreatureSlots->DeselectCreatureSlot();
    UpdateDisplay();
}

void sceneBattle::EndTurnButtonClicked() {
    cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
    if (mBattle->GameOver) return;
    if (IsLivePlay() && std::exchange(server().RealtimeBattleClient.EndedMyTurn, true)) return;
    runAction(std::make_shared<cEndTurnBattleAction>(mLeft.Team));
    if (std::exchange(mTutorialWaitingForBattleButton, false)) tutorialActionComplete();
}
