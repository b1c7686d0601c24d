/*
 * Reads one place on a world map and answers questions about it. The node's constructor reads the
 * common fields and then looks for the object of one kind, which fills the NodeData variant.
 * NodeType follows from the variant's position, and the queries for cost, kind of battle and tip
 * depend on what it holds. Area and the links to other nodes stay empty until a cWorldMap sets
 * them.
 */
#include "cWorldMapNode.h"
#include "cGameError.h"
#include "cRecordReader.h"
#include "cWorldMap.h"
#include "json.h"

namespace {

// Leaves data untouched and returns false when the key is missing, so that calls can be chained
// until one finds its kind.
template<class Kind> bool readKind(const cJson& node, std::string_view key, cWorldMapNode::cNodeData& data) {
    if (!has(node, key)) return false;
    data.emplace<Kind>(member(node, key));
    return true;
}

} // namespace

cNodeTravelData::cNodeTravelData(const cJson& object) {
    cRecordReader(object, "cNodeTravelData").Need("MapId", MapId).Need("NodeId", NodeId);
}

cNodeGateData::cNodeGateData(const cJson& object) {
    cRecordReader(object, "cNodeGateData").Need("RequiresItems", RequiresItems).May("UnlockPromoCards", UnlockPromoCards);
}

cNodeWellData::cNodeWellData(const cJson& object) {
    cRecordReader(object, "cNodeWellData")
        .Need("CooldownHours", CooldownHours)
        .Need("Rewards", Rewards)
        .WithoutCrafting("NoCraftingRewards", Rewards);
}

cSearchNodeRewardData::cSearchNodeRewardData(const cJson& object) {
    cRecordReader(object, "cSearchNodeRewardData")
        .Need("DefId", DefId)
        .Need("Reward", Reward)
        .WithoutCrafting("NoCraftingReward", Reward);
}

cNodeSearchData::cNodeSearchData(const cJson& object) {
    cRecordReader(object, "cNodeSearchData")
        .Need("CooldownHours", CooldownHours)
        .Need("ImageName", ImageName)
        .Need("EnergyCost", EnergyCost)
        .Need("Rewards", Rewards)
        .Need("CompleteReward", CompleteReward)
        .WithoutCrafting("NoCraftingCompleteReward", CompleteReward);
}

cNodeChestData::cNodeChestData(const cJson& object) {
    cRecordReader(object, "cNodeChestData")
        .Need("ChestEnergyCost", ChestEnergyCost)
        .Need("NumChests", NumChests)
        .Need("Rewards", Rewards)
        .WithoutCrafting("NoCraftingRewards", Rewards);
}

cMerchantItemData::cMerchantItemData(const cJson& object) {
    cRecordReader(object, "cMerchantItemData")
        .Need("CurrencyOneCost", CurrencyOneCost)
        .Need("CurrencyTwoCost", CurrencyTwoCost)
        .Need("Reward", Reward);
    // Checked after reading, because the type is known only then. One item of another type throws
    // and so stops the merchant that holds it from being built.
    if (Reward.Type != cBattleReward::TYPE_CARD && Reward.Type != cBattleReward::TYPE_STONE &&
        Reward.Type != cBattleReward::TYPE_ESSENCE)
        throw cGameError("MERCHANTS CAN ONLY SELL STONES, ESSENCE AND CARDS! TRYING TO SELL TYPE " + std::to_string(Reward.Type));
}

cNodeMerchantData::cNodeMerchantData(const cJson& object) {
    cRecordReader(object, "cNodeMerchantData")
        .Need("CooldownHours", CooldownHours)
        .Need("ImageName", ImageName)
        .Need("Items", Items)
        .WithoutCrafting("NoCraftingItems", Items);
}

// ArenaId can also be one of the negative ARENA_ID constants, so it must not be used as a ladder
// without a test.
cNodeArenaData::cNodeArenaData(const cJson& object) {
    cRecordReader(object, "cNodeArenaData")
        .Need("ArenaId", ArenaId)
        .Need("RequiredBattles", RequiredBattles)
        .Need("RequiredWins", RequiredWins);
}

