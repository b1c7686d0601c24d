#include "cmpSalePage.h"
#include "cTimeMgr.h"
#include "cUtils.h"
#include "frame/shortcuts.h"
#include "sceneStore.h"

static std::int64_t secondsTo(std::int64_t time) { return time - cGlobals::TimeMgr->CurrentTime(); }

// Something has been bought, and the answer is on its way to one of the pages.
static bool isInputOff(const ui::Node& node) { return !node.pointerChildren || (node.Parent() && isInputOff(*node.Parent())); }

void cmpSalePage::CreateBoard(double top) {
    constexpr double LEFT = 36, WIDTH = 952, BOTTOM = 700, CORNERS = 28;
    mUiFactory.CreateRectangle(Scale(LEFT), Scale(top), Scale(WIDTH), Scale(BOTTOM - top), {.ellipseHeight = Scale(CORNERS), .ellipseWidth = Scale(CORNERS),
        .fillAlpha = .5, .fillColor = 0x0E0A18, .outlineColor = 0xD8A441, .outlineThickness = Scale(2)});
}

std::string cmpSalePage::PictureOf(const cBundleDef& bundle, std::string cBundleDef::cExtraData::*picture, const std::string& otherwise) {
    return bundle.ExtraData && !((*bundle.ExtraData).*picture).empty() ? (*bundle.ExtraData).*picture : otherwise;
}

void cmpSalePage::CountDown(ui::Rect box, const cKivoLabelStyleDef& style, double fontSize, cEnd end) {
    auto area = mUiFactory.AddComponent(Scale(box.x), Scale(box.y), ui::New<cKivoContainer>(Scale(box.w), Scale(box.h)), {.name = "countdown"});
    mCountdown = area->AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 0, style, Scale(fontSize), {.text = GetTimeDifferenceAsString(secondsTo(end.Time))},
                                                                         {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER}));
    mSecondPassed = cGlobals::TimeMgr->SecondPassed.Listen(Bind([this, end] { SecondPassedCB(end); }));
}

void cmpSalePage::SecondPassedCB(const cEnd& end) {
    const std::int64_t left = secondsTo(end.Time);
    mCountdown->SetText(GetTimeDifferenceAsString(std::max<std::int64_t>(left, 0)));
    if (left >= end.Least || popups().IsShowingPopup() || isInputOff(*this)) return;
    const int next = end.NextTab;
    cSceneMgr& scenes = cSceneMgr::GetInstance();
    scenes.RecreateCurrentScene();                      // this page is gone now
    if (auto* store = scenes.Current<sceneStore>()) store->SelectTab(next);
}
