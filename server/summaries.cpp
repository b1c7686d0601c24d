#include "summaries.h"
#include "cLadders.h"
#include "cStore.h"
#include <bit>

cJson summaryOf(cStore& store, int player) {
    constexpr int OUTSIDE_OF_GUILDS = -1;
    const cAccount account = store.Load(player);
    int stars = 0;
    for (const auto& [hero, granted] : account.HeroStars) stars += std::popcount(granted);
    const auto standing = [&](int ladder) { return cLadders::StandingOf(store, ladder, player); };
    const auto beginner = standing(6), limited = standing(7), standard = standing(8);
    return cJson::array({player, account.Name, standard.Rating, account.Portrait, stars, account.Honour, OUTSIDE_OF_GUILDS, account.Crafting.Level,
                         beginner.Rating, limited.Rating, standard.Games, beginner.Games, limited.Games});
}
