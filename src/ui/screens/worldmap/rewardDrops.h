#pragma once
#include "cmpDrop.h"
#include "cmpWorldMapNode.h"

// Rewards spring out of their nodes in pieces, onto the map.
void SpawnDrops(cKivoComponent& map, const cmpWorldMapNode& node, const cBattleReward& reward);       // of a well
void SpawnDrops(cKivoComponent& map, const cmpWorldMapNode& node, const cNodeCompletionReward& reward);
