#include "cArrowMgr.h"
#include "json.h"
#include "shortcuts.h"

cArrowMgr::cArrowMgr(ui::Node& layer)
    : mUiFactory(layer), mLayer(mUiFactory.CreateContainer(0, 0, Scale(cConstants::GAME_WIDTH), Scale(cConstants::GAME_HEIGHT))) {
    mLayer->pointer = mLayer->pointerChildren = false;
    layer.pointer = false;                              // or it would take the taps on what an arrow covers
}

cArrowMgr::~cArrowMgr() {
    RemoveArrows();
    mLayer->Remove();
}

void cArrowMgr::ShowArrow(const cJson& parameters) {
    const auto place = [&parameters](const char* key) { return std::trunc(Scale(asNumber(member(parameters, key)))); };
    CodeShowArrow({place("X"), place("Y")}, asNumber(member(parameters, "Rotation")), asFlag(member(parameters, "Animated")));
}

// Away from the tip and back, each way more and more slowly.
static double sway(double part) { return part < .5 ? ui::ease::SineOut(2 * part) : 1 - ui::ease::SineOut(2 * part - 1); }

void cArrowMgr::CodeShowArrow(ui::Point tip, double degrees, bool animated) {
    auto arrow = mUiFactory.CreateImage(0, 0, "tutorial_arrow2", {}, {.name = "tutorial_arrow"});
    arrow->filters = {{.kind = ui::Filter::Glow, .colour = 0xBF000000 | cQuorvansUiConstants::COLOR_GOLDEN_YELLOW, .blur = 15, .strength = 1}};
    // The tip is the middle of the left edge, and the arrow turns about it.
    const double angle = degrees * M_PI / 180, half = arrow->Height() / 2;
    const ui::Point place{tip.x + half * std::sin(angle), tip.y - half * std::cos(angle)};
    arrow->x = place.x, arrow->y = place.y, arrow->rotation = degrees;
    mArrows.push_back(arrow);
    if (!animated) return;
    const double away = Scale(15);
    timer().Animate(arrow, 2).To<&ui::Node::x>(place.x + away * std::cos(angle)).To<&ui::Node::y>(place.y + away * std::sin(angle))
        .Ease(sway).Repeat(-1, false);
}

void cArrowMgr::RemoveArrows() {
    while (!mArrows.empty()) RemoveLastArrow();
}

void cArrowMgr::RemoveLastArrow() {
    if (mArrows.empty()) return;
    mArrows.back()->Remove();
    mArrows.back()->CleanUp();
    mArrows.pop_back();
}
