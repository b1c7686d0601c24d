// Steps in the flow of a battle.
#pragma once
#include "cCardBattle.h"

struct cCommandBattleCheckState {
    void Execute(cCardBattle& battle) const { battle.CheckState(); }
};

struct cCommandBattleEndTurn {
    void Execute(cCardBattle& battle) const { battle.TriggerEndTurn(); }
};

struct cCommandBattleChangeRuneWord {                    // a new world card takes the place of the one in play
    int WorldDefId;
    eTeam PlayedByTeam;
    void Execute(cCardBattle& battle) const;
};

struct cCommandBattleAddExtraTurn {
    bool GainCharges = true;
    eTeam Team = eTeam::T0;                              // whose hero gains no charges in it
    void Execute(cCardBattle& battle) const;
};

struct cCommandWinGame {                                 // at the next state check
    eTeam Winner;
    void Execute(cCardBattle& battle) const { battle.Player(otherTeam(Winner)).SetLostGame(); }
};
