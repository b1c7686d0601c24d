#include "commands/flow.h"
#include "cBattleMgr.h"
#include "cDefDataMgr.h"

void cCommandBattleChangeRuneWord::Execute(cCardBattle& battle) const {
    const cCardDef& card = cGlobals::GameData->GetCardDef(WorldDefId);
    if (card.CardType != eCardType::WORLD) throw cGameError("Trying to play card " + std::to_string(WorldDefId) + " as a world card, but it is none.");
    cWorldInst& world = cWorldInst::GetSpecificWorldInst(card, PlayedByTeam);
    battle.SetWorld(&world);
    if (manager().Condition_CanEnterEffectsHappen(card, PlayedByTeam)) world.Effect_ThisEnter();
}

void cCommandBattleAddExtraTurn::Execute(cCardBattle& battle) const {
    battle.AddAnExtraTurn();
    if (!GainCharges) battle.Hero(Team).ChangeCanGainCharges(battle.CurrentTurnNumber + (battle.GetTurnsToSwitch() - 1) * 0.5);
}
