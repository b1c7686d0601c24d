/*
 * Keeps what the popup needs between the click on a chest and the answer to it: the map and node
 * to ask about, the parts that are then replaced or faded out, and what to call on closing.
 */
#pragma once
#include "campaign.h"
#include "cmpCampaignPopup.h"

// Some chests, of which the player opens one. Afterwards all show what they held.
class cmpChestPopup : public cmpCampaignPopup {
public:
    cmpChestPopup(const cWorldMap& map, const cWorldMapNode& node, std::function<void()> closedCB = nullptr);
    std::string_view ClassName() const override { return "cmpChestPopup"; }

private:
    void CreateChests(int number);
    void CreateEnergyLine(int cost);
    void ShowRow(cKivoGroup::cElements chests);
    void ChestClickedCB(int chest);
    void OnOpenChestCB(const std::vector<cBattleReward>& contents, int chosen);
    void Fade(ui::Ref<cKivoComponent> part, bool in, double delay);

    // Map and node are only referred to, so both must outlive the popup.
    const cWorldMap& mMapDef;
    const cWorldMapNode& mNodeDef;
    const std::function<void()> mClosedCB;
    const ui::Ref<cKivoImage> mPanel;
    // The row changes when the contents arrive. The two lines are kept so that they can be faded
    // out then.
    ui::Ref<cKivoComponent> mChests, mEnergyLine, mChooseLine;
};
