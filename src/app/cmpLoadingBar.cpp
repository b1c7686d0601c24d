#include "cmpLoadingBar.h"
#include "cUtils.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;

static constexpr double INNER_WIDTH = 437, INNER_HEIGHT = 52, HINT_SIZE = 24, HINT_WIDTH = 330, HINT_MIDDLE = 412;

cmpLoadingBar::cmpLoadingBar() : cKivoContainer(Scale(cConstants::GAME_WIDTH), Scale(cConstants::GAME_HEIGHT)) {
    for (int number = 0; Lexists("loading_string_" + std::to_string(number)); ++number)
        mAllLoadingStrings.push_back("loading_string_" + std::to_string(number));
    mUiFactory.CreateContainer(0, 0, Width(), Height());
    mUiFactory.CreateImage(291, 384, "loading_bar_back");
    mForeground = mUiFactory.CreateImage(291, 384, "loading_bar_front");
    mUiFactory.CreateImage(192, 279, "loading_frame");
    mUiFactory.CreateImage(409, 297, "logo_final", {.bitmapDataScale = 206. / 900});
    mHint = mUiFactory.CreateLabelWithStyle(306, 0, Look::LabelStyleHeaderKelmScot, HINT_SIZE);
    mPercentage = mUiFactory.CreateLabelIn({643, 393, 70, 32}, Look::LabelStyleHeaderKomika, 28, {.text = "0%"});
    mDetails = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKomika, 24, {.textAlign = ui::TextStyle::Centre},
                                               {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER, .vCenter = 70});
    mUiFactory.CreateImage(923 + Left(), 662, "pondrix_logo");              // in the corner
    x = Left();
    visible = false;
}

void cmpLoadingBar::Begin() {
    visible = true;
    alpha = 1;
    SetDetails(L("loading"));
    Show(0, 0);
}

void cmpLoadingBar::Show(double fill, double percent) {
    mForeground->clip = {0, 0, std::max(1., std::min(fill, 1.) * INNER_WIDTH), INNER_HEIGHT};
    mPercentage->SetText(std::to_string(std::lround(percent * 100)) + "%");
    mPercentage->x = 713 - mPercentage->TextWidth();
    UpdateLoadingText();
}

void cmpLoadingBar::UpdateLoadingText() {
    const double now = timer().Now();
    if (now < mNextStringTime || mAllLoadingStrings.empty()) return;
    if (mLoadingStrings.empty()) mLoadingStrings = mAllLoadingStrings;
    const auto key = mLoadingStrings.begin() + RandomIntFromRange(0, int(mLoadingStrings.size()));
    mHint->SetFontSize(HINT_SIZE);
    mHint->SetText(L(*key));
    cQuorvansKivoFactory::FitLabel(*mHint, HINT_WIDTH);
    mHint->y = HINT_MIDDLE - mHint->Height() / 2;
    mLoadingStrings.erase(key);
    mNextStringTime = now + RandomIntFromRangeInclusive(500, 1200) / 1000.;
}

void cmpLoadingBar::FadeOut(std::function<void()> done) {
    timer().Animate(this, 1.4).To<&ui::Node::alpha>(0).Delay(.1).Done([this, done = std::move(done)] {
        visible = false;
        done();
    });
}
