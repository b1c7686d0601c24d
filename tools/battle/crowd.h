// Long tests: battles in which both sides do anything that the rules allow, with any cards, and now and then nonsense.
#pragma once

// Every turn is first played on a clone from a random moment on, and must go the same way in the battle itself. Throws a
// cGameError that tells the battle and the action at which something is wrong.
void playCrowd(int firstSeed, int games);
