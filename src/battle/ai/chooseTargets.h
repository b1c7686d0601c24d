// How the computer opponent aims.
#pragma once
#include "cBattleAction.h"

// Finds targets for an action of the side whose turn it is, and writes them into it. False when there is nothing to aim
// at. It draws from the current battle and takes ids there, so that has to be a clone.
bool chooseTargets(cBattleAction& action);
