#pragma once
#include "frame/cBoxLabel.h"
#include "rdrKivoBase.h"
#include "smartfox/tournament/cTournament.h"

struct rTournamentMatchResultData : rKivoBase {
    rTournamentMatchResultData(const cTournament& tournament, const cTournamentMatch& match);
    cTournamentMatch TournamentMatch;
    std::array<std::string, 2> Names;                   // "---" for whoever is not there
};

// A match of a round: who plays, how it stands, and who has won. The better one is above.
class rdrTournamentMatchResult : public rdrKivoBase {
public:
    static constexpr double RDR_WIDTH = 306, RDR_HEIGHT = 69;
    explicit rdrTournamentMatchResult(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrTournamentMatchResult"; }
    double Width() const override { return Scale(RDR_WIDTH); }
    double Height() const override { return Scale(RDR_HEIGHT); }
    void UpdateData(const cKivoRow&) override;

private:
    void Update();

    std::array<ui::Ref<cBoxLabel>, 2> mNames, mWins;   // the upper line first
    ui::Ref<cBoxLabel> mAwaiting;
    ui::Ref<cKivoImage> mWinner;
};
