#pragma once
#include "battleReport.h"
#include <string>

std::string SerializeJson(const smartfox::cBattleStats& stats);     // as every battle result carries it
