#pragma once
#include "cSfsZoneClientBase.h"
#include "battleStats.h"
#include "smartfox/cServerPlayerInfo.h"
#include "smartfox/worldmap/cMapNodes.h"
#include "worldMaps.h"

// Asks the game server about the campaign's maps, and keeps the player's progress on them.
class cZoneCampaignClient : public cSfsZoneClientBase {
public:
    explicit cZoneCampaignClient(cSfsConnection& connection) : cSfsZoneClientBase(connection, "ZoneCampaignClient", eZoneCampaignCommands::GROUP) {}
    using cReward = std::optional<cBattleReward>;

    cMapNodes MapNodes;
    int MapItemsMask = 0;                               // a bit for each campaign item that the player holds
    std::vector<std::string> WorldMapTipsToShow;        // the map shows the last one first, and takes it away
    std::vector<cNodeCompletionReward> QueuedDrops;     // to be spawned on the map
    void UpdateWithNodeProgress(const std::vector<cMapNodeProgress>& list);
    void SetLastNodeClick(int mapId, int nodeId) { mLastNodeClicks[mapId] = nodeId; }
    int GetLastClickedNode(int mapId) const;            // -1 for none

    // ---- places. Currencies and mailbox are for the caller to apply, in this order
    cQuestion<const cMapProgress&> SendEnterMap(int mapId);
    cReplyCB<const cMapProgress&> OnEnterMapCB;
    struct cGateReply { cMapProgress Progress{}; cReward FirstTimeReward; cJson Currency, Mailbox; bool JustCompleted; };
    cQuestion<const cGateReply&> SendUnlockGateNode(int mapId, int nodeId);
    cReplyCB<const cGateReply&> OnUnlockGateNodeCB;
    struct cStartBattleReply { int MobDefId; cJson Currency; std::optional<cMapNodeData> NodeData{}; int BattleId, MobBaseHpOffset; };
    cQuestion<const cStartBattleReply&> SendStartBattleNode(int mapId, int nodeId);
    cReplyCB<const cStartBattleReply&> OnStartBattleNodeCB;
    struct cEndBattleReply {
        int Coins;
        cReward FirstTimeReward, BonusReward;
        cJson Currency, Mailbox;
        cReward ActionReward;                           // of a survival battle's level
        bool JustCompleted, BeatPreviousBest;
    };
    cQuestion<const cEndBattleReply&> SendEndBattleNode(int mapId, int nodeId, smartfox::eBattleResult result, const smartfox::cBattleStats& stats);
    cReplyCB<const cEndBattleReply&> OnEndBattleNodeCB;
    cQuestion<int, int, const cBattleReward&> SendClickWellNode(int mapId, int nodeId);
    cReplyCB<int, int, const cBattleReward&> OnWellClickCB;         // map, node; all but the reward's drops is done by then
    struct cArenaReply {
        int BattlesFought, BattlesWon;
        std::optional<cMapProgress> Completed{};        // only when they have just become enough
    };
    cQuestion<const cArenaReply&> SendClickArenaNode(int mapId, int nodeId);
    cReplyCB<const cArenaReply&> OnArenaNodeClickCB;

    // ---- when these answer, the player has what they give
    struct cSearchReply { cBattleReward Found; int FoundDefId; cReward Bonus; };
    cQuestion<const cSearchReply&> SendClickSearchNode(int mapId, int nodeId);
    cReplyCB<const cSearchReply&> OnSearchNodeClickCB;
    cQuestion<const std::vector<cBattleReward>&> SendOpenChest(int mapId, int nodeId, int chest);
    cReplyCB<const std::vector<cBattleReward>&> OnOpenChestCB;      // of all chests
    cQuestion<const cMapNodeData&> SendClickMerchantNode(int mapId, int nodeId);
    cReplyCB<const cMapNodeData&> OnMerchantNodeClickCB;            // for the caller to keep in the place's record
    cQuestion<const cMapNodeData&> SendPurchaseMerchantItem(int mapId, int nodeId, int item, int currency); // 1: coins, 2: gems
    cReplyCB<const cMapNodeData&> OnMerchantPurchaseCB;

    // ---- others
    using cLeaderboard = std::vector<smartfox::worldmap::cLeaderboardEntry>;
    cQuestion<const cLeaderboard&> SendGetSurvivalNodeOverallLeaderboard(int mapId, int nodeId);
    cQuestion<const cLeaderboard&> SendGetSurvivalNodeFriendLeaderboard(int mapId, int nodeId, const std::vector<int>& playerIds);
    cReplyCB<const cLeaderboard&> OnGetSurvivalNodeLeaderboardCB, OnGetFriendSurvivalScoresCB;
    using cProgressByPlayer = std::map<int, std::vector<cMapNodeProgress>>;
    cQuestion<const cProgressByPlayer&> SendGetFriendsProgressData(const std::vector<int>& playerIds);
    cReplyCB<const cProgressByPlayer&> OnGetFriendProgressDataCB;
    static std::map<int, cServerPlayerInfo> Friends();  // in the game and on the portal

    void SendADMIN_ResetProgress();                     // these throw for a player who is no administrator
    void SendADMIN_ResetCooldowns();
    void SendADMIN_AddProgress(int mapId, int nodeId);
    cReplyCB<> OnADMIN_ResetProgress, OnADMIN_ResetCooldowns, OnADMIN_AddProgress;

private:
    void HandleCustomExtensionResponse(char command, const cSfsObject& parameters) override;
    void ProcessEnterMap(const cSfsObject&);
    void ProcessUnlockGateNode(const cSfsObject&);
    void ProcessStartBattleNode(const cSfsObject&);
    void ProcessEndBattleNode(const cSfsObject&);
    void ProcessWellNodeClick(const cSfsObject&);
    void ProcessArenaNodeClick(const cSfsObject&);
    cMapProgress ApplyProgress(const cSfsObject&);
    void ProcessSearchNodeClick(const cSfsObject&);
    void ProcessOpenChest(const cSfsObject&);
    void ProcessMerchantNodeClick(const cSfsObject&);
    void ProcessPurchaseMerchantItem(const cSfsObject&);
    void ProcessFriendSurvivalScores(const cSfsObject&);
    void ProcessFriendsProgress(const cSfsObject&);
    void KeepNodeData(const cSfsObject&);
    void TakeGains(const cSfsObject&, std::function<void()> then);  // once the record is saved with them
    void QueueCompletionReward(const cSfsObject&);

    std::map<int, int> mLastNodeClicks;                 // by map
};
