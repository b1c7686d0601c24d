// Goals of the local player's hero that only a running battle can count. Each of its stars names a type of challenge,
// what the challenge needs, and the hero statistic that grows when it is met. Battles that do not count are left alone.
#pragma once
#include "cJson.h"
#include <functional>
#include <string_view>

class cCardBattle;

// Counts for every star of this type whose parameters meet the condition.
void countHeroStars(const cCardBattle& battle, std::string_view type, const std::function<bool(const cJson& params)>& isMet);

void checkEndOfTurnStats(const cCardBattle& battle);     // at the end of the local player's turns, and of the game
void checkEndOfBattleStats(const cCardBattle& battle);   // right after that when the game ends
void checkStateStats(const cCardBattle& battle);         // after every settled state check
