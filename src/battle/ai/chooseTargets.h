// How the computer opponent aims.
#pragma once
#include "cBattleAction.h"

// Finds targets for an action of the side whose turn it is, writes them into it, and runs it on the current battle.
// False when there is nothing to aim at; true says nothing about what the battle made of it.
bool chooseTargetsAndPlay(const cActionPtr& action);
