#include "cDebugWindow.h"
#include "cQuorvansKivoFactory.h"
#include "shortcuts.h"

static constexpr double BAR = 20, FAINT = .4;

cDebugWindow::cDebugWindow(double width, double height, const std::string& title) : cKivoContainer(width, height) {
    cQuorvansKivoFactory factory(*this);
    factory.CreateContainer(0, 0, width, height);
    mPaper = Add(ui::New<cKivoContainer>(width, height - BAR));
    mPaper->y = BAR;
    mPaper->clip = ui::Rect{0, 0, width, height - BAR};
    cQuorvansKivoFactory onPaper(*mPaper);
    onPaper.CreateContainer(0, 0, width, height - BAR);
    onPaper.CreateRectangle(0, 0, width, height - BAR, {.fillColor = 0xFFFFFF});
    mText = onPaper.CreateLabelWithStyle(4, 2, cQuorvansUiConstants::LabelStyleBodyKomika, 12, {.maxTextWidth = int(width) - 8});

    auto bar = factory.CreateRectangle(0, 0, width, BAR, {.fillColor = 0x404040}, {.useHandCursor = true});
    mTitle = factory.CreateLabelWithStyle(4, 2, cQuorvansUiConstants::LabelStyleWhiteKomika, 12, {.text = title});
    auto minimise = factory.CreateRectangle(width - BAR, 0, BAR, BAR, {.fillColor = 0x808080}, {.useHandCursor = true});
    bar->SetCustomMouseDownCB([this](cComponentData& data) {
        mDrag.Start(*this, [this, grabbed = data.Event->stage, from = ui::Point{x, y}](ui::Point now) {
            x = from.x + now.x - grabbed.x;
            y = from.y + now.y - grabbed.y;
        });
    });
    minimise->SetCustomClickCB([this](cComponentData&) { Minimise(mPaper->visible); });
    alpha = FAINT;
    SetCustomMouseOverCB([this](cComponentData&) { FadeTo(1); });
    SetCustomMouseOutCB([this](cComponentData&) { FadeTo(FAINT); });
}

void cDebugWindow::FadeTo(double opacity) {
    constexpr double SECONDS = .3;
    timer().Animate(this, SECONDS).To<&ui::Node::alpha>(opacity);
}

void cDebugWindow::AddText(std::string text) {
    constexpr std::size_t MOST_LINES = 60;              // more than it shows
    mLines.push_front(std::move(text));
    if (mLines.size() > MOST_LINES) mLines.pop_back();
    std::string all;
    for (const std::string& line : mLines) all += line + '\n';
    mText->SetText(all);
}
