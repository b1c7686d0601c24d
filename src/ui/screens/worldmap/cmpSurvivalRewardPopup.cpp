/*
 * Turns the reward of a survival level into the texts, sizes and flags that the general reward
 * popup displays.
 */
#include "cmpSurvivalRewardPopup.h"

// Static because the constructor calls it to feed the base class, before this object's own part
// exists.
cRewardPopupData cmpSurvivalRewardPopup::DataOf(const cBattleReward& reward) {
    const std::string ofMoney = reward.Type == cBattleReward::TYPE_GEMS ? "survival_reward_popup_gem_description" : "survival_reward_popup_coin_description";
    // Essence shows an amount but keeps its plain name; money has its count in the name as well.
    return {.TitleKey = "survival_reward_popup_title", .Reward = reward, .Sizes = {.Card = 32, .Essence = 1, .Money = .4, .Stone = .8},
            .HasAmount = isMoney(reward) || reward.Type == cBattleReward::TYPE_ESSENCE,
            .Name = isMoney(reward) ? countedRewardName(reward) : rewardName(reward),
            .Description = rewardDescription(reward, "survival_reward_popup_card_description", ofMoney), .WallpostType = "survival_reward"};
}
