#pragma once
#include "cmpCampaignPopup.h"
#include "popups/cmpSocialCheckBoxPostToWall.h"
#include "rewardLook.h"

struct cRewardPopupData {
    std::string TitleKey;
    cBattleReward Reward{};
    cRewardSizes Sizes{};
    bool HasAmount = true;                              // on the picture
    std::string Name, Description;
    std::string WallpostType;                           // as which friends may read of it
    ui::Ref<cKivoComponent> Below = nullptr;            // a banner under the panel
};

// Base of the popups that hand the player one thing: its picture, its name, and what it is good for. Others may wait behind it.
class cmpRewardPopup : public cmpCampaignPopup {
protected:
    explicit cmpRewardPopup(const cRewardPopupData& data);

private:
    void CreateItem(cKivoComponent& panel, const cRewardPopupData&);

    ui::Ref<cmpSocialCheckBoxPostToWall> mShareCheckbox;            // none where the portal has no walls
};
