#include "cmpTileNote.h"

using Look = cQuorvansUiConstants;

void cmpTileNote::Show(const std::string& golden, const std::string& white) {
    visible = !golden.empty() || !white.empty();
    pointer = pointerChildren = false;                  // the tile below is what is tapped
    if (std::exchange(mShown, golden + "|" + white) == mShown) return;
    while (!Children().empty()) {
        const auto old = Children().back();
        old->Remove();
        old->CleanUp();
    }
    constexpr double MARGIN = 10, GAP = 7, ROUNDING = 26, MOST = 260;
    cQuorvansKivoFactory factory(*this);
    factory.CreateContainer(0, 0, Width(), Height());
    double right = MARGIN;
    const auto write = [&](const std::string& words, const cKivoLabelStyleDef& style, double size) {
        if (words.empty()) return;
        const auto label = factory.CreateLabelIn({right, 0, MOST - right, Height()}, style, size, {.text = words});
        right += label->Width() + GAP;
    };
    write(golden, Look::LabelStyleGoldKelmScot, 20);
    write(white, Look::LabelStyleHeaderKomika, 17);
    auto ground = ui::New<cKivoRectangle>(right - GAP + MARGIN, Height(), cKivoRectangleOptions{
        .ellipseHeight = ROUNDING, .ellipseWidth = ROUNDING, .fillAlpha = .6, .fillColor = 0x0E0A18, .outlineThickness = 0});
    Add(std::move(ground), 0);
}
