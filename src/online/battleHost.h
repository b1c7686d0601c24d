#pragma once
#include "cCardBattle.h"

// What a battle of the signed-in player may reach: the clock of the display, his record, the computer's side, the lesson that
// may run around it and, in live play, the client of the room.
cBattleHost playersBattleHost(iTutorial* lessons = nullptr, iLiveBattle* live = nullptr);
