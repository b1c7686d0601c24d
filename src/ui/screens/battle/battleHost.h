#pragma once
#include "cCardBattle.h"

// What a battle of the signed-in player may reach: the clock of the display, his record, and the computer's side.
cBattleHost playersBattleHost();
