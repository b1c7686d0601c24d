#include "cmpSearchItemFoundPopup.h"
#include "cmpBonusRewardBanner.h"

cRewardPopupData cmpSearchItemFoundPopup::DataOf(const cWorldMap& map, const cWorldMapNode& node, const cBattleReward& item, const std::optional<cBattleReward>& bonus) {
    const std::string ofMoney = item.Type == cBattleReward::TYPE_GEMS ? "challenge_complete_popup_gem_description" : "challenge_complete_popup_coin_description";
    cRewardPopupData data{.TitleKey = "search_item_found_popup_title", .Reward = item, .Sizes = {.Card = 32, .Essence = 1, .Money = .5, .Stone = .8},
                          .HasAmount = item.Type != cBattleReward::TYPE_STONE && item.Type != cBattleReward::TYPE_CARD, .Name = rewardName(item),
                          .Description = rewardDescription(item, "search_item_found_popup_card_description", ofMoney), .WallpostType = "search_reward"};
    if (bonus)
        data.Below = ui::New<cmpBonusRewardBanner>(map, node,
            cmpBonusRewardBanner::cTexts{L("search_item_found_popup_collection_complete_text"), L("search_item_found_popup_complete_reward_text")}, *bonus);
    return data;
}
