#include "cRecordTest.h"
#include "cWorldMap.h"

namespace {

class cWorldMaps : public cRecordTest {
protected:
    cJson Node(int id, int previous, cJson more = cJson::object()) {
        cJson node{{"DefId", id}, {"AreaId", 1}, {"X", 5}, {"Y", 6}, {"PreviousNodeId", previous}, {"IconName", "icon"}, {"BattleNameId", 0}};
        node.update(more);
        return node;
    }
    static cJson Reward(const char* type) { return {{"Type", type}, {"DefId", 2}, {"Amount", 3}}; }
    static cJson Battle(cJson more = cJson::object()) {
        cJson battle{{"MobDefs", {1}}, {"EnergyCost", 4}};
        battle.update(more);
        return battle;
    }
};

// Two areas side by side, and a zone with the corners 1, 2 and 3 that reaches into both.
const char* const MAP = R"({"DefId": 7, "Areas": [{"DefId": 1, "MapResourceName": "a", "X": 0, "Y": 0},
    {"DefId": 2, "MapResourceName": "b", "X": 100, "Y": 50}], "Nodes": [], "Zones": {
    "Points": [{"ID": 1, "AreaId": 1, "X": 10, "Y": 10}, {"ID": 2, "AreaId": 1, "X": 90, "Y": 10}, {"ID": 3, "AreaId": 2, "X": 0, "Y": 0}],
    "Lines": [{"ID": 1, "P1": 1, "P2": 2, "C1X": 20, "C1Y": 0, "C2X": 80, "C2Y": 0},
              {"ID": 2, "P1": 3, "P2": 2, "C1X": 1, "C1Y": 1, "C2X": 95, "C2Y": 20},
              {"ID": 3, "P1": 3, "P2": 1, "C1X": 2, "C1Y": 2, "C2X": 11, "C2Y": 12}],
    "Polys": [{"ID": 1, "UnlockNodeId": -1, "Lines": [1, 2, 3]}], "VisibleNodes": [{"PolyId": 1, "NodeIds": []}]}})";

TEST_F(cWorldMaps, ZoneOutlineRunsAroundWhicheverWayItsLinesAreWritten) {
    const cWorldMap map(parseJson(MAP));
    const cWorldMapZonePoly& zone = map.GetZonePolys().at(1);
    std::vector<int> corners;
    for (const cWorldMapZonePoint* corner : zone.Points) corners.push_back(corner->ID);
    EXPECT_EQ(corners, (std::vector{1, 2, 3}));
    using cPosition = cWorldMapZonePoly::cPosition;
    EXPECT_EQ(zone.ControlPoints1, (std::vector{cPosition{20, 0}, cPosition{95, 20}, cPosition{102, 52}}));
    EXPECT_EQ(zone.ControlPoints2, (std::vector{cPosition{80, 0}, cPosition{101, 51}, cPosition{11, 12}}));
}

TEST_F(cWorldMaps, DanglingIdsAreRefusedByName) {
    struct cCase {
        const char *Place, *Change, *Error;
    };
    for (const cCase& c : std::initializer_list<cCase>{
             {"/Zones/Points/0/AreaId", "9", "World map 7 names area 9, which it does not have"},
             {"/Zones/Lines/0/P2", "9", "World map 7 names zone point 9, which it does not have"},
             {"/Zones/Polys/0/Lines/1", "9", "World map 7 names zone line 9, which it does not have"},
             {"/Zones/Polys/0/UnlockNodeId", "9", "World map 7 names node 9, which it does not have"},
             {"/Zones/VisibleNodes/0/NodeIds/0", "9", "World map 7 names node 9, which it does not have"},
             {"/Zones/VisibleNodes/0/PolyId", "9", "World map 7 names zone 9, which it does not have"},
             {"/Nodes/0/AreaId", "9", "World map 7 names area 9, which it does not have"},
             {"/Nodes/0/PreviousNodeId", "9", "World map 7 names node 9, which it does not have"}}) {
        cJson object = parseJson(MAP);
        object["Nodes"].push_back(Node(1, -1));
        object[cJson::json_pointer(c.Place)] = parseJson(c.Change);
        EXPECT_EQ(errorOf([&] { cWorldMap map(object); }), c.Error) << c.Place;
    }
}

TEST_F(cWorldMaps, PathsLinkBothWays) {
    cJson object = parseJson(MAP);
    object["Nodes"] = {Node(1, 2), Node(2, -1, {{"AreaId", 2}}), Node(3, 2)};
    const cWorldMap map(object);
    const cWorldMapNode& first = *map.GetNode(2);
    EXPECT_EQ(map.GetNode(3)->PreviousNode, &first);
    EXPECT_EQ(first.NextNodes, (std::vector{map.GetNode(1), map.GetNode(3)}));
    EXPECT_EQ(first.GlobalX(), 105);
    EXPECT_EQ(map.GetNode(4), nullptr);
}

