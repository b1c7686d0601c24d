/*
 * Keeps one entry for each node of each world map in the game data and lays over it what the
 * server reports. The constructor fixes the set of entries, so cGlobals::GameData must hold the
 * maps by then and keep them, because the entries point into them. The two updates first clear
 * their own part of every entry, then fill it from a list, and throw on a node without an entry.
 */
#include "cMapNodes.h"
#include "cDefDataMgr.h"
#include "cGameError.h"
#include "cPlayerDataMgr.h"

std::string cMapNodeProgress::AsString() const {
    return "MapId: " + std::to_string(MapId) + ", NodeId: " + std::to_string(NodeId) + ", Progress: " + std::to_string(Progress) +
           ", Completed? " + (IsCompleted ? "true" : "false");
}

cMapNodeData::cMapNodeData(const cJson& slots)
    : MapDefId(asInt(member(slots, 0))), NodeDefId(asInt(member(slots, 1))), Type(asInt(member(slots, 2))), Data(asInts(member(slots, 3))) {}

void cMapNodeData::SetParam(std::size_t index, int value) {
    if (index >= Data.size()) Data.resize(index + 1);
    Data[index] = value;
}

std::int64_t cMapNodeInst::CooldownTime() const {
    // Slot 0 of a survival node is its current level, so it must not be read as a time.
    return NodeData && NodeData->Type != cMapNodeData::TYPE_SURVIVAL ? NodeData->GetParam(cMapNodeData::DATA_COOLDOWN_TIME) : 0;
}

cMapNodes::cMapNodes() {
    for (const auto& [mapId, map] : cGlobals::GameData->GetWorldMaps())
        for (const auto& [nodeId, node] : map->GetNodes()) mMaps[mapId].insert({nodeId, {map.get(), &node}});
}

cMapNodeInst* cMapNodes::GetNodeInst(int mapId, int nodeId) {
    const auto map = mMaps.find(mapId);
    if (map == mMaps.end()) throw cGameError("There is no world map " + std::to_string(mapId));
    const auto node = map->second.find(nodeId);
    return node == map->second.end() ? nullptr : &node->second;
}

cMapNodeInst& cMapNodes::Node(int mapId, int nodeId) {
    if (cMapNodeInst* node = GetNodeInst(mapId, nodeId)) return *node;
    throw cGameError("There is no node " + std::to_string(nodeId) + " on world map " + std::to_string(mapId));
}

void cMapNodes::UpdateMapNodeData(const cJson& list) {
    for (auto& [mapId, nodes] : mMaps)
        for (auto& [nodeId, node] : nodes) node.NodeData.reset();
    // A node given twice keeps the later data; an unknown one throws and leaves the rest of the
    // list unread.
    for (const cJson& slots : list) {
        const cMapNodeData data(slots);
        Node(data.MapDefId, data.NodeDefId).NodeData = data;
    }
}

std::vector<std::string> cMapNodes::UpdateWithNodeProgress(const std::vector<cMapNodeProgress>& list) {
    for (auto& [mapId, nodes] : mMaps)
        for (auto& [nodeId, node] : nodes) {
            // Old flags must go first: one left set would end the walk below before all earlier
            // nodes are open.
            node.Unlocked = false;
            node.Progress.reset();
        }
    std::vector<std::string> tips;
    for (const cMapNodeProgress& progress : list) {
        cMapNodeInst& node = Node(progress.MapId, progress.NodeId);
        node.Unlocked = true;
        node.Progress = progress;
        if (const std::string tip(node.WorldMapNode->GetTipForNode()); !tip.empty() && !cGlobals::PlayerDataMgr->HasSeenGameTip(tip)) {
            cGlobals::PlayerDataMgr->MarkGameTipAsSeen(tip);
            tips.push_back(tip);
        }
        // Whatever lies before an open node is open, too, so the walk can end at the first that is.
        for (const cWorldMapNode* before = node.WorldMapNode->PreviousNode; before; before = before->PreviousNode) {
            cMapNodeInst& former = Node(progress.MapId, before->DefId);
            // With nodes 1, 2, 3 in a row, progress on 3 opens 2 and 1. They get no Progress from
            // this, so IsCompleted() holds for them unless the list has an entry of their own.
            if (std::exchange(former.Unlocked, true)) break;
        }
    }
    return tips;
}

// Changes only the values held here. Merchant and challenge times share slot 0, so they become 0
// too.
void cMapNodes::ADMIN_ResetCooldowns() {
    for (auto& [mapId, nodes] : mMaps)
        for (auto& [nodeId, node] : nodes)
            if (node.NodeData && node.NodeData->Type != cMapNodeData::TYPE_SURVIVAL) node.NodeData->SetParam(cMapNodeData::DATA_COOLDOWN_TIME, 0);
}

cNodeCompletionReward::cNodeCompletionReward(int nodeId, const cJson& slots) : NodeId(nodeId) {
    std::size_t next = 0;
    // The order of the pointers is the order of the slots: Coins from slot 0, Energy from slot 6.
    for (int* field : {&Coins, &EssenceDefId, &EssenceAmount, &StoneDefId, &StoneAmount, &Gems, &Energy}) *field = asInt(member(slots, next++));
}
