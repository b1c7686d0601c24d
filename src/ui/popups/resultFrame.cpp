#include "resultFrame.h"

ui::Ref<cKivoImage> createResultFrame(cQuorvansKivoFactory& factory, bool hasWon, const std::string& title, std::uint32_t titleColour) {
    constexpr double TITLE_SIZE = 40, TITLE_TOP = 24, TITLE_WIDTH = 300;
    auto frame = factory.CreateImage(0, 0, hasWon ? "frame_victory" : "frame_defeat");
    auto label = factory.CreateLabelWithStyle(0, 0, cQuorvansUiConstants::LabelStyleHeaderKelmScot, Scale(TITLE_SIZE),
        {.fontColor = titleColour, .text = title}, {.hAlign = eKivoHAlign::CENTER, .top = Scale(TITLE_TOP), .vAlign = eKivoVAlign::TOP});
    cQuorvansKivoFactory::FitLabel(*label, Scale(TITLE_WIDTH));
    frame->AddChildComponent(label);
    return frame;
}