TEST_F(cWorldMaps, NodeKindDecidesEnergyAndTip) {
    const cJson challenge{{"ChallengeData", {{"CooldownHours", 1}}}};
    cJson survival = challenge;
    survival["SurvivalData"] = {{"SurvivalDefId", 1}, {"GoldIncrementPerCheckpoint", 1}, {"Checkpoints", {5}}, {"Rewards", cJson::array()}, {"Mobs", {1}}};
    struct cCase {
        cJson Kind;
        int Before, Completed;
        const char* Tip;
    };
    const cJson gate{{"RequiresItems", {1}}}, chest{{"ChestEnergyCost", 2}, {"NumChests", 3}, {"Rewards", cJson::array()}};
    for (const cCase& c : std::initializer_list<cCase>{
             {{{"GateNode", gate}, {"BattleNode", Battle({{"FirstPlayEnergyCost", 1}})}}, 1, 4, ""},
             {{{"BattleNode", Battle(challenge)}}, 0, 4, "WORLD_MAP_NODE_CHALLENGE"},
             {{{"BattleNode", Battle(challenge)}, {"IconName", "campaign_boss"}}, 0, 4, "WORLD_MAP_NODE_BOSS"},
             {{{"BattleNode", Battle(survival)}, {"IconName", "campaign_boss"}}, 0, 4, "WORLD_MAP_NODE_SURVIVAL"},
             {{{"GateNode", gate}}, 0, 0, "WORLD_MAP_NODE_GATE"},
             {{{"ChestNode", chest}}, 2, 2, "WORLD_MAP_NODE_CHEST"},
             {cJson::object(), 0, 0, ""}}) {
        const cWorldMapNode node(Node(1, -1, c.Kind));
        EXPECT_EQ(node.EnergyCost(), c.Before) << c.Kind;
        EXPECT_EQ(node.EnergyCost(true), c.Completed) << c.Kind;
        EXPECT_EQ(node.GetTipForNode(), c.Tip) << c.Kind;
    }
}

TEST_F(cWorldMaps, DeploymentsWithoutCraftingGiveOtherRewards) {
    const cJson well{{"CooldownHours", 1}, {"Rewards", {Reward("Stone"), Reward("essence")}}, {"NoCraftingRewards", {Reward("coins")}}};
    const cJson battle = Battle({{"NoCraftingFirstWinReward", Reward("gems")}});
    EXPECT_EQ(cNodeWellData(well).Rewards.size(), 2u);
    EXPECT_FALSE(cNodeBattleData(battle).FirstWinReward);
    SwitchOff("CraftingEnabled");
    ASSERT_EQ(cNodeWellData(well).Rewards.size(), 1u);
    EXPECT_EQ(cNodeWellData(well).Rewards[0].Type, cBattleReward::TYPE_COINS);
    EXPECT_EQ(cNodeBattleData(battle).FirstWinReward->Type, cBattleReward::TYPE_GEMS);
    cJson wrong = well;
    wrong["Rewards"][0]["Type"] = "Gold";
    EXPECT_EQ(errorOf([&] { cNodeWellData data(wrong); }), "CANT CREATE BATTLE REWARD WITH TYPE: Gold");
    EXPECT_EQ(errorOf([] { cMerchantItemData item({{"CurrencyOneCost", -1}, {"CurrencyTwoCost", 50}, {"Reward", Reward("coins")}}); }),
              "MERCHANTS CAN ONLY SELL STONES, ESSENCE AND CARDS! TRYING TO SELL TYPE 0");
}

TEST_F(cWorldMaps, SurvivalRunNamesTheNextReward) {
    cJson object{{"SurvivalDefId", 1}, {"GoldIncrementPerCheckpoint", 10}, {"Checkpoints", {5, 10}}, {"Mobs", {1, 2}}};
    for (const int level : {5, 10, 20}) object["Rewards"].push_back({{"Level", level}, {"Reward", Reward("card")}});
    const cNodeBattleSurvivalData run(object);
    for (const auto& [rewarded, next] : std::initializer_list<std::pair<int, int>>{{1, 5}, {5, 10}, {11, 20}, {20, -1}}) {
        const cSurvivalRewardData* reward = run.NextReward(rewarded);
        EXPECT_EQ(reward ? reward->Level : -1, next) << rewarded;
    }
}

TEST_F(cWorldMaps, ChallengeConditionsSayWhatTheyAskFor) {
    cGlobals::EngLocData = {{"challenge_condition_4", "Win within [param] turns"}, {"challenge_condition_4_1", "Win in one turn"},
                           {"challenge_condition_13", "Empty a deck"}, {"challenge_condition_8", "Only [param] cards, [param]"},
                           {"challenge_condition_2", "No [param] hero"}, {"rarity_rare", "rare"}, {"quorvan_name_ancient", "Ancient"}};
    struct cCase {
        int Id, Parameter;
        const char* Text;
    };
    for (const cCase& c : std::initializer_list<cCase>{{4, 5, "Win within 5 turns"}, {4, 1, "Win in one turn"}, {13, 9, "Empty a deck"},
                                                       {8, 2, "Only rare cards, [param]"}, {2, 0, "No Ancient hero"}, {2, 70, "No  hero"}})
        EXPECT_EQ(cChallengeCondition({{"ConditionId", c.Id}, {"Parameter", c.Parameter}}).Description(), c.Text);
}

} // namespace
