#pragma once
#include "campaign.h"
#include "cmpCampaignPopup.h"
#include "popups/deckLook.h"

// A challenge: what it asks of the player's deck, and a bonus goal.
class cmpChallengePopup : public cmpCampaignPopup {
public:
    cmpChallengePopup(const cWorldMap& map, const cWorldMapNode& node, std::function<void()> battleCB);        // which closes the popup
    std::string_view ClassName() const override { return "cmpChallengePopup"; }

private:
    void CreateTexts();
    bool CreateBonusBanner();                           // false where there is no bonus
    void CreateDeck(bool hasBanner);
    void CreateBattleButton();
    void DeckClickedCB();

    const cWorldMap& mMapDef;
    const cWorldMapNode& mNodeDef;
    const cNodeBattleData& mBattle;
    const cDeck mDeck;
    const std::function<void()> mBattleCB;
    const ui::Ref<cKivoImage> mPanel;
};
