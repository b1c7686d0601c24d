// Reads his letters, makes friends with whoever asks him, and answers whispers.
#pragma once
#include "cCompanion.h"
#include <map>

struct cSfsTalk;

class cCompanyHabit {
public:
    explicit cCompanyHabit(cCompanion& companion);      // he is in the game

private:
    void ReadLetters();
    void Hear(const cSfsTalk& talk);

    cCompanion& mCompanion;
    std::map<int, double> mLastAnswers;                 // by player, of the display's clock
    std::size_t mNextLine = 0;
};
