#pragma once
#include "cmpDrop.h"
#include "cmpWorldMapNode.h"

// Rewards spring out of their nodes in pieces, onto the map.
void SpawnDrops(cKivoComponent& map, const cmpWorldMapNode& node, cmpDrop::eType type, int amount, int defId = 0);
void SpawnDrops(cKivoComponent& map, const cmpWorldMapNode& node, const cNodeCompletionReward& reward);
