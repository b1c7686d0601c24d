#pragma once
#include "cmpRewardPopup.h"

// What a level of a survival run has just brought.
class cmpSurvivalRewardPopup : public cmpRewardPopup {
public:
    explicit cmpSurvivalRewardPopup(const cBattleReward& reward) : cmpRewardPopup(DataOf(reward)) {}
    std::string_view ClassName() const override { return "cmpSurvivalRewardPopup"; }

private:
    static cRewardPopupData DataOf(const cBattleReward& reward);
};
