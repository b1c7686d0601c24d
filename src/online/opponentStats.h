#pragma once
#include "cPlayerData.h"
#include "iPlayerStats.h"

// What a battle reads of another player's record: his perks, stars and shining cards. Nothing is ever written to it.
std::shared_ptr<const iPlayerStats> statsOfOpponent(std::shared_ptr<cPlayerData> record);
