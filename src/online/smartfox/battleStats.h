#pragma once
#include "battleReport.h"
#include <string>

namespace smartfox {
enum eBattleResult { FORFEIT = -1, LOST, WON };         // a forfeit is also any other ending
}

std::string SerializeJson(const smartfox::cBattleStats& stats);     // as every battle result carries it
