#include "keyNotifiers.h"

std::vector<cKeyNotifier> keyNotifiersOn(const cWorldMap& map, int itemsMask) {
    std::vector<const cMapNodeInst*> openGates;
    std::map<int, std::vector<const cMapNodeInst*>> granters;       // by item
    std::map<int, int> waysTo;                          // the shown map's node that leads to another map
    for (const auto& [mapId, nodes] : campaign().MapNodes.Maps()) {
        for (const auto& [nodeId, record] : nodes) {
            const cWorldMapNode& node = *record.WorldMapNode;
            if (node.Data<cNodeGateData>()) {
                if (record.Unlocked && !record.IsCompleted()) openGates.push_back(&record);
            } else if (const auto* travel = node.Data<cNodeTravelData>()) {
                if (mapId == map.DefId) waysTo[travel->MapId] = nodeId;
            } else {
                for (int item : node.GrantsItems) granters[item].push_back(&record);
            }
        }
    }

    std::vector<cKeyNotifier> notifiers;
    for (const cMapNodeInst* gate : openGates) {
        if (!gate->WorldMapNode->Clicked) continue;
        if (gate->WorldMap == &map) notifiers.push_back({gate->WorldMapNode->DefId, itemsMask});
        for (int item : gate->WorldMapNode->Data<cNodeGateData>()->RequiresItems) {
            if (itemsMask >> item & 1) continue;
            for (const cMapNodeInst* granter : granters[item]) {
                if (granter->WorldMap == &map) notifiers.push_back({granter->WorldMapNode->DefId});
                else if (const auto way = waysTo.find(granter->WorldMap->DefId); way != waysTo.end()) notifiers.push_back({way->second});
            }
        }
    }
    return notifiers;
}
