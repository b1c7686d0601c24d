#include "rdrTournamentMatchResult.h"

using Look = cQuorvansUiConstants;

static constexpr const char* NOBODY = "---";

rTournamentMatchResultData::rTournamentMatchResultData(const cTournament& tournament, const cTournamentMatch& match) : TournamentMatch(match) {
    const auto nameOf = [&](int id) {
        const cTournamentPlayerData* player = tournament.GetPlayer(id);
        return player ? player->PlayerInfo.PlayerName : NOBODY;
    };
    Names = {nameOf(match.Player1Id), nameOf(match.Player2Id)};
}

rdrTournamentMatchResult::rdrTournamentMatchResult(cRendererArgs args) : rdrKivoBase(std::move(args)) {
    constexpr double WINNER_SIZE = 32;
    cQuorvansKivoFactory factory(*this);
    factory.CreateContainer(0, 0, Width(), Height());
    factory.CreateImage(0, 0, "tournament_match");
    for (std::size_t line = 0; line < 2; ++line) {
        const double top = 6 + 28 * double(line);
        mNames[line] = factory.AddComponent(Scale(16), Scale(top), ui::New<cBoxLabel>(ui::Rect{0, 0, 190, 30}, Look::LabelStyleBodyKelmScot, 22, cBoxLabelOptions{.hAlign = eKivoHAlign::LEFT}));
        mWins[line] = factory.AddComponent(Scale(250), Scale(top), ui::New<cBoxLabel>(ui::Rect{0, 0, 42, 30}, Look::LabelStyleBodyKelmScot, 24));
    }
    mAwaiting = factory.AddComponent(Scale(212), 0, ui::New<cBoxLabel>(ui::Rect{0, 0, 84, RDR_HEIGHT - 4}, Look::LabelStyleBodyKomika, 19,
                                                                    cBoxLabelOptions{.text = L("scene_tournament_lobby_awaiting_results_text")}));
    mWinner = factory.CreateImage(Scale(212), Scale(4), "tournament_winner");
    mWinner->scaleX = mWinner->scaleY = Scale(WINNER_SIZE) / mWinner->Width();
    Update();
}

void rdrTournamentMatchResult::UpdateData(const cKivoRow& row) {
    if (row == Data()) return;
    rdrKivoBase::UpdateData(row);
    Update();
}

void rdrTournamentMatchResult::Update() {
    const auto data = std::dynamic_pointer_cast<rTournamentMatchResultData>(Data());
    visible = bool(data);
    if (!data) return;
    const cTournamentMatch& match = data->TournamentMatch;
    const std::array wins{match.Player1Wins, match.Player2Wins};
    const bool hasResults = wins[0] > 0 || wins[1] > 0, isBye = match.Player2Id == -1 && wins[0] >= wins[1];
    const std::size_t upper = wins[1] > wins[0] ? 1 : 0;
    for (std::size_t line = 0; line < 2; ++line) {
        const std::size_t player = line == 0 ? upper : 1 - upper;
        mNames[line]->SetText(data->Names[player]);
        mWins[line]->SetText(!isBye ? std::to_string(wins[player]) : line == 0 ? L("scene_tournament_bye") : NOBODY);
        mWins[line]->visible = hasResults;
    }
    mAwaiting->visible = !hasResults;
    mWinner->visible = hasResults && match.IsComplete() && wins[0] != wins[1];
}
