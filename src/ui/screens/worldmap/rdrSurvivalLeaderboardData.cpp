#include "rdrSurvivalLeaderboardData.h"
#include "cDefDataMgr.h"
#include "cPlayerIconDef.h"
#include "cResourceMgr.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;

static constexpr double ICON_SCALE = .36;
static constexpr ui::Rect NAME{46, 6, 106, 34}, SCORE{150, 6, 45, 34};

rdrSurvivalLeaderboardData::rdrSurvivalLeaderboardData(cRendererArgs args) : rdrKivoBase(std::move(args)) {
    const cKivoOptions deaf{.mouseChildren = false, .mouseEnabled = false};
    mUiFactory.CreateContainer(0, 0, Width(), Height());
    mBackground = mUiFactory.CreateImage(0, 0, "leaderboard_component", {}, {.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER});
    mBackground->SetIsButton(true);
    mBackground->SetCustomClickCB([this](cComponentData&) { mMouseClickRendererCB(*ComponentData); });
    mIcon = mUiFactory.CreateImage(Scale(3), Scale(2), "alchemy_1", {.bitmapDataScale = ICON_SCALE}, deaf);
    mName = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKomika, Scale(18), {}, deaf);
    mScore = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, Scale(24), {}, deaf);
    rdrSurvivalLeaderboardData::UpdateData(Data());
}

void rdrSurvivalLeaderboardData::UpdateData(const cKivoRow& row) {
    constexpr std::uint32_t OWN = 0xE2AD00, OTHERS = 0xCEC298;
    rdrKivoBase::UpdateData(row);
    const auto* shown = dynamic_cast<const rSurvivalLeaderboardData*>(row.get());
    visible = shown;
    if (!shown) return;
    const auto& entry = shown->LeaderboardData;
    name = "row_" + std::to_string(entry.PlayerId);
    mBackground->colour = Look::Tint(entry.PlayerId == cGlobals::AuthPlayerId ? OWN : OTHERS);
    if (const cPlayerIconDef* icon = game().GetPlayerIconDef(entry.ProfileIconId))
        mIcon->SetBitmap(eKivoButtonState::NORMAL, cResourceMgr::GetInstance().getBitmapAssetScaled(icon->ImageName, ICON_SCALE, ICON_SCALE));

    cQuorvansKivoFactory::SetFittingText(*mName, entry.PlayerName, Scale(18), Scale(NAME.w));
    mName->x = Scale(NAME.x) + (Scale(NAME.w) - mName->Width()) / 2;
    mName->y = (Height() - mName->Height()) / 2;
    const std::string score = std::to_string(entry.Score);
    cQuorvansKivoFactory::SetFittingText(*mScore, score, Scale(score.size() == 3 ? 20 : 24), Scale(SCORE.w));
    mScore->x = Scale(SCORE.x + SCORE.w) - mScore->Width();
    mScore->y = (Height() - mScore->Height()) / 2;
}
