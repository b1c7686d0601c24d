#include "rdrPlayerAchievement.h"
#include "frame/cAchievementMgr.h"

using Look = cQuorvansUiConstants;

static double sizeFor(double size, double chinese, double japanese) {
    return Scale(cGlobals::Language == "chi" ? chinese : cGlobals::Language == "jpn" ? japanese : size);
}

rdrPlayerAchievement::rdrPlayerAchievement(cRendererArgs args) : rdrKivoBase(std::move(args)) {
    constexpr double SCALE = .65, TEXT_X = 66, TEXT_WIDTH = 200, GEMS_ASIDE = 130;
    mUiFactory.CreateContainer(0, 0, Width(), Height());
    mFrame = mUiFactory.CreateImage(0, 0, "achievement_frame", {.bitmapDataScale = Scale(SCALE)});
    mFrame->x = (Width() - mFrame->Width()) / 2;
    const auto thumb = mFrame->AddChildComponent(mUiFactory.CreateImage(0, 0, "achievement_thumb", {.bitmapDataScale = Scale(SCALE)}));
    thumb->x = Scale(12), thumb->y = Scale(10);
    mName = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleBodyKelmScot, sizeFor(16, 22, 18));
    mDescription = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleBodyKomika, sizeFor(20, 24, 22),
                                                   {.maxTextWidth = int(Scale(TEXT_WIDTH)), .verticalSpacing = Scale(-7)});
    mTexts = mFrame->AddChildComponent(ui::New<cKivoVGroup>(cKivoGroup::cElements{mName, mDescription}, Scale(-1)));
    mTexts->x = Scale(TEXT_X);
    mTexts->SetVerticalAlignment(eKivoVAlign::CENTER);
    mGems = mFrame->AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, Scale(24), {},
        {.hAlign = eKivoHAlign::CENTER, .hCenter = Scale(GEMS_ASIDE), .vAlign = eKivoVAlign::CENTER}));
    Update();
}

void rdrPlayerAchievement::UpdateData(const cKivoRow& row) {
    if (row == Data()) return;
    rdrKivoBase::UpdateData(row);
    Update();
}

void rdrPlayerAchievement::Update() {
    const auto row = std::dynamic_pointer_cast<rPlayerAchievement>(Data());
    visible = bool(row);
    if (!row) return;
    const cAchievementDef& goal = row->AchievementDef;
    mName->SetText(goal.Name());
    mDescription->SetText(replaceFirst(goal.Description(), "[Amount]", std::to_string(cAchievementMgr::GetRequiredValue(goal))));
    mTexts->UpdatePosition();
    mGems->SetText(std::to_string(goal.RewardCurrencyTwo));
    mFrame->filters = {Look::DropShadow};
    if (!row->IsReached) mFrame->filters.insert(mFrame->filters.begin(), Look::ColorFilterDesaturated);
}
