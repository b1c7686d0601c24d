#pragma once
#include "battleStats.h"
#include "cNodeBattleData.h"

// Whether a won battle was won as a challenge asks.
bool isMet(const cChallengeCondition& condition, const smartfox::cBattleStats& battle);
