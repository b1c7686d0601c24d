#pragma once
#include "cNodeBattleData.h"

// Whether a won battle was won as a challenge asks. `statistics` are the numbers that the client sends with the result.
bool isMet(const cChallengeCondition& condition, const cJson& statistics);
