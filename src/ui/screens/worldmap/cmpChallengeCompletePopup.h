#pragma once
#include "campaign.h"
#include "cmpCampaignPopup.h"
#include "popups/cmpSocialCheckBoxPostToWall.h"

// The first win of a challenge: its reward, and the bonus if its goal was met, too.
class cmpChallengeCompletePopup : public cmpCampaignPopup {
public:
    cmpChallengeCompletePopup(const cWorldMap& map, const cWorldMapNode& node, const cBattleReward& reward, const std::optional<cBattleReward>& bonus);
    std::string_view ClassName() const override { return "cmpChallengeCompletePopup"; }

private:
    void CreateReward(cKivoComponent& frame, const cBattleReward& reward);
    void CreateShareCheckbox(cKivoComponent& frame, const cWorldMapNode& node);

    ui::Ref<cmpSocialCheckBoxPostToWall> mShareCheckbox;            // none where the portal has no walls
};
