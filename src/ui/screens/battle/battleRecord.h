#pragma once
#include "cJson.h"
#include "names.h"

struct cWorldMapBattleData;
class cCardBattle;

// A finished battle for the battle log of the web service: enough to play it again.
cJson campaignBattleRecord(const cCardBattle& battle, eTeam winner, double seconds);
