#pragma once
#include "campaign.h"
#include "frame/cQuorvansKivoFactory.h"

// Who has come how far on a survival run: all players, or the player's friends. Each list is asked for once.
class cmpSurvivalLeaderboard : public cKivoComponent {
public:
    cmpSurvivalLeaderboard(const cWorldMap& map, const cWorldMapNode& node);
    std::string_view ClassName() const override { return "cmpSurvivalLeaderboard"; }
    double Width() const override { return Scale(258); }
    double Height() const override { return Scale(557); }
    void ShowLeaderboard(const cZoneCampaignClient::cLeaderboard& entries);

private:
    enum eTab { ALL, FRIENDS };
    void CreateTabs();
    void ShowTab(int tab);
    void Ask(int tab);

    const cWorldMap& mMapDef;
    const cWorldMapNode& mNodeDef;
    cQuorvansKivoFactory mUiFactory{*this};
    ui::Ref<cKivoHTabGroup> mTabs;
    ui::Ref<cKivoSmoothGrid> mGrid;
    std::map<int, cZoneCampaignClient::cLeaderboard> mKnown;        // by tab
};
