#pragma once
#include "campaign.h"
#include "cmpCampaignPopup.h"

// A survival run: how far the player is, the rules for his deck, and beside it who has come furthest.
class cmpSurvivalPopup : public cmpCampaignPopup {
public:
    // The first callback gets the name of another deck that the player chooses. The second one closes the popup.
    cmpSurvivalPopup(const cWorldMap& map, const cWorldMapNode& node, std::function<void(const std::string&)> deckSelectedCB, std::function<void()> battleCB);
    std::string_view ClassName() const override { return "cmpSurvivalPopup"; }

private:
    void CreateFlags(cKivoComponent& panel);
    void CreateFlag(cKivoComponent& panel, double left, const char* textKey, int number, const char* icon, std::uint32_t colour);
    void CreateDeck(cKivoComponent& panel);
    void CreateBattleButton(cKivoComponent& panel);

    const cWorldMap& mMapDef;
    const cWorldMapNode& mNodeDef;
    const cNodeBattleData& mBattle;
    const std::function<void(const std::string&)> mDeckSelectedCB;
    const std::function<void()> mBattleCB;
};
