// One kind of tournament, and what its final ranks earn.
#pragma once
#include "json.h"
#include <map>
#include <optional>
#include <vector>

class cDeckRules;

enum class eTournamentType { OVERALL, CONSTRUCTED, SEALED, DRAFT };

struct cTournamentPackRules {
    explicit cTournamentPackRules(const cJson& object);
    std::vector<int> PackDefIds;                        // what each player opens or drafts from, in order
};

struct cTournamentDef {
    cTournamentDef(eTournamentType type, const cJson& object);
    const cDeckRules& DeckRules() const;

    eTournamentType Type;
    int DefId = 0, DeckRuleDefId = 0, MinPlayers = 0, MaxPlayers = 0;
    int RegisterDurationMinutes = 0, AcquireCardsDurationMinutes = 0, DeckBuildingDurationMinutes = 0;
    int PreMatchDurationMinutes = 0, MaxBattleLengthDurationMinutes = 0, PostBattleDurationMinutes = 0;
    std::optional<cTournamentPackRules> PackRules;      // none for constructed decks
    int EntryCostGemsKeepCards = -1;                    // drafts only
};

struct cTournamentRankPayoutDef {
    enum ePayoutType { PAYOUT_TYPE_PACKS, PAYOUT_TYPE_TOURNAMENT_CREDITS };

    explicit cTournamentRankPayoutDef(const cJson& object);
    int Rank = 0;                                       // 1 for the winner
    ePayoutType PayoutType = PAYOUT_TYPE_PACKS;
    std::vector<int> PackDefIds;                        // 0 is the newest set's standard pack, -1 that of the set before...
    int TournamentCreditAmount = 0;
};
std::optional<int> packForPrize(int entry);             // what such an entry stands for now. None: no set sells packs

struct cTournamentRoundPayoutDef {
    explicit cTournamentRoundPayoutDef(const cJson& object);
    const cTournamentRankPayoutDef* GetPayoutForRank(int rank) const;

    int NumberOfRounds = 0;
    std::map<int, cTournamentRankPayoutDef> RankPayoutDefs;
};

struct cTournamentPayoutDef {
    explicit cTournamentPayoutDef(const cJson& object);
    const cTournamentRoundPayoutDef* GetPayoutForNumberOFRound(int rounds) const;

    int DefId = 0;
    std::map<int, cTournamentRoundPayoutDef> RoundPayoutDefs;
};
