#pragma once
#include "campaign.h"
#include "cmpRewardPopup.h"

// What a search has turned up, and the reward if that was the last thing there.
class cmpSearchItemFoundPopup : public cmpRewardPopup {
public:
    cmpSearchItemFoundPopup(const cWorldMap& map, const cWorldMapNode& node, const cBattleReward& item, const std::optional<cBattleReward>& bonus)
        : cmpRewardPopup(DataOf(map, node, item, bonus)) {}
    std::string_view ClassName() const override { return "cmpSearchItemFoundPopup"; }

private:
    static cRewardPopupData DataOf(const cWorldMap&, const cWorldMapNode&, const cBattleReward& item, const std::optional<cBattleReward>& bonus);
};
