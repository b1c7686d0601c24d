#include "daily.h"
#include "cConstants.h"
#include "cDefDataMgr.h"
#include "cDeploymentConfig.h"
#include "cUtils.h"
#include "rewards.h"

namespace {
constexpr int DAYS_FOR_GEMS = 10, DAYS_FOR_CARD = 20, GIFT_OF_GEMS = 25;
enum eMonthlyReward { MONTHLY_GEMS = 1, MONTHLY_CARD = 2 };

std::int64_t dayOf(std::int64_t time) { return time / cConstants::SECONDS_IN_DAY; }
bool mayOpenChest(const cAccount& account, std::int64_t now) {          // not on the first day, which has enough in store
    return dayOf(now) > dayOf(account.Registered) && dayOf(now) > account.ChestDay;
}

int drawCard(eRarities rarity) {
    const auto cards = cardsOnSale([=](const cCardDef& card) { return card.Rarity == rarity; });
    return cards.at(std::size_t(randomBetween(0, int(cards.size()) - 1)))->DefId;
}

cBattleReward drawChest() {
    const bool canCraft = cGlobals::DeploymentConfig->CraftingEnabled;
    const int drawn = randomBetween(1, 100), element = randomBetween(0, int(cGlobals::GameData->EssenceDefs().size()) - 1);
    if (drawn <= 10) return {cBattleReward::TYPE_GEMS, 0, randomBetween(5, 15)};
    if (drawn <= 25) return {cBattleReward::TYPE_CARD, drawCard(drawn == 11 ? eRarities::RARE : eRarities::UNCOMMON), 1};
    if (drawn <= 30 && canCraft) return {cBattleReward::TYPE_STONE, element, 1};
    if (drawn <= 45 && canCraft) return {cBattleReward::TYPE_ESSENCE, element, randomBetween(3, 8)};
    if (drawn <= 55) return {cBattleReward::TYPE_ENERGY, 0, randomBetween(3, 6)};
    return {cBattleReward::TYPE_COINS, 0, randomBetween(5, 20) * 10};
}
}

cJson countLogin(cAccount& account, std::int64_t now) {
    cJson daily = {{"eligibleForRandomReward", mayOpenChest(account, now)}};
    if (dayOf(now) > account.LoginDay) {
        const int month = std::stoi(formatUtc("%Y%m", now));
        account.MonthlyLogins = month == account.LoginMonth ? account.MonthlyLogins + 1 : 1;
        account.LoginMonth = month;
        account.LoginDay = dayOf(now);
        const auto reward = [&](eMonthlyReward type, int value) {
            daily["monthlyReward"] = {int(type), value};
            account.Send(cMailboxMessageData::MESSAGE_TYPE_DAILY_REWARD, {int(type), value});
        };
        if (account.MonthlyLogins == DAYS_FOR_GEMS) {
            account.Gems += GIFT_OF_GEMS;
            reward(MONTHLY_GEMS, GIFT_OF_GEMS);
        } else if (account.MonthlyLogins == DAYS_FOR_CARD) reward(MONTHLY_CARD, drawCard(eRarities::RARE));
    }
    daily["monthlyLogins"] = account.MonthlyLogins;
    return daily;
}

cJson openDailyChest(cAccount& account, std::int64_t now, int chosen) {
    if (!mayOpenChest(account, now) || chosen < 0 || chosen >= cConstants::DAILY_RANDOM_REWARD_COUNT) return nullptr;
    account.ChestDay = dayOf(now);
    cJson chests = cJson::array();
    for (int i = 0; i < cConstants::DAILY_RANDOM_REWARD_COUNT; ++i) {
        const cBattleReward reward = drawChest();
        if (i == chosen) give(account, reward);
        const bool isNamed = reward.Type == cBattleReward::TYPE_CARD || reward.Type == cBattleReward::TYPE_STONE ||
                             reward.Type == cBattleReward::TYPE_ESSENCE;
        chests.push_back({{"type", reward.Type}, {"value", isNamed ? reward.DefId : reward.Amount}, {"amount", reward.Amount}});
    }
    return chests;
}
