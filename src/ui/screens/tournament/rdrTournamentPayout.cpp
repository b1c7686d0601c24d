#include "rdrTournamentPayout.h"
#include "cDefDataMgr.h"
#include "cTournamentDef.h"
#include "cUtils.h"
#include "frame/cBoxLabel.h"
#include "frame/shortcuts.h"
#include "tournamentLists.h"

using Look = cQuorvansUiConstants;

rdrTournamentPayout::rdrTournamentPayout(cRendererArgs args, double width, double fontSize) : rdrKivoBase(std::move(args)), mWidth(width), mFontSize(fontSize) {
    mUiFactory.CreateContainer(0, 0, Width(), Height());
    mPaper = mUiFactory.CreateImage(0, 0, "points_scroll");
    mPaper->Resize(Width(), Height());
    UpdateData(Data());
}

static std::string amountOf(const cTournamentRankPayoutDef* payout) {
    if (!payout) return "-";
    const bool isInPacks = payout->PayoutType == cTournamentRankPayoutDef::PAYOUT_TYPE_PACKS;
    return std::to_string(isInPacks ? int(payout->PackDefIds.size()) : payout->TournamentCreditAmount);
}

void rdrTournamentPayout::UpdateData(const cKivoRow& row) {
    rdrKivoBase::UpdateData(row);
    mPlace = std::dynamic_pointer_cast<rTournamentPayoutData>(row);
    visible = bool(mPlace);
    if (!visible) return;
    tintPaper(*mPaper, mPlace->GridIndex % 2 ? Look::COLOR_WHITE : Look::COLOR_YELLOW);
    discard(mCells);
    mCells = AddChildComponent(ui::New<cKivoContainer>(Width(), Height()));
    static const cKivoLabelStyleDef ofThisSize{"KelmScot", 0x7ADCFB, {cKivoConstants::GetTextOutlineFilter(0x032B25)}};
    const double column = Width() / COLUMNS;
    const auto write = [&](int place, bool isMarked, const std::string& text) {
        addText(*mCells, {place * column, 0, column, Height()}, isMarked ? ofThisSize : Look::LabelStyleBodyKelmScot, Scale(isMarked ? mFontSize + 2 : mFontSize), {.text = text});
    };
    const int rank = mPlace->GridIndex + 1;
    write(0, false, GetRankString(rank));
    int place = 0;
    for (const auto& [rounds, table] : game().GetTournamentPayoutDef(mPlace->ScheduleData.PayoutDefId)->RoundPayoutDefs) {
        ++place;
        const bool isMarked = rounds == mPlace->NumRounds;
        if (isMarked) AddMark(place);
        write(place, isMarked, amountOf(table.GetPayoutForRank(rank)));
    }
}

void rdrTournamentPayout::AddMark(int column) {
    constexpr double EDGE = 2;
    mCells->AddChildComponent(mUiFactory.CreateRectangle(column * Width() / COLUMNS, Scale(EDGE), Width() / COLUMNS, Height() - Scale(2 * EDGE),
                                                         {.fillAlpha = .55, .fillColor = 0xD8A200, .outlineThickness = 0}));
}
