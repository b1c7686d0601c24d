#pragma once
#include "Shape.h"
#include "cEvent.h"
#include "cmpFooter.h"
#include "cmpMapTools.h"
#include "cmpWorldMapNode.h"
#include "cmpWorldMapView.h"
#include "frame/sceneBase.h"
#include "scenedataWorldMap.h"
#include "screens/battle/cmpTipIcon.h"
#include "shapeWorldMapZonePoly.h"

// A map of the campaign. Fog hides what the player has not reached; its nodes lead to battles and other things to do.
class sceneWorldMap : public sceneBase {
public:
    explicit sceneWorldMap(std::shared_ptr<scenedataBase> data);
    std::string_view ClassName() const override { return "sceneWorldMap"; }
    void OnNewProgressCB(const cMapProgress& progress);
    void ShowDrops();                                   // of nodes that have been completed
    void PerformTutorialSequence(const std::string& name, const cJson& parameters) override;

private:
    ui::Ref<cKivoContainer> CreateWorldMapAreas();
    void CreateWorldMapZones();
    void CreatePaths();
    void CreateWorldMapNodes();
    void CreateMapTools();
    void ListenToHeader();
    void EnterMap();
    bool OnErrorCB(int errorId);

    void CenterOnNode(int nodeDefId);
    void CenterOnNewestNode(const cMapProgress& progress);
    void LiftFog();
    void ShowNodes();
    void ShowNotifiers(int itemsMask);
    void GetSocialFriendsProgress();
    void ShowSocialFriendsProgress(const cZoneCampaignClient::cProgressByPlayer& progress);
    void ShowTipIcon();
    void TipClickedCB();
    cmpWorldMapNode* WidgetOf(int nodeDefId) const;     // null for a node of another map

    void NodeClickedCB(const cWorldMapNode& node);
    void PlaceUsed(const cWorldMapNode& node);
    void MerchantClicked(const cWorldMapNode& merchant);
    void GateClicked(const cWorldMapNode& gate);
    void WellClicked(const cWorldMapNode& well);
    void ArenaClicked(const cWorldMapNode& arena);
    void ShowGuide(const std::string& html, const char* buttonKey, std::function<void()> closed);
    void BattleNodeClicked(const cWorldMapNode& node);
    void DeckSelectedFromSurvivalNode(const std::string& name, const cWorldMapNode& node);
    void StartBattleNode(const cDeckDef& playerDeck, const cWorldMapNode& node);
    using cScores = std::vector<std::pair<int, int>>;   // player id and score
    void StartBattle(const cDeckDef& playerDeck, const cWorldMapNode& node, const cScores& friendScores);

    void OpenOnlyNode(int nodeDefId);
    void PointAt(const ui::Node& node, ui::Point at, double degrees);           // once no popup covers it
    void OpenLessonBattle(const cJson& parameters);
    void EndLesson(const cJson& parameters);

    const cWorldMap& mWorldMap;
    ui::Ref<cmpWorldMapView> mView;
    ui::Ref<cKivoContainer> mWorldMapContainer;         // what the view shows a part of
    std::map<int, ui::Ref<cmpWorldMapNode>> mNodes;
    std::vector<std::pair<std::array<int, 2>, ui::Ref<ui::Shape>>> mPaths;      // between nodes, shown with both
    std::map<int, ui::Ref<shapeWorldMapZonePoly>> mZonePolys;       // those that are still foggy
    ui::Ref<cmpFooter> mFooter;
    ui::Ref<cmpTipIcon> mTipIcon;
    ui::Ref<cmpMapTools> mMapTools;                     // only for map makers
    cListener mEnergyUpdated;
    cTimer mArrow;                                      // it waits for a popup to close
};
