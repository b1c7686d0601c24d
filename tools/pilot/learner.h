#pragma once
#include "cPilot.h"

// Follows a lesson to its end, as somebody who has never played: he taps what an arrow points at, closes what can be closed,
// and plays on his own where he is left alone. Each time that the words or the screen change a picture is saved, unless its name is empty.
struct cLearner {
    std::string Picture;
    bool Skips = false;                                 // when he is asked
    unsigned Clumsiness = 0;                            // the seed of his mistakes: he taps beside things, twice, and too early
};
void learn(cPilot& pilot, const cLearner& learner);
