#include "rotation.h"
#include "cConstants.h"
#include "cDefDataMgr.h"
#include "cHeroStoreDef.h"

cJson rotatingHeroes(std::int64_t now) {
    const auto& heroes = cGlobals::GameData->HeroStoreDefs();
    const std::int64_t period = std::int64_t{cGlobals::GameData->RotatingHeroesRotateTimeHours} * cConstants::SECONDS_IN_HOUR;
    cJson free = cJson::array();
    if (heroes.empty() || period <= 0) return free;
    const std::size_t round = std::size_t(now / period);
    for (const std::size_t place : {2 * round, 2 * round + 1})
        free.push_back({(std::int64_t(round) + 1) * period, heroes[place % heroes.size()].HeroDefId});
    return free;
}

cJson featuredOffers() {
    return {{"ExpiryDateUtc", "0"}, {"FeaturedCards", {{"ExpiryDateUtc", 0}, {"Cards", cJson::array()}}},
            {"FeaturedPack", {{"PackDefId", 3}, {"Price1", -1}, {"Price2", -1}}}, {"SpecialCard", 0}};
}
