// The campaign's map, as the player uses it.
#include "cDefDataMgr.h"
#include "cGameTest.h"
#include "frame/cPopupMgr.h"
#include "frame/cSceneMgr.h"
#include "popups/cmpDeckSelectorPopup.h"
#include "screens/worldmap/cmpBattlePopup.h"
#include "screens/worldmap/cmpEndCampaignBattlePopup.h"
#include "screens/worldmap/cmpHeroUnlockPopup.h"
#include "screens/worldmap/sceneWorldMap.h"

class WorldMap : public cGameTest {
protected:
    const cWorldMap& mMap = *cGlobals::GameData->GetWorldMap(1);
    void Open() { cSceneMgr::GetInstance().ShowScene(SCENE_TYPE_WORLD_MAP, std::make_shared<scenedataWorldMap>(mMap)); }
    void Progress(const cJson& list, int itemsMask = 0, const cJson& nodeData = cJson::array()) {
        cSfsObject reply;
        reply.PutText("c", list.dump()).PutText("n", nodeData.dump()).PutInt("d", itemsMask);
        Answer(reply);
    }
    cmpWorldMapNode& Node(int id) {
        cmpWorldMapNode* found = nullptr;
        const auto search = [&](auto& self, const ui::Node& root) -> void {
            for (const auto& child : root.Children()) {
                auto* node = dynamic_cast<cmpWorldMapNode*>(child.get());
                if (node && node->NodeDef().DefId == id) found = node;
                else self(self, *child);
            }
        };
        search(search, *app().stage);
        return *found;
    }
};

TEST_F(WorldMap, LooksRight) {
    Open();
    Progress({{1, 3, 0, false}});
    Pass(2);
    Point(ui::On::Move, middleOf(Node(3)));
    Pass(1);
    ExpectPicture("world_map");
}

TEST_F(WorldMap, PopupsLookRight) {
    const auto show = [this](ui::Ref<cKivoComponent> popup, const char* picture) {
        cPopupMgr::GetInstance().ShowGenericKivoComponentPopup(popup);
        Pass(1);
        ExpectPicture(picture);
    };
    Open();
    Progress({{1, 11, 1, false}});
    cSceneMgr::GetInstance().PopStack();                // what they stand on has a picture of its own
    show(ui::New<cmpBattlePopup>(mMap, *mMap.GetNode(11), player().GetCampaignDeck(), nullptr), "battle_popup");
    const cWorldMapBattleData battle(cDeckDef(""), cDeckDef(""), &mMap, mMap.GetNode(3), nullptr, 1);
    show(ui::New<cmpEndCampaignBattlePopup>(cEndCampaignBattlePopupData{.BattleData = battle, .Victory = true, .GoldEarned = 25, .FirstWin = true}),
         "battle_won_popup");
    show(ui::New<cmpEndCampaignBattlePopup>(cEndCampaignBattlePopupData{.BattleData = battle, .GoldEarned = 5}), "battle_lost_popup");
    show(ui::New<cmpHeroUnlockPopup>(1, std::vector{212, 356}), "hero_unlock_popup");
    show(ui::New<cmpDeckSelectorPopup>(cDeckSelectorPopupData{}), "deck_selector_popup");
}
