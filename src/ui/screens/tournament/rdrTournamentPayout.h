#pragma once
#include "frame/cQuorvansKivoFactory.h"
#include "rdrKivoBase.h"
#include "smartfox/tournament/cTournament.h"

struct rTournamentPayoutData : rKivoBase {
    rTournamentPayoutData(const cTournamentScheduleData& schedule, int rounds, int gridIndex) : ScheduleData(schedule), NumRounds(rounds), GridIndex(gridIndex) {}
    cTournamentScheduleData ScheduleData;
    int NumRounds, GridIndex;                           // the first place has 0
};

// A place, and what it wins in tournaments of every size.
class rdrTournamentPayout : public rdrKivoBase {
public:
    static constexpr double RDR_WIDTH = 679, RDR_HEIGHT = 45, COLUMNS = 7, TITLE_SIZE = 24;
    explicit rdrTournamentPayout(cRendererArgs args, double width = RDR_WIDTH, double fontSize = 25);
    std::string_view ClassName() const override { return "rdrTournamentPayout"; }
    double Width() const override { return Scale(mWidth); }
    double Height() const override { return Scale(RDR_HEIGHT); }
    void UpdateData(const cKivoRow&) override;

private:
    void AddMark(int column);
    cQuorvansKivoFactory mUiFactory{*this};
    const double mWidth, mFontSize;
    std::shared_ptr<rTournamentPayoutData> mPlace;
    ui::Ref<cKivoImage> mPaper;
    ui::Ref<cKivoContainer> mCells;
};

class rdrTournamentPayoutSmall : public rdrTournamentPayout {       // where credits are won
public:
    static constexpr double RDR_WIDTH = 485, TITLE_SIZE = 16;
    explicit rdrTournamentPayoutSmall(cRendererArgs args) : rdrTournamentPayout(std::move(args), RDR_WIDTH, 21) {}
    std::string_view ClassName() const override { return "rdrTournamentPayoutSmall"; }
};
