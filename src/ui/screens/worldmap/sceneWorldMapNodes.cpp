// What the nodes of the map do when they are tapped.
#include "campaignBattle.h"
#include "cDefDataMgr.h"
#include "cmpBattlePopup.h"
#include "frame/cPopupMgr.h"
#include "frame/cSceneMgr.h"
#include "frame/cTutorialSequenceMgr.h"
#include "sceneWorldMap.h"

static cPopupMgr& popups() { return cPopupMgr::GetInstance(); }

void sceneWorldMap::NodeClickedCB(const cWorldMapNode& node) {
    if (mSceneData->TutorialMode && cTutorialSequenceMgr::IsRunning()) return cGlobals::TutorialSequenceMgr->ActionComplete();
    campaign().SetLastNodeClick(mWorldMap.DefId, node.DefId);
    switch (node.NodeType()) {
    case cWorldMapNode::NODE_TYPE_BATTLE: return BattleNodeClicked(node);
    case cWorldMapNode::NODE_TYPE_GATE: return GateClicked(node);
    case cWorldMapNode::NODE_TYPE_TRAVEL: {
        const auto* travel = node.Data<cNodeTravelData>();
        return cSceneMgr::GetInstance().SwapCurrentScene(SCENE_TYPE_WORLD_MAP,
            std::make_shared<scenedataWorldMap>(*cGlobals::GameData->GetWorldMap(travel->MapId), travel->NodeId));
    }
    case cWorldMapNode::NODE_TYPE_UNKNOWN: return;
    default: popups().ShowNotBuiltPopup();
    }
}

void sceneWorldMap::GateClicked(const cWorldMapNode& gate) {
    popups().ShowNotBuiltPopup();
    if (!std::exchange(gate.Clicked, true)) ShowNotifiers(campaign().MapItemsMask);
}

void sceneWorldMap::BattleNodeClicked(const cWorldMapNode& node) {
    if (!node.IsNormalBattleNode()) return popups().ShowNotBuiltPopup();
    const cDeck deck = cGlobals::PlayerDataMgr->GetCampaignDeck();
    popups().ShowGenericKivoComponentPopup(ui::New<cmpBattlePopup>(mWorldMap, node, deck, Bind([this, deck, &node] {
        popups().CloseGenericKivoComponentPopup();
        StartBattleNode(*deck, node);
    })));
}

void sceneWorldMap::StartBattleNode(const cDeckDef& playerDeck, const cWorldMapNode& node) {
    campaign().OnStartBattleNodeCB = [this, playerDeck, &node](const cZoneCampaignClient::cStartBattleReply& reply) {
        cGlobals::PlayerDataMgr->UpdateCurrencyData(reply.Currency);
        const auto& nodeData = recordOf(mWorldMap, node).NodeData;
        openCampaignBattle(mWorldMap, node, playerDeck, reply, nodeData ? nodeData->GetParam(cMapNodeData::DATA_SURVIVAL_CURRENT_LEVEL) : 1);
    };
    campaign().SendStartBattleNode(mWorldMap.DefId, node.DefId);
}
