// Where the portal has walls, a goal is announced by a popup that can share it there, and counts once that has closed.
#pragma once
#include "cAchievementDef.h"

struct cHeroStarDef;

bool areGoalsShared();                                  // by this portal, for this player
void queueSharedGoal(const cAchievementDef& goal);
void queueSharedStar(int heroId, const cHeroStarDef& star);
void queueSharedCard(int card);                         // it is unlocked already
