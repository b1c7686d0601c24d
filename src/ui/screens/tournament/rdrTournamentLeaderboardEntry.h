#pragma once
#include "frame/cBoxLabel.h"
#include "rdrKivoBase.h"
#include "smartfox/tournament/cTournament.h"

struct rTournamentLeaderboardEntryData : rKivoBase {
    explicit rTournamentLeaderboardEntryData(cTournamentPlayerData player) : TournamentPlayerData(std::move(player)) {}
    cTournamentPlayerData TournamentPlayerData;
    int GridIndex = 0;                                  // its place in the list
};

// A player in the standings. A tap on his picture opens his profile.
class rdrTournamentLeaderboardEntry : public rdrKivoBase {
public:
    static constexpr double RDR_WIDTH = 330, RDR_HEIGHT = 52;
    explicit rdrTournamentLeaderboardEntry(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrTournamentLeaderboardEntry"; }
    double Width() const override { return Scale(RDR_WIDTH); }
    double Height() const override { return Scale(RDR_HEIGHT); }
    void UpdateData(const cKivoRow&) override;

private:
    void Update();

    std::shared_ptr<rTournamentLeaderboardEntryData> mPlayer;
    ui::Ref<cKivoImage> mBackground, mIcon, mLeft;
    ui::Ref<cBoxLabel> mRank, mName, mRating, mPoints;
};
