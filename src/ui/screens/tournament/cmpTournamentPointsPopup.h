#pragma once
#include "frame/cmpPopup.h"
#include "smartfox/tournament/cTournament.h"

// The standings with all that decides between equal players, as they are when it opens.
class cmpTournamentPointsPopup : public cmpPopup {
public:
    explicit cmpTournamentPointsPopup(const cTournament& tournament);
    std::string_view ClassName() const override { return "cmpTournamentPointsPopup"; }
};
