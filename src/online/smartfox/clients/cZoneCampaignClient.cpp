#include "cZoneCampaignClient.h"
#include "smartfox/cConnectionMgr.h"
#include "cGameError.h"
#include "cPlayerDataMgr.h"
#include "iOnlineScreen.h"

namespace {
enum eZoneCampaignCommands : char {
    ENTER_MAP = 'a', UNLOCK_GATE_NODE = 'b', START_BATTLE_NODE = 'c', END_BATTLE_NODE = 'd', CLICK_WELL_NODE = 'e', CLICK_ARENA_NODE = 'm',
    ADMIN_RESET_PROGRESS = '1', ADMIN_RESET_COOLDOWNS = '2', ADMIN_ADD_PROGRESS = '3'
};
namespace eZoneCampaignParameters {
constexpr const char *MAP_DEF_ID = "a", *NODE_DEF_ID = "b", *PROGRESS_DATA = "c", *MAP_ITEMS_MASK = "d", *BATTLE_RESULT = "e", *MOB_DEF_ID = "f",
    *CURRENCY_DATA = "g", *GOLD_REWARD_PER_WIN = "h", *FIRST_TIME_REWARD = "i", *MAILBOX_DATA = "j", *REWARD_DATA = "k", *CRAFTING_DATA = "l",
    *MAP_NODE_DATA = "m", *ALL_MAP_NODE_DATA = "n", *BATTLE_ID = "r", *BATTLE_STATS = "s", *BONUS_REWARD = "t", *JUST_COMPLETED = "y",
    *BEAT_PREVIOUS_BEST_SURVIVAL_SCORE = "B", *COMPLETION_REWARD = "C", *MOB_BASE_HP_OFFSET = "D", *BATTLES_FOUGHT = "E", *BATTLES_WON = "F";
}
using namespace eZoneCampaignParameters;

cSfsObject place(int mapId, int nodeId) {
    cSfsObject parameters;
    parameters.PutInt(MAP_DEF_ID, mapId).PutInt(NODE_DEF_ID, nodeId);
    return parameters;
}
std::optional<cBattleReward> reward(const cSfsObject& parameters, const char* key) {
    if (!parameters.Has(key)) return std::nullopt;
    return cBattleReward::FromArray(parseJson(parameters.GetText(key)));
}
}

int cZoneCampaignClient::GetLastClickedNode(int mapId) const {
    const auto click = mLastNodeClicks.find(mapId);
    return click == mLastNodeClicks.end() ? -1 : click->second;
}

// ---- requests

void cZoneCampaignClient::SendEnterMap(int mapId) {
    cSfsObject parameters;
    parameters.PutInt(MAP_DEF_ID, mapId);
    Send(ENTER_MAP, std::move(parameters));
}
void cZoneCampaignClient::SendUnlockGateNode(int mapId, int nodeId) { Send(UNLOCK_GATE_NODE, place(mapId, nodeId)); }
void cZoneCampaignClient::SendStartBattleNode(int mapId, int nodeId) { SendAndWait(START_BATTLE_NODE, place(mapId, nodeId)); }

void cZoneCampaignClient::SendEndBattleNode(int mapId, int nodeId, smartfox::eBattleResult result, const smartfox::cBattleStats& stats) {
    cSfsObject parameters = place(mapId, nodeId);
    parameters.PutInt(BATTLE_RESULT, result).PutText(BATTLE_STATS, SerializeJson(stats));
    Send(END_BATTLE_NODE, std::move(parameters));
}

void cZoneCampaignClient::SendClickWellNode(int mapId, int nodeId) { SendAndWait(CLICK_WELL_NODE, place(mapId, nodeId)); }
void cZoneCampaignClient::SendClickArenaNode(int mapId, int nodeId) { SendAndWait(CLICK_ARENA_NODE, place(mapId, nodeId)); }

