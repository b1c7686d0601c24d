// What the lists of a tournament have in common.
#pragma once
#include "cKivoTouchGrid.h"

// Shows rows in a list that is made when it is first needed. Later ones take the place of those before, and the list stays where the
// player has scrolled to.
struct cListPlace { double X, Y, Rows, Gap, SliderOffset; };            // as many rows as can be seen at once
template<class Renderer> void showRowsIn(ui::Ref<cKivoTouchGrid>& list, cKivoContainer& panel, const cListPlace& place, std::vector<cKivoRow> rows) {
    constexpr double WIDTH = Renderer::RDR_WIDTH, HEIGHT = Renderer::RDR_HEIGHT;
    const double pitch = HEIGHT + place.Gap, height = place.Rows * pitch - place.Gap;
    const auto seen = std::min(rows.size(), std::size_t(std::ceil(height / pitch)) + 1);
    if (list && list->VisibleChildren().size() >= seen) {
        *list->AllData() = std::move(rows);
        return list->ApplyFilterAndSortFunctions();
    }
    discard(list);
    const cKivoTouchGridOptions options{.showSlider = double(rows.size()) > place.Rows, .sliderOffset = Scale(place.SliderOffset), .vGap = Scale(place.Gap)};
    list = panel.AddChildComponent(ui::New<cKivoTouchGrid>(Scale(WIDTH), Scale(height), 1, RendererClass<Renderer>(),
                                                           std::make_shared<std::vector<cKivoRow>>(std::move(rows)), options));
    list->x = Scale(place.X), list->y = Scale(place.Y);
}

// Colours the paper of a row, as a glass of that colour would.
inline void tintPaper(ui::Node& paper, std::uint32_t colour) {
    const auto part = [colour](int shift) { return float(colour >> shift & 0xFF) / 255; };
    paper.colour.mul = {part(16), part(8), part(0), 1};
}
