// The factory's lists.
#include "cKivoFactory.h"

// Gives buttons the shared drop shadow in place of any filters they had. Null entries are skipped,
// so a grid need not have every button. The list holds references, so the change reaches the
// grid's own buttons.
static void shade(std::initializer_list<ui::Ref<cKivoImageBase>> buttons) {
    for (auto& button : buttons)
        if (button) button->filters = {cKivoConstants::DropShadow()};
}

ui::Ref<cKivoHGrid> cKivoFactory::CreateHGrid(double x, double y, const cRendererClass& renderers, cKivoRows data, int rows, int cols,
                                              cKivoHGridOptions grid, const cKivoOptions& options) {
    auto made = ui::New<cKivoHGrid>(renderers, std::move(data), rows, cols, std::move(grid));
    // Has to follow the constructor, which provides the buttons. Filters in options are set on the
    // grid itself, later in Place, and leave those of the buttons as they are.
    shade({made->LeftOneButton(), made->RightOneButton(), made->LeftOnePageButton(), made->RightOnePageButton()});
    return AddComponent(x, y, std::move(made), options);
}

ui::Ref<cKivoVGrid> cKivoFactory::CreateVGrid(double x, double y, const cRendererClass& renderers, cKivoRows data, int rows, int cols,
                                              cKivoVGridOptions grid, const cKivoOptions& options) {
    auto made = ui::New<cKivoVGrid>(renderers, std::move(data), rows, cols, std::move(grid));
    // The counterpart of the list in CreateHGrid. A further button of cKivoVGrid would get no
    // shadow from here unless it is named in this list.
    shade({made->UpOneButton(), made->DownOneButton(), made->UpOnePageButton(), made->DownOnePageButton()});
    return AddComponent(x, y, std::move(made), options);
}

// No buttons are shaded here, so any shadow has to come from the grid or its options.
ui::Ref<cKivoSwapGrid> cKivoFactory::CreateSwapGrid(double x, double y, const cRendererClass& renderers, cKivoRows data, int rows, int cols,
                                                    cKivoSwapGridOptions grid, const cKivoOptions& options) {
    return AddComponent(x, y, ui::New<cKivoSwapGrid>(renderers, std::move(data), rows, cols, std::move(grid)), options);
}

ui::Ref<cKivoSmoothGrid> cKivoFactory::CreateSmoothGrid(double x, double y, int rows, int cols, const cRendererClass& renderers, cKivoRows data,
                                                        cKivoSmoothGridOptions grid, const cKivoOptions& options) {
    // The constructor takes the renderers first, this method rows and cols. Both counts are ints,
    // so swapping them would compile unnoticed.
    return AddComponent(x, y, ui::New<cKivoSmoothGrid>(renderers, std::move(data), rows, cols, std::move(grid)), options);
}

// width and height are whole numbers here, so a fractional argument loses its fraction on the way
// in: 99.5 arrives as 99.
ui::Ref<cKivoSmoothHGrid> cKivoFactory::CreateSmoothHGrid(double x, double y, int width, int height, const cRendererClass& renderers,
                                                          cKivoRows data, cKivoSmoothStripOptions strip, const cKivoOptions& options) {
    return AddComponent(x, y, ui::New<cKivoSmoothHGrid>(width, height, renderers, std::move(data), std::move(strip)), options);
}

ui::Ref<cKivoSmoothVGrid> cKivoFactory::CreateSmoothVGrid(double x, double y, int width, int height, const cRendererClass& renderers,
                                                          cKivoRows data, cKivoSmoothStripOptions strip, const cKivoOptions& options) {
    return AddComponent(x, y, ui::New<cKivoSmoothVGrid>(width, height, renderers, std::move(data), std::move(strip)), options);
}

// Takes a size and a number of columns but no number of rows, unlike CreateSmoothGrid.
ui::Ref<cKivoTouchGrid> cKivoFactory::CreateTouchGrid(double x, double y, double width, double height, int cols, const cRendererClass& renderers,
                                                      cKivoRows data, cKivoTouchGridOptions grid, const cKivoOptions& options) {
    return AddComponent(x, y, ui::New<cKivoTouchGrid>(width, height, cols, renderers, std::move(data), std::move(grid)), options);
}

ui::Ref<cKivoScrollbar> cKivoFactory::CreateScrollbar(double x, double y, cKivoVGrid& grid, const cKivoNineSliceDef& back,
                                                      double sliderVerticalPadding, const cKivoOptions& options) {
    // The scrollbar goes into the current container, which need not be the one that holds the
    // grid.
    return AddComponent(x, y, ui::New<cKivoScrollbar>(grid, back, sliderVerticalPadding), options);
}