void cZoneCampaignClient::SendADMIN_ResetProgress() { SendAsAdmin(ADMIN_RESET_PROGRESS, "SendADMIN_ResetProgress"); }
void cZoneCampaignClient::SendADMIN_ResetCooldowns() { SendAsAdmin(ADMIN_RESET_COOLDOWNS, "SendADMIN_ResetCooldowns"); }
void cZoneCampaignClient::SendADMIN_AddProgress(int mapId, int nodeId) {
    SendAsAdmin(ADMIN_ADD_PROGRESS, "SendADMIN_AddProgress", place(mapId, nodeId));
}

// ---- replies

void cZoneCampaignClient::HandleCustomExtensionResponse(char command, const cSfsObject& parameters) {
    switch (command) {
    case ENTER_MAP: return ProcessEnterMap(parameters);
    case UNLOCK_GATE_NODE: return ProcessUnlockGateNode(parameters);
    case START_BATTLE_NODE: return ProcessStartBattleNode(parameters);
    case END_BATTLE_NODE: return ProcessEndBattleNode(parameters);
    case CLICK_WELL_NODE: return ProcessWellNodeClick(parameters);
    case CLICK_ARENA_NODE: return ProcessArenaNodeClick(parameters);
    case ADMIN_RESET_PROGRESS:
        cGlobals::PlayerDataMgr->ResetFogOfWarRegions();
        return OnADMIN_ResetProgress.Call();
    case ADMIN_RESET_COOLDOWNS:
        MapNodes.ADMIN_ResetCooldowns();
        return OnADMIN_ResetCooldowns.Call();
    case ADMIN_ADD_PROGRESS: return OnADMIN_AddProgress.Call();
    default: ThrowUnknown(command);
    }
}

void cZoneCampaignClient::UpdateWithNodeProgress(const std::vector<cMapNodeProgress>& list) {
    for (std::string& tip : MapNodes.UpdateWithNodeProgress(list)) WorldMapTipsToShow.push_back(std::move(tip));
}

cMapProgress cZoneCampaignClient::ApplyProgress(const cSfsObject& parameters) {
    const cJson list = Json(parameters, PROGRESS_DATA);
    const std::vector<cMapNodeProgress> progress(list.begin(), list.end());
    UpdateWithNodeProgress(progress);
    return {progress, MapItemsMask};
}

void cZoneCampaignClient::ProcessEnterMap(const cSfsObject& parameters) {
    const cJson nodeData = Json(parameters, ALL_MAP_NODE_DATA);
    MapItemsMask = parameters.GetInt(MAP_ITEMS_MASK);
    const cMapProgress progress = ApplyProgress(parameters);
    MapNodes.UpdateMapNodeData(nodeData);
    OnEnterMapCB.Call(progress);
}

void cZoneCampaignClient::ProcessUnlockGateNode(const cSfsObject& parameters) {
    cGateReply reply{.FirstTimeReward = reward(parameters, FIRST_TIME_REWARD), .Currency = Json(parameters, CURRENCY_DATA),
                     .Mailbox = Json(parameters, MAILBOX_DATA), .JustCompleted = parameters.GetBool(JUST_COMPLETED)};
    MapItemsMask = parameters.GetInt(MAP_ITEMS_MASK);
    cGlobals::ConnectionMgr->ZoneCraftingClient.CraftingInventory.UpdateFromData(cCraftingData(Json(parameters, CRAFTING_DATA)));
    reply.Progress = ApplyProgress(parameters);
    OnUnlockGateNodeCB.Call(reply);
}

void cZoneCampaignClient::ProcessStartBattleNode(const cSfsObject& parameters) {
    cStartBattleReply reply{.MobDefId = parameters.GetInt(MOB_DEF_ID), .Currency = Json(parameters, CURRENCY_DATA),
                            .BattleId = parameters.GetInt(BATTLE_ID), .MobBaseHpOffset = parameters.GetInt(MOB_BASE_HP_OFFSET)};
    if (parameters.Has(MAP_NODE_DATA)) reply.NodeData = cMapNodeData(Json(parameters, MAP_NODE_DATA));
    if (cMapNodeInst* node = MapNodes.GetNodeInst(parameters.GetInt(MAP_DEF_ID), parameters.GetInt(NODE_DEF_ID))) node->NodeData = reply.NodeData;
    OnStartBattleNodeCB.Call(reply);
}

