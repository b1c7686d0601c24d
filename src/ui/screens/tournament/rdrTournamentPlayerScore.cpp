#include "rdrTournamentPlayerScore.h"
#include "tournamentLists.h"

using Look = cQuorvansUiConstants;

static constexpr double FONT_SIZE = 24;

rdrTournamentPlayerScore::rdrTournamentPlayerScore(cRendererArgs args) : rdrKivoBase(std::move(args)) {
    constexpr double NUMBER_RIGHT = 22;                 // numbers end under the middle of their title
    constexpr std::size_t NAME = 1;
    cQuorvansKivoFactory factory(*this);
    factory.CreateContainer(0, 0, Width(), Height());
    mBackground = factory.CreateImage(0, 0, "points_scroll");
    for (std::size_t i = 0; i < COLUMNS.size(); ++i) {
        const ui::Rect box{COLUMNS[i].X, 0, COLUMNS[i].Width - (i == NAME ? 0 : NUMBER_RIGHT), RDR_HEIGHT};
        mTexts[i] = factory.AddComponent(Scale(box.x), 0, ui::New<cBoxLabel>(box, Look::LabelStyleBodyKelmScot, FONT_SIZE,
                                                                           cBoxLabelOptions{.hAlign = i == NAME ? eKivoHAlign::LEFT : eKivoHAlign::RIGHT}));
    }
    Update();
}

void rdrTournamentPlayerScore::UpdateData(const cKivoRow& row) {
    if (row == Data()) return;
    rdrKivoBase::UpdateData(row);
    Update();
}

void rdrTournamentPlayerScore::Update() {
    constexpr std::uint32_t OWN = 0x00CCF7, BAND = 0xF8C64D;
    const auto data = std::dynamic_pointer_cast<rTournamentPlayerScoreData>(Data());
    visible = bool(data);
    if (!data) return;
    const cTournamentPlayerData& player = data->PlayerData;
    const auto percent = [](double part) { return std::to_string(int(std::floor(part * 100 + .5))); };
    const std::array texts{player.Rank > 0 ? std::to_string(player.Rank) : "–", player.PlayerInfo.PlayerName, std::to_string(player.MatchWins), percent(player.OpponentMatchWinPercent),
                           percent(player.GameWinPercent), percent(player.OpponentGameWinPercent)};
    const bool isOwn = player.PlayerInfo.PlayerId == cGlobals::AuthPlayerId;
    for (std::size_t i = 0; i < texts.size(); ++i) {
        mTexts[i]->SetLook(isOwn ? Look::LabelStyleHeaderKelmScot : Look::LabelStyleBodyKelmScot, FONT_SIZE);
        mTexts[i]->SetText(texts[i]);
    }
    tintPaper(*mBackground, isOwn ? OWN : data->GridIndex % 2 ? BAND : Look::COLOR_WHITE);
}
