/*
 * Reads the records of wars and their participants, in which each value is found by its place. The
 * participants of a finished war come separately: UpdateParticipantsCache sorts both lists by
 * attacks won and files them by whether they belong to the player's guild, not by who began the
 * war.
 */
#include "cGuildWar.h"
#include "smartfox/records.h"
#include <algorithm>

cWarParticipant::cWarParticipant(const cJson& slots, int guildId, bool inPlayersGuild)
    : GuildStatus(number(slots, 0)), PlayerName(asText(member(slots, 1))), NumAttackingWins(number(slots, 2)), NumAttackingLosses(number(slots, 3)),
      CoinsEarned(number(slots, 4)), PlayerId(number(slots, 5)), NumDefendingWins(number(slots, 6)), NumDefendingLosses(number(slots, 7)),
      GuildId(guildId), InPlayersGuild(inPlayersGuild) {}

cWarParticipants warParticipants(const cJson& rows, int guildId, bool inPlayersGuild) {
    cWarParticipants list;
    for (const cJson& row : rows) list.emplace_back(row, guildId, inPlayersGuild);
    // Stable, so players with equal wins stay in the server's order: wins of 2, 5, 2 become 5, 2,
    // 2 with the first 2 still ahead of the other.
    std::ranges::stable_sort(list, std::ranges::greater(), &cWarParticipant::NumAttackingWins);
    return list;
}

cGuildWar::cGuildWar(const cJson& slots)
    : GuildName(asText(member(slots, 0))), WinDiff(number(slots, 1)), InitiatedTimestamp(number(slots, 2)), InitiatorGuildId(number(slots, 3)),
      OpponentGuildId(number(slots, 4)) {}

cGuildWarStatus::cGuildWarStatus(const cJson& slots)
    : OpponentGuildId(number(slots, 0)), WarInitiatedTimestamp(number(slots, 1)), PlayerBattlesRemaining(number(slots, 2)) {}

cRecentGuildWarInfo::cRecentGuildWarInfo(const cJson& slots)
    : OpponentGuildInfo(member(slots, 0)), WinningGuildId(number(slots, 1)), WarEndedTimestamp(number(slots, 2)), NumWins(number(slots, 3)),
      NumOpponentWins(number(slots, 4)), NumPointsAwarded(number(slots, 5)), InitiatorGuildId(number(slots, 6)) {}

void cRecentGuildWarInfo::UpdateParticipantsCache(const cJson& initiators, const cJson& opponents, int playersGuildId) {
    // If the player's guild did not begin the war, it is taken to be the opponent. With
    // playersGuildId 7 and InitiatorGuildId 3, the initiators are marked as guild 3 and the
    // opponents as guild 7, the player's own.
    const bool hasBegunIt = playersGuildId == InitiatorGuildId;
    auto begun = warParticipants(initiators, InitiatorGuildId, hasBegunIt);
    auto others = warParticipants(opponents, hasBegunIt ? OpponentGuildInfo.GuildId : playersGuildId, !hasBegunIt);
    // The two choices are opposites, so each list is moved from exactly once. Both must test the
    // same flag.
    CachedWarParticipants = std::move(hasBegunIt ? begun : others);
    CachedOpponentWarParticipants = std::move(hasBegunIt ? others : begun);
}
