#include "rdrWarParticipant.h"
#include "guildColumns.h"
#include "popups/playerProfile.h"

using namespace guild;

static constexpr double TEXT_SIZE = 20, NAME_X = 28, NAME_WIDTH = 180;

rdrWarParticipant::rdrWarParticipant(cRendererArgs args) : rdrKivoBase(std::move(args)) {
    const cKivoOptions deaf{.mouseChildren = false, .mouseEnabled = false};
    mUiFactory.CreateContainer(0, 0, Width(), Height());
    mUiFactory.CreateRectangle(0, 0, Width(), Height(), {.fillAlpha = 0, .outlineThickness = 0});
    mEnemyWash = mUiFactory.CreateRectangle(0, 0, Width(), Height(), {.fillAlpha = .25, .fillColor = Look::COLOR_RED, .outlineThickness = 0}, deaf);
    mName = mUiFactory.CreateLabelWithStyle(Scale(NAME_X), 0, Look::LabelStyleDarkBrownKelmScot, Scale(TEXT_SIZE), {}, deaf);
    mScore = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleBodyKomika, Scale(22), {}, deaf);
    SetIsButton(true);
    AllowMouseOverVisualChanges = false;
    SetCustomClickCB([this](cComponentData&) {
        if (!mRow) return;
        click();
        showPlayerProfile(mRow->Participant.PlayerId);
    });
    mRow = std::dynamic_pointer_cast<rWarParticipantData>(Data());
    Update();
}

void rdrWarParticipant::UpdateData(const cKivoRow& row) {
    if (row == Data()) return;
    rdrKivoBase::UpdateData(row);
    mRow = std::dynamic_pointer_cast<rWarParticipantData>(row);
    Update();
}

void rdrWarParticipant::Update() {
    constexpr double RIGHT = 15, GAP = 10;
    visible = bool(mRow);
    if (!mRow) return;
    const int wins = mRow->Wins(), attempts = wins + mRow->Losses();
    name = mRow->Participant.PlayerName;
    mEnemyWash->visible = !mRow->Participant.InPlayersGuild;
    mScore->SetHtmlText("<font face='KelmScot'>" + std::to_string(wins) + "</font>" + (mRow->ShowAttempts ? " /" + std::to_string(attempts) : ""));
    mScore->x = Width() - Scale(RIGHT) - mScore->TextWidth();
    cQuorvansKivoFactory::SetFittingText(*mName, name, Scale(TEXT_SIZE), std::min(Scale(NAME_WIDTH), mScore->x - Scale(NAME_X + GAP)));
    mName->y = (Height() - mName->TextHeight()) / 2 - Scale(1);
    mScore->y = (Height() - mScore->TextHeight()) / 2 + Scale(1);
}