cWorldMapNode::cWorldMapNode(const cJson& object) {
    // The reader is kept in a variable because the node's kind is read between its two runs of
    // fields.
    const cRecordReader reader(object, "cWorldMapNode");
    reader.Need("DefId", DefId)
        .Need("AreaId", AreaId)
        .Need("X", X)
        .Need("Y", Y)
        .Need("PreviousNodeId", PreviousNodeId)
        .Need("IconName", IconName)
        .Need("BattleNameId", BattleNameId);
    // The || chain stops at the first key present, so a node has at most one kind: with both
    // "TravelNode" and "GateNode" it becomes a travel node. With none of the keys NodeData stays
    // at monostate, index 0, and NodeType gives 0 - 1 = -1, NODE_TYPE_UNKNOWN.
    readKind<cNodeBattleData>(object, "BattleNode", NodeData) || readKind<cNodeTravelData>(object, "TravelNode", NodeData) ||
        readKind<cNodeGateData>(object, "GateNode", NodeData) || readKind<cNodeWellData>(object, "WellNode", NodeData) ||
        readKind<cNodeSearchData>(object, "SearchNode", NodeData) || readKind<cNodeChestData>(object, "ChestNode", NodeData) ||
        readKind<cNodeMerchantData>(object, "MerchantNode", NodeData) || readKind<cNodeArenaData>(object, "ArenaNode", NodeData);
    reader.May("GrantsItems", GrantsItems)
        .May("BeforeTextId", BeforeTextId)
        .May("BeforeTextImageName", BeforeTextImageName)
        .May("AfterTextId", AfterTextId)
        .May("AfterTextImageName", AfterTextImageName)
        .May("DefeatText", DefeatText)
        .May("DefeatTextImageName", DefeatTextImageName)
        .May("CanProgressPastThisNode", CanProgressPastThisNode)
        .May("MainPath", MainPath)
        .May("ShowStartHere", ShowStartHere);
}

// Needs a node that belongs to a map: Area is null until cWorldMap::LinkPaths has run.
int cWorldMapNode::GlobalX() const { return X + Area->X; }
int cWorldMapNode::GlobalY() const { return Y + Area->Y; }

// Only battles tell a first play from a repeat; search and chest nodes cost the same either way.
// The other kinds, and a node without a kind, cost 0.
int cWorldMapNode::EnergyCost(bool completed) const {
    if (const auto* battle = Data<cNodeBattleData>()) return completed ? battle->EnergyCost : battle->FirstPlayEnergyCost;
    if (const auto* search = Data<cNodeSearchData>()) return search->EnergyCost;
    if (const auto* chest = Data<cNodeChestData>()) return chest->ChestEnergyCost;
    return 0;
}

// Survival data decides alone: a battle that also has challenge data still counts as survival, and
// the other three tests exclude it. Each battle node therefore matches exactly one of the four.
bool cWorldMapNode::IsSurvivalBattleNode() const {
    const auto* battle = Data<cNodeBattleData>();
    return battle && battle->SurvivalData;
}
bool cWorldMapNode::IsNormalBattleNode() const {
    const auto* battle = Data<cNodeBattleData>();
    return battle && !battle->ChallengeData && !battle->SurvivalData;
}
// A boss differs from a challenge only by its icon, so renaming the icon "campaign_boss" in the
// data would turn bosses into challenges.
bool cWorldMapNode::IsBossBattleNode() const {
    const auto* battle = Data<cNodeBattleData>();
    return battle && battle->ChallengeData && !battle->SurvivalData && IconName == "campaign_boss";
}
// What the other three leave over: challenge data, no survival data and another icon. The test of
// NodeType comes first because a node that is no battle fails the other three too and would
// otherwise count as a challenge.
bool cWorldMapNode::IsChallengeBattleNode() const {
    return NodeType() == NODE_TYPE_BATTLE && !IsNormalBattleNode() && !IsBossBattleNode() && !IsSurvivalBattleNode();
}

// The views point at string literals, so they stay valid after the node is gone. A normal battle
// gets the empty text, as do arenas and nodes without a kind.
std::string_view cWorldMapNode::GetTipForNode() const {
    switch (NodeType()) {
    case NODE_TYPE_BATTLE:
        return IsSurvivalBattleNode()    ? "WORLD_MAP_NODE_SURVIVAL"
               : IsBossBattleNode()      ? "WORLD_MAP_NODE_BOSS"
               : IsChallengeBattleNode() ? "WORLD_MAP_NODE_CHALLENGE"
                                         : "";
    case NODE_TYPE_TRAVEL: return "WORLD_MAP_NODE_TRAVEL";
    case NODE_TYPE_GATE: return "WORLD_MAP_NODE_GATE";
    case NODE_TYPE_WELL: return "WORLD_MAP_NODE_WELL";
    case NODE_TYPE_SEARCH: return "WORLD_MAP_NODE_SEARCH";
    case NODE_TYPE_CHEST: return "WORLD_MAP_NODE_CHEST";
    case NODE_TYPE_MERCHANT: return "WORLD_MAP_NODE_MERCHANT";
    case NODE_TYPE_ARENA:
    case NODE_TYPE_UNKNOWN: break;
    }
    return "";
}
