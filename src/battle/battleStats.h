// How players report a battle to the game server: its end, and a list of what has happened in it.
#pragma once
#include "battleReport.h"
#include <string>

namespace smartfox {
enum eBattleResult { FORFEIT = -1, LOST, WON };         // a forfeit is also any other ending
}

std::string SerializeJson(const smartfox::cBattleStats& stats);
smartfox::cBattleStats battleStatsFrom(const std::string& json);       // as anybody may send it: what is missing or below 0 is 0
