#pragma once
#include "cDefDataMgr.h"
#include "cGameTest.h"
#include "cResourceMgr.h"
#include "frame/cSceneMgr.h"
#include "screens/worldmap/sceneWorldMap.h"

// The first map of the campaign, which the game server fills with progress.
class cMapTest : public cGameTest {
protected:
    const cWorldMap& mMap = *cGlobals::GameData->GetWorldMap(1);
    void Open() { cSceneMgr::GetInstance().ShowScene(SCENE_TYPE_WORLD_MAP, std::make_shared<scenedataWorldMap>(mMap)); }
    void Progress(const cJson& list, int itemsMask = 0, const cJson& nodeData = cJson::array()) {
        cSfsObject reply;
        reply.PutText("c", list.dump()).PutText("n", nodeData.dump()).PutInt("d", itemsMask);
        Answer(reply);
    }
    cmpWorldMapNode& Node(int id) {
        const auto nodes = All<cmpWorldMapNode>(*app().stage);
        return **std::ranges::find_if(nodes, [id](const auto& node) { return node->NodeDef().DefId == id; });
    }
    cKivoContainer& Map() { return dynamic_cast<cKivoContainer&>(*Node(1).Parent()); }
    std::string ImageOf(int node) {                     // the name of the picture that it shows
        const auto shown = Find<cKivoImage>(*Node(node).Children().at(1))->GetBitmap();
        for (const char* name : {"battle_node_played", "battle_node_inactive", "node_battle_active"})
            if (shown == app().assets->getBitmapAsset(name)) return name;
        return "";
    }
    static ui::Point place(const ui::Node& node) { return {node.x, node.y}; }
    static constexpr double FRAME = 1. / ui::Scheduler::STEPS_A_SECOND;
};
