#pragma once
#include "cKivoContainer.h"
#include "cKivoProgressBar.h"
#include "texts.h"

class cWorldMap;
struct cWorldMapNode;

// How far the player is with a battle of the campaign: his wins out of those that it takes, or the level of a survival run.
class cmpCampaignProgressBar : public cKivoContainer {
public:
    cmpCampaignProgressBar();
    cmpCampaignProgressBar(const cWorldMap& map, const cWorldMapNode& node) : cmpCampaignProgressBar() { SetNode(map, node); }
    std::string_view ClassName() const override { return "cmpCampaignProgressBar"; }
    void SetNode(const cWorldMap& map, const cWorldMapNode& node, bool showStamp = true);

private:
    ui::Ref<cKivoProgressBar> mProgressBar;
    ui::Ref<cKivoLabel> mProgressLabel;
    ui::Ref<cKivoImage> mCheckMark;
};
