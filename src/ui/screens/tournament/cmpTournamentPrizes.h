#pragma once
#include "frame/cQuorvansKivoFactory.h"
#include "smartfox/tournament/cTournament.h"

struct cTournamentRankPayoutDef;

// What the best players of a tournament win. Empty where nobody does.
class cmpTournamentPrizes : public cKivoContainer {
public:
    static constexpr double WIDTH = 344, HEIGHT = 560;
    explicit cmpTournamentPrizes(const cTournament& tournament);
    std::string_view ClassName() const override { return "cmpTournamentPrizes"; }

private:
    ui::Ref<cKivoLabel> Text(const cKivoLabelStyleDef& style, double size, const std::string& text, const cKivoOptions& place);
    ui::Ref<cKivoComponent> Line(const std::string& text, const std::string& icon, double iconScale, bool isWinner = false);
    ui::Ref<cKivoComponent> RankLine(int rank, const cTournamentRankPayoutDef& prize);
    void AddBetterHalf(cKivoGroup::cElements& all, int firstRank, int players);
    static ui::Ref<cKivoComponent> Gap(double height) { return ui::New<cKivoContainer>(1, Scale(height)); }

    cQuorvansKivoFactory mUiFactory{*this};
    const cTournamentScheduleData mSchedule;
};
