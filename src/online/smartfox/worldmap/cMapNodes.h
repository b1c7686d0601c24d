// The player's campaign as the game server tells it: which nodes are open, how far each one is, and what it keeps of them.
#pragma once
#include "cBattleReward.h"
#include "cWorldMap.h"
#include <optional>

struct cMapNodeProgress {
    explicit cMapNodeProgress(const cJson& slots)
        : MapId(asInt(member(slots, 0))), NodeId(asInt(member(slots, 1))), Progress(asInt(member(slots, 2))), IsCompleted(asFlag(member(slots, 3))) {}
    std::string AsString() const;

    int MapId, NodeId;
    int Progress;                                       // wins so far; of a search, a bit for each reward found
    bool IsCompleted;
};

struct cMapNodeData {
    enum eType { TYPE_COOLDOWN, TYPE_MERCHANT, TYPE_SURVIVAL, TYPE_CHALLENGE };
    enum eIndex : std::size_t {
        DATA_COOLDOWN_TIME = 0, DATA_MERCHANT_TIME = 0, DATA_MERCHANT_ITEM_INDEX = 1, DATA_MERCHANT_PURCHASED_FLAG = 2,
        DATA_SURVIVAL_CURRENT_LEVEL = 0, DATA_SURVIVAL_MAX_LEVEL = 1, DATA_SURVIVAL_LAST_CHECKPOINT = 2, DATA_SURVIVAL_MAX_REWARD = 3,
        DATA_CHALLENGE_TIME = 0, DATA_CHALLENGE_BONUS_EARNED = 1
    };
    explicit cMapNodeData(const cJson& slots);
    int GetParam(std::size_t index) const { return index < Data.size() ? Data[index] : 0; }
    void SetParam(std::size_t index, int value);

    int MapDefId, NodeDefId, Type;
    std::vector<int> Data;
};

struct cMapNodeInst {
    bool IsCompleted() const { return Unlocked && (!Progress || Progress->IsCompleted); }
    std::int64_t CooldownTime() const;                  // server time; 0 for a node that is never closed for a while

    const cWorldMap* WorldMap;
    const cWorldMapNode* WorldMapNode;
    bool Unlocked = false;
    std::optional<cMapNodeData> NodeData{};
    std::optional<cMapNodeProgress> Progress{};
};

class cMapNodes {
public:
    cMapNodes();                                        // of all maps, locked
    cMapNodeInst* GetNodeInst(int mapId, int nodeId);   // none for an unknown node; throws for an unknown map
    const cMapNodeInst* GetNodeInst(int mapId, int nodeId) const { return const_cast<cMapNodes*>(this)->GetNodeInst(mapId, nodeId); }
    const std::map<int, std::map<int, cMapNodeInst>>& Maps() const { return mMaps; }

    void UpdateMapNodeData(const cJson& list);          // each of these two replaces all that was known
    // Opens the nodes and all that lead to them. Returns the tips that the player has not seen and should see now.
    std::vector<std::string> UpdateWithNodeProgress(const std::vector<cMapNodeProgress>& list);
    void ADMIN_ResetCooldowns();

private:
    cMapNodeInst& Node(int mapId, int nodeId);          // throws for an unknown one
    std::map<int, std::map<int, cMapNodeInst>> mMaps;
};

struct cMapProgress {
    std::vector<cMapNodeProgress> MapNodeProgress;
    int MapItemsMask = 0;
};

struct cNodeCompletionReward {                          // the player collects it from the map
    cNodeCompletionReward(int nodeId, const cJson& slots);
    int NodeId, Coins, EssenceDefId, EssenceAmount, StoneDefId, StoneAmount, Gems, Energy;
};

namespace smartfox::worldmap {
struct cLeaderboardEntry {
    explicit cLeaderboardEntry(const cJson& slots)
        : PlayerId(asInt(member(slots, 0))), PlayerName(asText(member(slots, 1))), ProfileIconId(asInt(member(slots, 2))), Score(asInt(member(slots, 3))) {}
    int PlayerId;
    std::string PlayerName;
    int ProfileIconId, Score;
};
}
