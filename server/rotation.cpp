#include "rotation.h"
#include "cConstants.h"
#include "cDefDataMgr.h"
#include "cExpansionDef.h"
#include "cHeroStoreDef.h"
#include "cPackDef.h"

cJson rotatingHeroes(std::int64_t now) {
    std::vector<int> heroes;                            // those that players would have to buy
    for (const cHeroStoreDef& offer : cGlobals::GameData->HeroStoreDefs())
        if (offer.HeroDefId != cConstants::INITIAL_HERO && !offer.UnlocksInCampaign) heroes.push_back(offer.HeroDefId);
    const std::int64_t period = std::int64_t{cGlobals::GameData->RotatingHeroesRotateTimeHours} * cConstants::SECONDS_IN_HOUR;
    cJson free = cJson::array();
    if (heroes.empty() || period <= 0) return free;
    const std::size_t round = std::size_t(now / period);
    for (const std::size_t place : {2 * round, 2 * round + 1})
        free.push_back({(std::int64_t(round) + 1) * period, heroes[place % heroes.size()]});
    return free;
}

cJson featuredOffers(std::int64_t now) {
    constexpr std::int64_t PERIOD = 7 * cConstants::SECONDS_IN_DAY;
    const std::int64_t week = now / PERIOD;
    const auto sets = cGlobals::GameData->GetReleasedExpansionDefsSortedByNewest();
    cJson featured = {{"PackDefId", 0}, {"Price1", 0}, {"Price2", 0}};
    if (!sets.empty() && !sets[std::size_t(week) % sets.size()]->PacksForSale.empty()) {
        const cPackDef& pack = cGlobals::GameData->GetPackDef(sets[std::size_t(week) % sets.size()]->PacksForSale.back());
        featured = {{"PackDefId", pack.DefId}, {"Price1", pack.Price1() * 4 / 5}, {"Price2", pack.Price2() * 4 / 5}};
    }
    const std::int64_t end = (week + 1) * PERIOD;
    return {{"ExpiryDateUtc", std::to_string(end)}, {"FeaturedCards", {{"ExpiryDateUtc", end}, {"Cards", cJson::array()}}},
            {"FeaturedPack", featured}, {"SpecialCard", 0}};
}
