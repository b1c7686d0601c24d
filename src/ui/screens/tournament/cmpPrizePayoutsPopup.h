#pragma once
#include "frame/cmpPopup.h"
#include "rdrTournamentPayout.h"

// What each place wins, by the number of players.
class cmpPrizePayoutsPopup : public cmpPopup {
public:
    cmpPrizePayoutsPopup(const cTournamentScheduleData& schedule, int rounds);         // 0 while there are too few players
    std::string_view ClassName() const override { return "cmpPrizePayoutsPopup"; }

private:
    void CreateCaption(const cTournamentScheduleData& schedule, const cTournamentPayoutDef& payouts);
    template <class Row> void CreatePayoutGrid(const cTournamentScheduleData& schedule, const cTournamentPayoutDef& payouts, int rounds);
    void CreateFooter(const cTournamentScheduleData& schedule);
    void Close();
    const ui::Ref<cKivoImage> mPanel;
};