void cZoneCampaignClient::ProcessEndBattleNode(const cSfsObject& parameters) {
    const cEndBattleReply reply{
        .Coins = parameters.GetInt(GOLD_REWARD_PER_WIN), .FirstTimeReward = reward(parameters, FIRST_TIME_REWARD),
        .BonusReward = reward(parameters, BONUS_REWARD), .Currency = Json(parameters, CURRENCY_DATA), .Mailbox = Json(parameters, MAILBOX_DATA),
        .ActionReward = reward(parameters, REWARD_DATA), .JustCompleted = parameters.GetBool(JUST_COMPLETED),
        .BeatPreviousBest = parameters.GetBool(BEAT_PREVIOUS_BEST_SURVIVAL_SCORE)};
    if (reply.JustCompleted) mLastNodeClicks.erase(parameters.GetInt(MAP_DEF_ID));      // the map shows what comes next
    MapItemsMask = parameters.GetInt(MAP_ITEMS_MASK);
    cGlobals::ConnectionMgr->ZoneCraftingClient.CraftingInventory.UpdateFromData(cCraftingData(Json(parameters, CRAFTING_DATA)));
    if (parameters.Has(MAP_NODE_DATA))
        if (cMapNodeInst* node = MapNodes.GetNodeInst(parameters.GetInt(MAP_DEF_ID), parameters.GetInt(NODE_DEF_ID)))
            node->NodeData = cMapNodeData(Json(parameters, MAP_NODE_DATA));
    if (parameters.Has(COMPLETION_REWARD)) QueueCompletionReward(parameters);
    ApplyProgress(parameters);
    OnEndBattleNodeCB.Call(reply);
}

void cZoneCampaignClient::QueueCompletionReward(const cSfsObject& parameters) {
    const cNodeCompletionReward reward(parameters.GetInt(NODE_DEF_ID), Json(parameters, COMPLETION_REWARD));
    QueuedDrops.push_back(reward);
    onlineScreen().HoldBackReward(std::max(0, reward.Coins), std::max(0, reward.Gems), std::max(0, reward.Energy));
}

void cZoneCampaignClient::ProcessWellNodeClick(const cSfsObject& parameters) {
    const int mapId = parameters.GetInt(MAP_DEF_ID), nodeId = parameters.GetInt(NODE_DEF_ID);
    const cBattleReward gift = cBattleReward::FromArray(Json(parameters, REWARD_DATA));
    if (cMapNodeInst* node = MapNodes.GetNodeInst(mapId, nodeId)) node->NodeData = cMapNodeData(Json(parameters, MAP_NODE_DATA));
    cGlobals::ConnectionMgr->ZoneCraftingClient.CraftingInventory.UpdateFromData(cCraftingData(Json(parameters, CRAFTING_DATA)));
    cGlobals::PlayerDataMgr->UpdateCurrencyData(Json(parameters, CURRENCY_DATA));
    cGlobals::PlayerDataMgr->ProcessMailbox(Json(parameters, MAILBOX_DATA), [=, this] {
        const auto amountOf = [&gift](cBattleReward::eType type) { return gift.Type == type ? gift.Amount : 0; };
        onlineScreen().HoldBackReward(amountOf(cBattleReward::TYPE_COINS), amountOf(cBattleReward::TYPE_GEMS), amountOf(cBattleReward::TYPE_ENERGY));
        OnWellClickCB.Call(mapId, nodeId, gift);
    });
}

void cZoneCampaignClient::ProcessArenaNodeClick(const cSfsObject& parameters) {
    cArenaReply reply{.BattlesFought = parameters.GetInt(BATTLES_FOUGHT), .BattlesWon = parameters.GetInt(BATTLES_WON)};
    if (parameters.GetBool(JUST_COMPLETED)) reply.Completed = ApplyProgress(parameters);
    OnArenaNodeClickCB.Call(reply);
}
