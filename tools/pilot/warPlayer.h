#pragma once
#include "cPilot.h"

// Attacks in the war whose report is on the screen, and again after each defeat. Throws when no battle is won, or when one has not
// brought what its result says.
void attackUntilWon(cPilot& pilot, const std::string& picture);
