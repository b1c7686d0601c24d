/*
 * Answers played cards, entering creatures and turn ends with further commands, and lowers or
 * raises card costs. The card and creature triggers first compare the side with their own Team.
 * Effects that fire once remember it in mUsed and stay in place, doing nothing more.
 */
#include "effects/cardEffects.h"
#include "cBattleMgr.h"
#include "commands/cards.h"
#include "commands/creatures.h"
#include "commands/heroes.h"

bool cGlobalEffectCostReducer::Matches(const cCardDef& card, eTeam team) const {
    return team == Team && contains(Which.Quorvans, card.Quorvan) && contains(Which.Types, card.CardType)
        && (Which.CardId == -1 || Which.CardId == card.DefId);
}

int cGlobalEffectCostReducer::Modifier_CardCost(const cCardDef& card, eTeam team) const {
    // Uses at 0 switches the change off, while -1 passes this test for good.
    return Which.Uses != 0 && (Which.MinManaCost == -1 || card.ManaCost >= Which.MinManaCost) && Matches(card, team) ? Which.Amount : 0;
}

void cGlobalEffectCostReducer::Trigger_PlayerPlayedCard(const cCardDef& card, eTeam team) {
    // Only a positive count goes down, so -1 stays unlimited and 0 never turns into -1.
    if (Which.Uses > 0 && Matches(card, team)) --Which.Uses;
}

void cGlobalEffectPlayedTreat::Trigger_PlayerPlayedCard(const cCardDef& card, eTeam team) {
    if (team == Team && card.DefId == 522) manager().Execute(cCommandPlayerDiscardCard{-1, otherTeam(team)});
}

void cGlobalEffectPlayedTrick::Trigger_PlayerPlayedCard(const cCardDef& card, eTeam team) {
    if (team == Team && card.DefId == 523) manager().Execute(cCommandPlayerDrawCard{1, team});
}

void cGlobalEffectShockOnPlay::Trigger_PlayerPlayedCard(const cCardDef& card, eTeam team) {
    if (team == Team && card.CardType == eCardType::SPELL && contains(Quorvans, card.Quorvan))
        manager().Execute(cCommandHeroDamage{this, Amount, MAGICAL, otherTeam(team)});
}

void cGlobalEffectBuffNextCreature::Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos at) {
    if (mUsed || at.Team != Team || !contains(Quorvans, creature.Quorvan)) return;
    // Given to the slot the creature has entered, which may hold any creature of a matching
    // faction.
    Give({{Ability, Amount}}, at);
    mUsed = true;
}

void cGlobalEffectPlayedSpellLink::Trigger_PlayerPlayedCard(const cCardDef& card, eTeam team) {
    if (mUsed || team != Team || card.CardType != eCardType::SPELL) return;
    // Marked before the search, so that nothing the command sets off can trigger it again.
    mUsed = true;
    manager().Execute(cCommandPlayerSearchDeckForCard{team, {.Types = setOf({eCardType::SPELL}), .DefId = card.DefId}});
}

void cGlobalEffectSwitchHandsEOT::Effect_ThisEndTurn(eTeam team, double) { manager().Execute(cCommandPlayerSwitchHands{TargetTeam, team}); }
