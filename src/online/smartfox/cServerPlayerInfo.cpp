#include "cServerPlayerInfo.h"
#include "texts.h"

cServerPlayerInfo::cServerPlayerInfo(const cJson& slots) {
    int next = 0;
    const auto number = [&] { return asInt(member(slots, std::size_t(next++))); };
    PlayerId = number();
    PlayerName = PlayerId == -1 ? L("unknown_player") : asText(member(slots, std::size_t(next)));
    ++next;
    for (int* field : {&PvpRating, &ProfilePicId, &NumStars, &Honor, &GuildStatus, &CraftingLevel, &BeginnerRating, &LimitedRating,
                       &StandardGames, &BeginnerGames, &LimitedGames}) *field = number();
}

std::string cServerPlayerInfo::AsString() const { return PlayerName + " (" + std::to_string(PlayerId) + ")"; }

cGuildInfo::cGuildInfo(const cJson& slots)
    : GuildId(asInt(member(slots, 0))), GuildName(asText(member(slots, 1))),
      TotalPoints(asInt(member(slots, 2))), LeaderboardRank(asInt(member(slots, 3))), ProfilePicId(asInt(member(slots, 4))),
      Tier(asInt(member(slots, 5))), IsRecruiting(asFlag(member(slots, 6))), SeasonWins(asInt(member(slots, 7))) {}

cGuildMemberDetails::cGuildMemberDetails(int playerId, const cJson& slots) : PlayerId(playerId) {
    std::size_t next = 0;
    for (int* field : {&BattlesLost, &BattlesWon, &WarsLost, &WarsWon, &JoinedTimestamp, &GuildPoints, &PvpRating, &Status, &DefendingBattlesLost,
                       &DefendingBattlesWon}) *field = asInt(member(slots, next++));
    for (const cJson& row : member(slots, next)) {
        cPeriod period;
        std::size_t value = 0;
        period.Days = asInt(member(row, 0));
        for (int* field : {&period.WarsHappened, &period.WarsParticipated, &period.BattlesWon, &period.BattlesLost, &period.DefendingBattlesWon,
                           &period.DefendingBattlesLost}) *field = asInt(member(member(row, 1), value++));
        HistoricalData.push_back(period);
    }
}
