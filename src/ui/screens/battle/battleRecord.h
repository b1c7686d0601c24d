#pragma once
#include "cJson.h"
#include "names.h"

class cCardBattle;

// A finished battle of the campaign, a ladder or a guild war for the battle log of the web service: enough to play it again.
cJson battleRecord(const cCardBattle& battle, eTeam winner, double seconds);
