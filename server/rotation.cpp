#include "rotation.h"
#include "cConstants.h"
#include "cDefDataMgr.h"
#include "cExpansionDef.h"
#include "cHeroStoreDef.h"
#include "cPackDef.h"

cJson rotatingHeroes(std::int64_t now) {
    std::vector<int> heroes;                            // those that players would have to buy
    for (const cHeroStoreDef& offer : cGlobals::GameData->HeroStoreDefs())
        if (offer.HeroDefId != cConstants::INITIAL_HERO && !offer.UnlocksInCampaign && cGlobals::GameData->GetHeroDef(offer.HeroDefId).Enabled)
            heroes.push_back(offer.HeroDefId);
    const std::int64_t period = std::int64_t{cGlobals::GameData->RotatingHeroesRotateTimeHours} * cConstants::SECONDS_IN_HOUR;
    cJson free = cJson::array();
    if (heroes.empty() || period <= 0) return free;
    const std::size_t round = std::size_t(now / period);
    for (const std::size_t place : {2 * round, 2 * round + 1})
        free.push_back({(std::int64_t(round) + 1) * period, heroes[place % heroes.size()]});
    return free;
}

// One week a cheaper pack, the next one a guest card: those that belong to no pack, and have the highest ids.
cJson featuredOffers(std::int64_t now) {
    constexpr std::int64_t PERIOD = 7 * cConstants::SECONDS_IN_DAY;
    constexpr int LAST_ORDINARY_CARD = 9999;
    const std::int64_t week = now / PERIOD;
    const auto turn = std::size_t(week / 2);
    cJson featured = {{"PackDefId", 0}, {"Price1", 0}, {"Price2", 0}};
    int guest = 0;
    const auto sets = cGlobals::GameData->GetReleasedExpansionDefsSortedByNewest();
    if (week % 2) {
        std::vector<int> guests;
        for (auto card = cGlobals::GameData->CardDefs().upper_bound(LAST_ORDINARY_CARD); card != cGlobals::GameData->CardDefs().end(); ++card)
            guests.push_back(card->first);
        if (!guests.empty()) guest = guests[turn % guests.size()];
    } else if (!sets.empty() && !sets[turn % sets.size()]->PacksForSale.empty()) {
        const cPackDef& pack = cGlobals::GameData->GetPackDef(sets[turn % sets.size()]->PacksForSale.back());
        featured = {{"PackDefId", pack.DefId}, {"Price1", pack.Price1() * 4 / 5}, {"Price2", pack.Price2() * 4 / 5}};
    }
    const std::int64_t end = (week + 1) * PERIOD;
    return {{"ExpiryDateUtc", std::to_string(end)}, {"FeaturedCards", {{"ExpiryDateUtc", end}, {"Cards", cJson::array()}}},
            {"FeaturedPack", featured}, {"SpecialCard", guest}};
}
