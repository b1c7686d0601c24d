#pragma once
#include "cPilot.h"

// Plays the battle on the screen until it is over, with taps alone: whatever can be paid, creatures into free slots first.
// Throws when it does not end.
// A good player's turns are thought out by the computer opponent, and are no taps.
void playBattle(cPilot& pilot, const std::function<void(int turn)>& afterTurn, bool isGood = false);
void playTurns(cPilot& pilot, const std::function<void(int turn)>& afterTurn, bool isGood = false);          // of one that has begun
