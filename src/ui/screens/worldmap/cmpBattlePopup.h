#pragma once
#include "campaign.h"
#include "cmpCampaignPopup.h"
#include "popups/deckLook.h"

// What waits at an ordinary battle of the campaign, and the button that starts it.
class cmpBattlePopup : public cmpCampaignPopup {
public:
    // The callback closes the popup.
    cmpBattlePopup(const cWorldMap& map, const cWorldMapNode& node, cDeck playerDeck, std::function<void()> startBattleCB);
    std::string_view ClassName() const override { return "cmpBattlePopup"; }

private:
    void CreateTexts(cKivoContainer& panel);
    void CreateButton(cKivoContainer& panel, bool isDeckTooSmall);
    ui::Ref<cmpHeroSpeechBubble> CreateSpeech(bool isDeckTooSmall);
    void EditDeck();

    const cWorldMap& mMapDef;
    const cWorldMapNode& mNodeDef;
    const cDeck mPlayerDeck;
    const std::function<void()> mStartBattleCB;
};
