#include "warRules.h"
#include <array>
#include <numeric>
#include <tuple>

std::vector<std::pair<int, int>> pairGuilds(const std::vector<int>& ring) {
    std::vector<std::pair<int, int>> wars;
    for (std::size_t place = 0; place + 1 < ring.size(); ++place) wars.emplace_back(ring[place], ring[place + 1]);
    if (ring.size() > 2) wars.emplace_back(ring.back(), ring.front());
    return wars;
}

std::optional<int> opponentOfLatecomer(int latecomer, const std::vector<cGuildAtWar>& guilds) {
    const cGuildAtWar* found = nullptr;
    for (const cGuildAtWar& guild : guilds)
        if (guild.Guild != latecomer && guild.Wars < (found ? found->Wars : MOST_WARS)) found = &guild;
    return found ? std::optional(found->Guild) : std::nullopt;
}

int winningSide(const cWarResult& initiator, const cWarResult& opponent) {
    if (initiator.Score != opponent.Score) return initiator.Score > opponent.Score ? 0 : 1;
    return initiator.AttacksLost < opponent.AttacksLost ? 0 : 1;
}

void rankGuilds(std::vector<cGuildStanding>& guilds) {
    std::ranges::sort(guilds, {}, [](const cGuildStanding& guild) { return std::tuple(guild.Tier, -guild.Wins, -guild.Points, guild.Guild); });
    for (std::size_t i = 0; i < guilds.size(); ++i) guilds[i].Place = i > 0 && guilds[i - 1].Tier == guilds[i].Tier ? guilds[i - 1].Place + 1 : 0;
}

// Of the best fifth those move up that have won half of their wars, of the last fifth those down that have not. Whoever has not
// fought stays where it is.
std::vector<eGuildTier> nextLeagues(const std::vector<cGuildStanding>& guilds, const std::vector<int>& mostPerLeague) {
    constexpr int FIFTH = 5;
    std::array<int, TIER_BRONZE + 1> sizes{};
    for (const cGuildStanding& guild : guilds) ++sizes[guild.Tier];
    std::vector<eGuildTier> next;
    for (const cGuildStanding& guild : guilds) {
        const int movers = (sizes[guild.Tier] + FIFTH - 1) / FIFTH;
        const bool hasWon = guild.Wars > 0 && 2 * guild.Wins >= guild.Wars, hasLost = 2 * guild.Wins < guild.Wars;
        const bool rises = hasWon && guild.Place < movers && guild.Tier != TIER_EPIC;
        const bool falls = hasLost && guild.Place >= sizes[guild.Tier] - movers && guild.Tier != TIER_BRONZE;
        next.push_back(eGuildTier(guild.Tier - rises + falls));
    }
    // Whoever comes from a lower league stands behind those who were there.
    for (std::size_t league = TIER_EPIC; league < TIER_BRONZE && league < mostPerLeague.size(); ++league) {
        int places = mostPerLeague[league];
        for (eGuildTier& tier : next)
            if (tier == eGuildTier(league) && places-- <= 0) tier = eGuildTier(league + 1);
    }
    return next;
}

std::vector<int> shares(int sum, const std::vector<int>& attacksWon) {
    const int all = std::accumulate(attacksWon.begin(), attacksWon.end(), 0);
    std::vector<int> parts;
    for (const int won : attacksWon) parts.push_back(all > 0 ? int(std::int64_t(sum) * won / all) : 0);
    return parts;
}
