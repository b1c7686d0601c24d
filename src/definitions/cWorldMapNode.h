// One place on a world map that the player taps, and what waits there.
#pragma once
#include "cNodeBattleData.h"
#include <map>
#include <variant>

struct cWorldMapArea;

struct cNodeTravelData {
    explicit cNodeTravelData(const cJson& object);
    int MapId = 0, NodeId = 0;
};

struct cNodeGateData {
    explicit cNodeGateData(const cJson& object);
    std::vector<int> RequiresItems;                     // map items, 0 to 31
    std::vector<int> UnlockPromoCards;
};

struct cNodeWellData {
    explicit cNodeWellData(const cJson& object);
    int CooldownHours = 0;
    std::vector<cBattleReward> Rewards;
};

struct cSearchNodeRewardData {
    explicit cSearchNodeRewardData(const cJson& object);
    int DefId = 0;
    cBattleReward Reward;
};

struct cNodeSearchData {
    explicit cNodeSearchData(const cJson& object);
    int CooldownHours = 0, EnergyCost = 0;
    std::string ImageName;
    std::vector<cSearchNodeRewardData> Rewards;         // item i is found when bit i of the node's progress is set
    cBattleReward CompleteReward;                       // for finding them all
};

struct cNodeChestData {
    explicit cNodeChestData(const cJson& object);
    int ChestEnergyCost = 0, NumChests = 0;
    std::vector<cBattleReward> Rewards;
};

struct cMerchantItemData {
    explicit cMerchantItemData(const cJson& object);
    int CurrencyOneCost = -1, CurrencyTwoCost = -1;     // coins and gems; -1 is not for sale
    cBattleReward Reward;                               // a card, a stone or essence
};

struct cNodeMerchantData {
    explicit cNodeMerchantData(const cJson& object);
    int CooldownHours = 0;
    std::string ImageName;
    std::vector<cMerchantItemData> Items;
};

struct cNodeArenaData {
    static constexpr int ARENA_ID_ANY = -1, ARENA_ID_GUILD_WARS = -2;

    explicit cNodeArenaData(const cJson& object);
    int ArenaId = ARENA_ID_ANY;                         // otherwise a ladder
    int RequiredBattles = 0, RequiredWins = 0;          // the battles count only while no wins are asked for
};

struct cWorldMapNode {
    enum eNodeType {
        NODE_TYPE_UNKNOWN = -1, NODE_TYPE_BATTLE, NODE_TYPE_TRAVEL, NODE_TYPE_GATE, NODE_TYPE_WELL,
        NODE_TYPE_SEARCH, NODE_TYPE_CHEST, NODE_TYPE_MERCHANT, NODE_TYPE_ARENA
    };
    using cNodeData = std::variant<std::monostate, cNodeBattleData, cNodeTravelData, cNodeGateData, cNodeWellData,
                                   cNodeSearchData, cNodeChestData, cNodeMerchantData, cNodeArenaData>;     // in their order

    explicit cWorldMapNode(const cJson& object);
    eNodeType NodeType() const { return eNodeType(int(NodeData.index()) - 1); }
    template<class Kind> const Kind* Data() const { return std::get_if<Kind>(&NodeData); }     // none for another kind
    int GlobalX() const;
    int GlobalY() const;
    int EnergyCost(bool completed = false) const;
    bool IsNormalBattleNode() const;
    bool IsChallengeBattleNode() const;
    bool IsBossBattleNode() const;
    bool IsSurvivalBattleNode() const;
    std::string_view GetTipForNode() const;             // the game tip that its kind calls for, empty for none

    int DefId = 0, AreaId = 0, X = 0, Y = 0, PreviousNodeId = -1;
    std::string IconName;
    int BattleNameId = 0;                               // its title, and the background of its battles
    cNodeData NodeData;
    std::vector<int> GrantsItems;                       // map items that completing it gives
    int BeforeTextId = -1, AfterTextId = -1;
    std::string BeforeTextImageName, AfterTextImageName, DefeatTextImageName;
    std::optional<std::vector<int>> DefeatText;         // without them, all maps share the document's
    bool CanProgressPastThisNode = true;
    bool MainPath = true;                               // friends are compared on it
    bool ShowStartHere = false;
    mutable bool Clicked = false;                       // this gate has been tapped since the game began

    // Set by the map.
    const cWorldMapArea* Area = nullptr;
    const cWorldMapNode* PreviousNode = nullptr;
    std::vector<const cWorldMapNode*> NextNodes;
};
