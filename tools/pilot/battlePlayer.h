#pragma once
#include "cPilot.h"

// Plays the battle on the screen until it is over, with taps alone: whatever can be paid, creatures into free slots first.
// Throws when it does not end.
void playBattle(cPilot& pilot, const std::function<void(int turn)>& afterTurn);
void playTurns(cPilot& pilot, const std::function<void(int turn)>& afterTurn);          // of one that has begun
