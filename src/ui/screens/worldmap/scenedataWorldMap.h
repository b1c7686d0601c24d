#pragma once
#include "frame/scenedataBase.h"

class cWorldMap;

struct scenedataWorldMap : scenedataBase {
    explicit scenedataWorldMap(const cWorldMap& worldMap, int nodeId = -1) : scenedataBase(true, true), WorldMap(worldMap), NodeId(nodeId) {}
    const cWorldMap& WorldMap;
    const int NodeId;                                   // where the way from another map ends, else -1
};
