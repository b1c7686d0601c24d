#include "rdrGuildSeasonPlayerStats.h"
#include "popups/playerProfile.h"

using Look = cQuorvansUiConstants;

rdrGuildSeasonPlayerStats::rdrGuildSeasonPlayerStats(cRendererArgs args) : rdrKivoBase(std::move(args)) {
    const cKivoOptions deaf{.mouseChildren = false, .mouseEnabled = false};
    mUiFactory.CreateContainer(0, 0, Width(), Height());
    mGround = mUiFactory.CreateRectangle(0, 0, Width(), Height(), {.fillColor = Look::COLOR_WHITE, .outlineThickness = 0});
    const auto label = [&] { return mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleBodyKomika, 0, {}, deaf); };
    mName = label(), mAttacks = label(), mDefences = label();
    SetIsButton(true);
    AllowMouseOverVisualChanges = false;
    MouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK;
    SetCustomClickCB([this](cComponentData&) {
        if (mStats) showPlayerProfile(mStats->PlayerStats.PlayerId);
    });
    mStats = std::dynamic_pointer_cast<rGuildSeasonPlayerStats>(Data());
    Update();
}

void rdrGuildSeasonPlayerStats::UpdateData(const cKivoRow& row) {
    if (row == Data()) return;
    rdrKivoBase::UpdateData(row);
    mStats = std::dynamic_pointer_cast<rGuildSeasonPlayerStats>(row);
    if (mStats) Update();
}

void rdrGuildSeasonPlayerStats::Update() {
    constexpr std::uint32_t OWN = 0x00CCF7, SHADE = 0xDFD9CC;
    constexpr double NAME_X = 25, NAME_WIDTH = 180, ATTACKS_X = 221, DEFENCES_X = 255, NUMBER_WIDTH = 28, UNSEEN = .001;
    const cGuildSeasonPlayerStats& stats = mStats->PlayerStats;
    const bool isOwn = stats.PlayerId == cGlobals::AuthPlayerId, isShaded = isOwn || mStats->GridIndex % 2 != 0;
    name = stats.PlayerName;
    mGround->alpha = isShaded ? 1 : UNSEEN;             // it takes taps all the same
    mGround->filters = {Look::GetSolidColorMatrixFilter(isOwn ? OWN : SHADE)};
    const auto write = [&](cKivoLabel& label, const cKivoLabelStyleDef& style, const std::string& text, double size, double width) {
        label.SetLabelStyle(style);
        cQuorvansKivoFactory::SetFittingText(label, text, Scale(size), Scale(width));
        label.y = (Height() - label.Height()) / 2;
    };
    write(*mName, isOwn ? Look::LabelStyleHeaderKelmScot : Look::LabelStyleBodyKomika, stats.PlayerName, 19, NAME_WIDTH);
    mName->x = Scale(NAME_X);
    for (const auto& [label, x, wins] : {std::tuple{mAttacks, ATTACKS_X, stats.OffensiveWarBattleWins}, {mDefences, DEFENCES_X, stats.DefensiveWarBattleWins}}) {
        write(*label, isOwn ? Look::LabelStyleHeaderKomika : Look::LabelStyleBodyKomika, std::to_string(wins), 22, NUMBER_WIDTH);
        label->x = Scale(x) + (Scale(NUMBER_WIDTH) - label->Width()) / 2;
    }
}
