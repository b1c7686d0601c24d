/*
 * Shows one recent tournament as a row with its name, its state and a button for the details. The
 * constructor builds the parts once, and UpdateData changes only their texts, so the same row can
 * take another record.
 */
#include "rdrRecentTournament.h"

using Look = cQuorvansUiConstants;

rdrRecentTournament::rdrRecentTournament(cRendererArgs args) : rdrKivoBase(std::move(args)) {
    constexpr double PICTURE = 92;
    mUiFactory.CreateContainer(0, 0, Width(), Height());
    mUiFactory.CreateImage(0, 0, "arena_quest_scroll")->scaleY = RDR_HEIGHT / PICTURE;
    mName = addText(*this, {Scale(24), Scale(8), Scale(320), Scale(32)}, Look::LabelStyleBodyKelmScot, Scale(25), {.hAlign = eKivoHAlign::LEFT});
    mStatus = addText(*this, {Scale(24), Scale(37), Scale(320), Scale(26)}, Look::LabelStyleBodyKomika, Scale(18), {.hAlign = eKivoHAlign::LEFT});
    mUiFactory.CreateQuorvansButton(Scale(368), Scale(14), Look::BUTTON_SIZE_44_110, [this](cComponentData&) {
        // The record is read at the click, so the button follows UpdateData. An empty callback is
        // passed over.
        if (const auto view = mTournament->ViewDetailsCB) view(mTournament->TournamentInfo);
    }, L("tournament_view_deck_button"), {.fontSizeOverride = Scale(20)},
        {.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "details"});
    // Comes last because it sets the texts of the labels made above.
    UpdateData(Data());
}

void rdrRecentTournament::UpdateData(const cKivoRow& row) {
    rdrKivoBase::UpdateData(row);
    // A null row or one of another type gives null here, which hides the row.
    mTournament = std::dynamic_pointer_cast<rRecentTournamentData>(row);
    visible = bool(mTournament);
    if (!visible) return;
    const cRecentTournamentInfo& info = mTournament->TournamentInfo;
    mName->SetText(L("tournament_name_" + std::to_string(info.TournamentDefId)));
    // An EndTime of -1 stands for a tournament still running. Otherwise the number of players is
    // shown.
    mStatus->SetText(info.EndTime == -1 ? L("tournament_phase_" + std::to_string(int(eTournamentPhase::ACTIVE)))
                                        : replaceFirst(L("tournament_finished"), "[players]", std::to_string(info.Players.size())));
}
