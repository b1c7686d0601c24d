#pragma once
#include "cEvent.h"
#include "cKivoContainer.h"
#include "cmpCampaignProgressBar.h"
#include "popups/cmpCurrentDeck.h"

// The bar below the campaign's map: the deck that fights there, the zoom, the lessons, and what waits at the node that the
// pointer rests on.
class cmpFooter : public cKivoContainer {
public:
    cmpFooter(const cWorldMap& map, std::function<void()> zoomCB);
    std::string_view ClassName() const override { return "cmpFooter"; }
    void NodeMouseOver(const cWorldMapNode& node);
    void NodeMouseOut() { FadeDetails(0); }
    void SetAdvancedTutorialsVisible(bool);

private:
    void CreateDeckTile();
    void CreateDetails();
    void CreateAdvancedTutorials();
    void DeckSelected(const std::string& name);
    void ShowCampaignDeck();
    void FadeDetails(double alpha);
    void UpdateCooldown();

    const cWorldMap& mMapDef;
    cQuorvansKivoFactory mUiFactory{*this};
    ui::Ref<cmpCurrentDeck> mDeckTile;
    ui::Ref<cKivoContainer> mDetails, mAdvancedTutorials;
    ui::Ref<cKivoLabel> mTitle, mCooldown, mEnergy;
    ui::Ref<cmpCampaignProgressBar> mProgressBar;
    ui::Ref<cKivoImage> mEnergyIcon, mBonusOpen, mBonusEarned;
    std::int64_t mCooldownEnd = 0;                      // of the node in view, server time
    cListener mHeroesRotated;
};
