#include "prices.h"
#include "cConstants.h"
#include "cDefDataMgr.h"
#include "cMersenneTwister.h"
#include "store/clock.h"

static std::int64_t today() { return unixTime() / cConstants::SECONDS_IN_DAY; }
std::int64_t pricesEnd() { return (today() + 1) * cConstants::SECONDS_IN_DAY; }

int gemPriceOf(const cCardDef& card) {
    constexpr int LEAST = 80, MOST = 120, CARDS = 1 << 14;          // per cent of what its rarity costs
    const eRarities rarity = card.Rarity < eRarities::COMMON || card.Rarity > eRarities::LEGENDARY ? eRarities::COMMON : card.Rarity;
    const auto chance = std::uint32_t(cMersenneTwister::BattleStep(std::int32_t(today() * CARDS + card.DefId)));
    return std::max(1, cGlobals::GameData->GetCardPurchaseCostForRarity(rarity) * int(LEAST + chance % (MOST - LEAST + 1)) / 100);
}
