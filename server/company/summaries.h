// What one player may see of another: the short form that lists and battles carry, and the whole profile.
#pragma once
#include "json.h"

class cQuery;
class cStore;
cJson summaryOf(cStore& store, int player);             // 13 values; the id is -1 for a player who is gone
cJson leaderboard(cStore& store, cQuery best);          // of players and their ratings: [summary, place, rating] for each
cJson recordOf(cStore& store, int player);              // a new one for who has not played yet
