#include "rotation.h"
#include "cConstants.h"
#include "cDefDataMgr.h"
#include "cExpansionDef.h"
#include "cHeroStoreDef.h"
#include "cMersenneTwister.h"
#include "cPackDef.h"

bool canBeBought(const cHeroStoreDef& hero, std::int64_t time) {
    return hero.HeroDefId != cConstants::INITIAL_HERO && !hero.UnlocksInCampaign && hero.LaunchDateTimeStamp <= time &&
           cGlobals::GameData->GetHeroDef(hero.HeroDefId).Enabled;
}

// Each faction's heroes are spread evenly over the whole order, so the factions alternate.
static std::vector<int> orderOfGuests(std::int64_t time) {
    constexpr int MIXED = 7;
    std::map<eQuorvans, std::vector<int>> factions;
    for (const cHeroStoreDef& hero : cGlobals::GameData->HeroStoreDefs())
        if (canBeBought(hero, time)) factions[cGlobals::GameData->GetHeroDef(hero.HeroDefId).Quorvan].push_back(hero.HeroDefId);
    std::multimap<double, int> places;
    for (const auto& [faction, heroes] : factions)
        for (double place = .5; const int hero : ShuffleArrayWithSeed(heroes, MIXED)) places.emplace(place++ / double(heroes.size()), hero);
    std::vector<int> order;
    for (const auto& [place, hero] : places) order.push_back(hero);
    return order;
}

// One comes each time and stays for two. The last of the three is still to come.
cJson rotatingHeroes(std::int64_t now) {
    const std::int64_t period = std::int64_t{cGlobals::GameData->RotatingHeroesRotateTimeHours} * cConstants::SECONDS_IN_HOUR;
    cJson guests = cJson::array();
    for (int i = -1; period > 0 && i <= 1; ++i) {
        const std::int64_t arrival = now / period + i;
        const std::vector<int> order = orderOfGuests(arrival * period);
        if (!order.empty()) guests.push_back({(arrival + 2) * period, order[std::size_t(arrival) % order.size()]});
    }
    return guests;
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
