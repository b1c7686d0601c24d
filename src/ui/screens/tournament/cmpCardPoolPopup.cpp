#include "cmpCardPoolPopup.h"
#include "cTimeMgr.h"
#include "cUtils.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;

static constexpr double SLIDE = .85 * Look::POPUP_SLIDE_UP_SPEED;

cmpCardPoolPopup::cmpCardPoolPopup() {
    clip = ui::Rect{0, 0, mMainContainer->Width(), mMainContainer->Height()};          // packs come and go sideways
    mMainContainer->y = mMainContainer->Height();
}

void cmpCardPoolPopup::SlideUp(std::function<void()> then) {
    SlideIn(*mMainContainer, SLIDE);
    timer().After(this, SLIDE, std::move(then));
}

ui::Ref<cBoxLabel> cmpCardPoolPopup::AddNote(double x, double y) {
    constexpr double WIDTH = 190, HEIGHT = 58;
    const auto paper = mMainContainer->AddChildComponent(mUiFactory.CreateImage(Scale(x), Scale(y + HEIGHT), "note_paper", {}, {.mouseChildren = false, .mouseEnabled = false}));
    paper->scaleX = Scale(WIDTH) / paper->Width();
    paper->scaleY = -Scale(HEIGHT) / paper->Height();
    return mMainContainer->AddChildComponent(ui::New<cBoxLabel>(ui::Rect{x + 6, y + 2, WIDTH - 12, HEIGHT - 10}, Look::LabelStyleBodyKelmScot, 26));
}

void cmpCardPoolPopup::CreateNotes(double packX, double timeX, double y) {
    constexpr double TIME_SIZE = 32;
    mPackLabel = AddNote(packX, y);
    mTimeLabel = AddNote(timeX, y);
    mTimeLabel->SetLook({"KelmScot", Look::GetQuorvanFontColor("MYSTICAL"), {cKivoConstants::GetTextOutlineFilter(Look::GetQuorvanStrokeColor("MYSTICAL"))}}, TIME_SIZE);
}

void cmpCardPoolPopup::ShowPackNumber(const char* textKey, int number, int count) {
    mPackLabel->SetText(replaceFirst(replaceFirst(L(textKey), "[num]", std::to_string(number)), "[total]", std::to_string(count)));
}

void cmpCardPoolPopup::ShowTimeLeft(std::int64_t seconds) { mTimeLabel->SetText(seconds > 0 ? ConvertSecondsToMSString(seconds) : "--:--"); }

void cmpCardPoolPopup::CountDown() {
    const auto show = [this] { ShowTimeLeft(EndTime() - cGlobals::TimeMgr->CurrentTime()); };
    mSecondPassed = cGlobals::TimeMgr->SecondPassed.Listen(Bind(show));
    show();
}
