/*
 * Fills a slide-out with the name, description and reward of a goal that was reached. The
 * constructor hands the pictures and the sound to cmpSlideOut, then lays a column of text and a
 * gem count over the background image. Report and OpenScreen override the base class: one sends
 * the goal's id to the server, the other opens the player's own profile.
 */
#include "cmpAchievementPopup.h"
#include "cAchievementMgr.h"
#include "cQuorvansSounds.h"
#include "popups/playerProfile.h"
#include "services/cAmfMgr.h"

using Look = cQuorvansUiConstants;

cmpAchievementPopup::cmpAchievementPopup(const cAchievementDef& goal)
    : cmpSlideOut({"slide_out_achievements", "achievement_thumb", "assets/swf/purpleCheevo", Scale(34), cQuorvansSounds::SLIDEOUT_ACHIEVEMENT}),
      mAchievementId(goal.DefId) {
    constexpr double TEXT_X = 122, TEXT_WIDTH = 400;
    // Name and description share this style and wrap at the same width; the heading sets no such
    // limit.
    const auto line = [&](const std::string& text) {
        return mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleBodyKomika, Scale(24),
                                               {.maxTextWidth = int(Scale(TEXT_WIDTH)), .text = text, .verticalSpacing = Scale(-5)});
    };
    // Goes into the gap in the description: "Win [Amount] battles" with a value of 10 reads "Win
    // 10 battles".
    const std::string amount = std::to_string(cAchievementMgr::GetRequiredValue(goal));
    auto heading = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleGoldKelmScot, Scale(29), {.text = L("achievement_popup_achievement_complete_text")});
    mBgImage->AddChildComponent(mUiFactory.CreateVGroup(Scale(TEXT_X), 0,
        {heading, line(goal.Name()), line(replaceFirst(goal.Description(), "[Amount]", amount))}, Scale(-2), {.vAlign = eKivoVAlign::CENTER}));

    auto gem = mUiFactory.CreateImage(0, 0, "header_gem", {.bitmapDataScale = .7}, {.top = Scale(8), .vAlign = eKivoVAlign::TOP});
    auto count = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKomika, Scale(36), {.text = std::to_string(goal.RewardCurrencyTwo)});
    mBgImage->AddChildComponent(mUiFactory.CreateHGroup(0, 0, {gem, count}, Scale(5),
        {.hAlign = eKivoHAlign::RIGHT, .right = Scale(48), .top = Scale(36), .vAlign = eKivoVAlign::TOP}));
}

void cmpAchievementPopup::Report(std::function<void(const cServiceResult&)> answered) {
    // The id is all that was kept of the goal, and the server's answer goes to the given callback.
    cAmfMgr::GetInstance().AddAchievement(mAchievementId, std::move(answered));
}
void cmpAchievementPopup::OpenScreen() { showPlayerProfile(cGlobals::AuthPlayerId); }
