#include "cArrowMgr.h"
#include "App.h"
#include "json.h"

cArrowMgr::cArrowMgr(ui::Node& layer)
    : mLayer(layer.Add(ui::New<cKivoContainer>(Scale(cConstants::GAME_WIDTH), Scale(cConstants::GAME_HEIGHT)))) {
    mLayer->pointer = mLayer->pointerChildren = false;
}
cArrowMgr::~cArrowMgr() {
    RemoveArrows();
    mLayer->Remove();
}

void cArrowMgr::ShowArrow(const cJson& parameters) {
    const auto place = [&parameters](const char* key) { return std::trunc(Scale(asNumber(member(parameters, key)))); };
    CodeShowArrow({place("X"), place("Y")}, asNumber(member(parameters, "Rotation")), asFlag(member(parameters, "Animated")));
}

void cArrowMgr::CodeShowArrow(ui::Point tip, double degrees, bool animated) {
    cQuorvansKivoFactory factory(*mLayer);
    const auto frame = factory.CreateContainer(0, 0);
    auto arrow = factory.CreateImage(0, 0, "tutorial_arrow2");
    mLayer->Add(arrow);
    frame->Remove();
    arrow->filters = {{.kind = ui::Filter::Glow, .colour = 0xBF000000 | cQuorvansUiConstants::COLOR_GOLDEN_YELLOW, .blur = 15, .strength = 1}};
    // The tip is the middle of the left edge, and the arrow turns about it.
    const double angle = degrees * M_PI / 180, half = arrow->Height() / 2;
    const ui::Point place{tip.x + half * std::sin(angle), tip.y - half * std::cos(angle)};
    arrow->x = place.x, arrow->y = place.y, arrow->rotation = degrees;
    mArrows.push_back(arrow);
    if (!animated) return;
    const double away = Scale(15);
    ui::App::Current().time.Animate(arrow, 1).To<&ui::Node::x>(place.x + away * std::cos(angle)).To<&ui::Node::y>(place.y + away * std::sin(angle))
        .Ease(ui::ease::SineOut).Repeat(-1, true);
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
