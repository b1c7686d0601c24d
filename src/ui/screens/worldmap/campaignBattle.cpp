#include "campaignBattle.h"
#include "cBattleMgr.h"
#include "cDefDataMgr.h"
#include "cGameError.h"
#include "cMobDef.h"
#include "frame/cSceneMgr.h"
#include "frame/cTutorialSequenceMgr.h"
#include "battleHost.h"
#include "screens/battle/scenedataBattle.h"

static cDeckDef deckOf(const cMobDef& mob, const cWorldMap& map, const cWorldMapNode& node) {
    cDeckDef deck("OpponentDeck_" + std::to_string(map.DefId) + "_" + std::to_string(node.DefId) + "_" + std::to_string(mob.DefId));
    deck.HeroId = mob.HeroId;
    deck.Deck = mob.Cards;
    return deck;
}

void openCampaignBattle(const cWorldMap& map, const cWorldMapNode& node, const cDeckDef& playerDeck, const cZoneCampaignClient::cStartBattleReply& reply,
                        int survivalScoreBefore) {
    const cMobDef* mob = cGlobals::GameData->GetMobDef(reply.MobDefId);
    if (!mob) throw cGameError("The game server names an opponent that there is not", {{"MobDefId", reply.MobDefId}});
    auto data = std::make_shared<cWorldMapBattleData>(playerDeck, deckOf(*mob, map, node), &map, &node, mob, reply.BattleId);
    data->MobBaseHpOffset = reply.MobBaseHpOffset;
    data->SurvivalScoreBeforeBattle = survivalScoreBefore;
    if (node.IsSurvivalBattleNode() && reply.NodeData) data->SurvivalLevel = reply.NodeData->GetParam(cMapNodeData::DATA_SURVIVAL_CURRENT_LEVEL);
    cBattleMgr::ResetTeams();
    cSceneMgr::GetInstance().ShowScene(SCENE_TYPE_BATTLE, std::make_shared<scenedataBattle>(cCardBattle::Start(std::move(data), playersBattleHost(cGlobals::TutorialSequenceMgr))));
}
