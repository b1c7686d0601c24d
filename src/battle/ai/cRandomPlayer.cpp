#include "ai/cRandomPlayer.h"
#include "cBattleMgr.h"
#include "cConstants.h"
#include "cDefDataMgr.h"
#include "commands/queries.h"

namespace {

// Calls for every target that a spell or an ability accepts.
template<class Source, class F> void eachTarget(const cCardBattle& battle, const Source& source, F&& aimAt) {
    for (const cCreatureSlotInst& slot : battle.CreatureSlotMgr.GetAllSlots()) {
        bool accepts = !slot.Creature() ? source.CanTargetCreatureSlot(slot.At)
                     : slot.HasCorpse() ? source.CanTargetCorpse(slot.At)
                                        : source.CanTargetCreature(slot.At) && manager().Condition_CanCreatureBeTargeted(slot, &source);
        if constexpr (std::is_same_v<Source, cHeroAbility>) accepts = accepts || source.CanTargetCreatureSlot(slot.At);    // whoever stands there
        if constexpr (std::is_same_v<Source, cSpellInst>) accepts = accepts || source.CanTargetAOESlot(slot.At);
        if (accepts) aimAt(cActionTarget::Slot(slot.At));
    }
    for (eTeam team : TEAMS) {
        if (source.CanTargetHero(team)) aimAt(cActionTarget::Hero(team));
        for (const cGearInst* gear : battle.GearMgr.GetAllGearForTeam(team))
            if (source.CanTargetGear(*gear)) aimAt(cActionTarget::Gear(team, gear->InstId));
        for (const cHeroAbility* ability : battle.Hero(team).Abilities)
            if (source.CanTargetHeroAbility(*ability)) aimAt(cActionTarget::Ability(team, ability->AbilityIndex));
    }
}

} // namespace

std::vector<cActionPtr> legalActions(const cCardBattle& battle) {
    const cPlayer& player = battle.CurrentPlayer();
    const eTeam team = player.Team;
    std::vector<cActionPtr> actions;
    const auto add = [&]<class T>(T action) { actions.push_back(std::make_shared<T>(std::move(action))); };
    for (int i = 0; i < int(player.Hand.size()); ++i) {
        const cCardDef& card = cGlobals::GameData->GetCardDef(player.Hand[std::size_t(i)]);
        if (!manager().Execute(cCommandCanPlayCard{card, team})) continue;
        if (card.CardType == eCardType::GEAR) add(cCastCardBattleAction(team, cBattleAction::CASTING_GEAR, i));
        if (card.CardType == eCardType::WORLD) add(cCastCardBattleAction(team, cBattleAction::CASTING_RUNE, i));
        if (card.CardType == eCardType::CREATURE)
            for (const cCreatureSlotInst& slot : battle.CreatureSlotMgr.GetTeamSlots(team))
                if (isOpenFor(card, slot)) add(cCastCardBattleAction(team, cBattleAction::CASTING_CREATURE, i, cActionTarget::Slot(slot.At)));
        if (card.CardType != eCardType::SPELL) continue;
        const cSpellInst* const spell = cSpellInst::GetSpecificSpellInst(card, team);
        if (!spell) continue;
        if (!spell->mTargetNeededToCast && spell->CanCastNoTargetSpell()) add(cCastCardBattleAction(team, cBattleAction::CASTING_SPELL, i));
        if (spell->mTargetNeededToCast)
            eachTarget(battle, *spell, [&](cActionTarget target) { add(cCastCardBattleAction(team, cBattleAction::CASTING_SPELL, i, target)); });
    }
    for (const cHeroAbility* ability : battle.Hero(team).Abilities) {
        if (!ability->IsReadyToUse() || !manager().Condition_CanHeroAbilityBeUsed(*ability)) continue;
        if (!ability->mNeedsTarget) add(cHeroAbilityBattleAction(team, ability->AbilityIndex));
        else eachTarget(battle, *ability, [&](cActionTarget target) { add(cHeroAbilityBattleAction(team, ability->AbilityIndex, target)); });
    }
    for (const cCreatureSlotInst& slot : battle.CreatureSlotMgr.GetTeamSlots(team)) {
        if (slot.HasLiving()) {
            add(cCreatureDefendBattleAction(team, slot.At.Slot));
            for (int to = 0; to < CREATURE_SLOTS; ++to)
                if (to != slot.At.Slot) add(cMoveCreatureBattleAction(team, slot.At.Slot, to));
        }
        if (slot.HasCorpse() && battle.Hero(team).Mana >= cConstants::REMOVE_CORPSE_COST) add(cRemoveCorpseBattleAction(team, slot.At.Slot));
    }
    for (int i = 0; i < int(player.Hand.size()); ++i) add(cDiscardCardBattleAction(team, i, true));
    return actions;
}

cActionPtr cRandomPlayer::Next(const cCardBattle& battle) {
    auto actions = legalActions(battle);
    actions.push_back(std::make_shared<cEndTurnBattleAction>(battle.CurrentAttackingTeam));
    return actions[std::size_t(Upto(int(actions.size()) - 1))];
}

cActionPtr cRandomPlayer::NextImpossible(const cCardBattle& battle) {
    const auto odd = [&] { return std::array{-2147483647, -2, -1, 0, 3, 5, 60, 127, 2147483647}[std::size_t(Upto(8))]; };
    auto action = std::make_shared<cBattleAction>(cBattleAction::eType(Upto(cBattleAction::MOVE_CREATURE)), eTeam(Upto(3) - 1));
    if (action->Type == cBattleAction::END_TURN) action->Type = cBattleAction::CAST;
    action->CastingType = odd();
    // A card that is there at times, so that its target is judged. Whose turn it is not has none.
    action->HandIndex = action->Team == battle.CurrentAttackingTeam ? Upto(8) - 1 : 60 + Upto(60);
    action->AbilityIndex = 3 + Upto(60);
    action->Slot = action->SourceSlot = 3 + Upto(60);
    action->TargetTeam = eTeam(Upto(4) - 1);
    action->TargetSlot = odd();
    action->TargetHero = Upto(1);
    action->TargetAbility = Upto(1);
    action->TargetGear = Upto(1);
    return action;
}
