#pragma once
#include "frame/cBoxLabel.h"
#include "rdrKivoBase.h"
#include "smartfox/tournament/cTournament.h"

struct rTournamentPlayerScoreData : rKivoBase {
    explicit rTournamentPlayerScoreData(cTournamentPlayerData playerData, int gridIndex = -1) : PlayerData(std::move(playerData)), GridIndex(gridIndex) {}
    cTournamentPlayerData PlayerData;
    int GridIndex;                                      // its place in the sorted table
};

class rdrTournamentPlayerScore : public rdrKivoBase {
public:
    static constexpr double RDR_WIDTH = 693, RDR_HEIGHT = 47;
    struct cColumn { const char* TitleKey; double X, Width; };
    static constexpr std::array<cColumn, 6> COLUMNS{{{"popup_tournament_points_rank_text", 14, 60}, {"popup_tournament_points_name_text", 88, 210},
        {"popup_tournament_points_points_text", 304, 82}, {"popup_tournament_points_omp_text", 392, 92}, {"popup_tournament_points_game_win_percent_text", 490, 92},
        {"popup_tournament_points_ogw_text", 588, 92}}};

    explicit rdrTournamentPlayerScore(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrTournamentPlayerScore"; }
    double Width() const override { return Scale(RDR_WIDTH); }
    double Height() const override { return Scale(RDR_HEIGHT); }
    void UpdateData(const cKivoRow&) override;

private:
    void Update();

    ui::Ref<cKivoImage> mBackground;
    std::array<ui::Ref<cBoxLabel>, COLUMNS.size()> mTexts;
};
