/*
 * Declares a factory that builds widgets, positions them and gives them their shared options. A
 * creator takes a position, what the widget needs for itself, and last a cKivoOptions; the widget
 * then passes through AddComponent, which returns it with its own type once Place has put it into
 * the current container. CreateContainer differs: it adds to the target node and makes its result
 * the current container. Widgets built elsewhere can join through AddComponent in the same way.
 */
#pragma once
#include "cKivoCheckBox.h"
#include "cKivoContainer.h"
#include "cKivoGroup.h"
#include "cKivoHTabGroup.h"
#include "cKivoNinePieceImage.h"
#include "cKivoPagedGrid.h"
#include "cKivoProgressBar.h"
#include "cKivoRectangle.h"
#include "cKivoScrollbar.h"
#include "cKivoSmoothGrid.h"
#include "cKivoSmoothStrip.h"
#include "cKivoSwapGrid.h"
#include "cKivoSwf.h"
#include "cKivoThreeSliceImage.h"
#include "cKivoTooltipNineSlice.h"
#include "cKivoTouchGrid.h"

// How CreateImage fetches its picture. The scale counts for width and height alike, and
// bitmapFilter goes to the image widget, apart from the filters in cKivoOptions.
struct cCreateImageOptions {
    double bitmapDataScale = 1;
    std::optional<ui::Filter> bitmapFilter;
};

// CreateImageButton moves clickCB out of its own copy. The picture names are looked up as they
// stand, without the cut at a dot that CreateImage makes.
struct cCreateImageButtonOptions {
    double bitmapDataScale = 1;                         // of all its pictures
    std::optional<ui::Filter> bitmapFilter;
    cKivoCB clickCB;
    std::string imageNameHover, imageNameInactive;      // none: the button changes its colours
    bool isToggle = false, normalToggleHighlight = false;
};

// Makes widgets and puts them where they belong: into the container that it made last. First comes what a widget is, then
// what can be said of every one:
//     factory.CreateLabelWithStyle(0, 8, style, 24, {.text = title}, {.hAlign = eKivoHAlign::CENTER, .name = "title"});
class cKivoFactory {
public:
    // The target is kept by address and must outlive the calls to CreateContainer.
    explicit cKivoFactory(ui::Node& target) : mTarget(&target) {}
    virtual ~cKivoFactory() = default;

    // Adds a component, to the last container unless told otherwise, and says of it what can be said of every one.
    template <class T> ui::Ref<T> AddComponent(double x, double y, ui::Ref<T> component, const cKivoOptions& options = {}) {
        // component must not be null, as it is dereferenced here. The reference held by this call
        // keeps the widget alive while it is placed.
        Place(x, y, *component, options);
        return component;
    }
    // Can also be called for a component that was added by other means, as CreateContainer does.
    void CheckForGlobalOptions(cKivoComponent&, const cKivoOptions&);

    ui::Ref<cKivoContainer> CreateContainer(double x, double y, double width = 0, double height = 0, const cKivoOptions& = {});
    // The group lays the elements out in the order given; gap stands between two neighbours, not
    // before the first or after the last.
    ui::Ref<cKivoHGroup> CreateHGroup(double x, double y, cKivoGroup::cElements, double gap = 0, const cKivoOptions& = {});
    ui::Ref<cKivoVGroup> CreateVGroup(double x, double y, cKivoGroup::cElements, double gap = 0, const cKivoOptions& = {});
    ui::Ref<cKivoHTabGroup> CreateHTabGroup(double x, double y, double gap = 0, cKivoHTabGroup::cChangedCB = nullptr, const cKivoOptions& = {});

    ui::Ref<cKivoLabel> CreateLabel(double x, double y, const std::string& font, double size, cKivoLabelOptions = {}, const cKivoOptions& = {});
    // The style gives font and filters, the caller the size. A fontColor in the label options wins
    // over the style's colour.
    ui::Ref<cKivoLabel> CreateLabelWithStyle(double x, double y, const cKivoLabelStyleDef&, double size, cKivoLabelOptions = {},
                                             const cKivoOptions& = {});

    // imageName may carry an extension: it is cut off at the first dot.
    ui::Ref<cKivoImage> CreateImage(double x, double y, std::string_view imageName, const cCreateImageOptions& = {}, const cKivoOptions& = {});
    ui::Ref<cKivoImage> CreateImageFromBitmapData(double x, double y, ui::BitmapRef, std::optional<ui::Filter> = {}, const cKivoOptions& = {});
    ui::Ref<cKivoImage> CreateImageButton(double x, double y, const std::string& imageName, cCreateImageButtonOptions = {}, const cKivoOptions& = {});
    ui::Ref<cKivoThreeSliceImage> CreateThreeSliceImage(double x, double y, const cKivoThreeSliceDef&, double width, cKivoThreeSliceOptions = {},
                                                        const cKivoOptions& = {});
    ui::Ref<cKivoNineSliceImage> CreateNineSliceImage(double x, double y, const cKivoNineSliceDef&, double width, double height,
                                                      cKivoNineSliceOptions = {}, const cKivoOptions& = {});
    // The size comes before the def here, the reverse of CreateNineSliceImage.
    ui::Ref<cKivoNinePieceImage> CreateNinePieceImage(double x, double y, double width, double height, const cKivoNinePieceImageDef&,
                                                      const cKivoOptions& = {});

    ui::Ref<cKivoRectangle> CreateRectangle(double x, double y, double width, double height, const cKivoRectangleOptions& = {},
                                            const cKivoOptions& = {});
    ui::Ref<cKivoProgressBar> CreateProgressBar(double x, double y, const std::string& barImageName, double width, cKivoProgressBarOptions = {},
                                                const cKivoOptions& = {});
    ui::Ref<cKivoCheckBox> CreateCheckBox(double x, double y, ui::Ref<cKivoComponent> label, const std::string& checkImageName,
                                          cKivoCheckBox::cChangedCB = nullptr, const cKivoCheckBoxOptions& = {}, const cKivoOptions& = {});
    ui::Ref<cKivoSwf> CreateSwf(double x, double y, const std::string& source, bool autoplay = true, cKivoSwfOptions = {}, const cKivoOptions& = {});

    // The factory gives the scroll buttons of this grid and of the vertical one a drop shadow; it
    // does not do so for the grids declared after them.
    ui::Ref<cKivoHGrid> CreateHGrid(double x, double y, const cRendererClass&, cKivoRows data, int rows, int cols, cKivoHGridOptions = {},
                                    const cKivoOptions& = {});
    ui::Ref<cKivoVGrid> CreateVGrid(double x, double y, const cRendererClass&, cKivoRows data, int rows, int cols, cKivoVGridOptions = {},
                                    const cKivoOptions& = {});
    // The grid's options have no default, so a caller has to state them.
    ui::Ref<cKivoSwapGrid> CreateSwapGrid(double x, double y, const cRendererClass&, cKivoRows data, int rows, int cols, cKivoSwapGridOptions,
                                          const cKivoOptions& = {});
    // rows and cols stand before the renderers here, unlike in the grids above.
    ui::Ref<cKivoSmoothGrid> CreateSmoothGrid(double x, double y, int rows, int cols, const cRendererClass&, cKivoRows data,
                                              cKivoSmoothGridOptions = {}, const cKivoOptions& = {});
    ui::Ref<cKivoSmoothHGrid> CreateSmoothHGrid(double x, double y, int width, int height, const cRendererClass&, cKivoRows data,
                                                cKivoSmoothStripOptions = {}, const cKivoOptions& = {});
    ui::Ref<cKivoSmoothVGrid> CreateSmoothVGrid(double x, double y, int width, int height, const cRendererClass&, cKivoRows data,
                                                cKivoSmoothStripOptions = {}, const cKivoOptions& = {});
    ui::Ref<cKivoTouchGrid> CreateTouchGrid(double x, double y, double width, double height, int cols, const cRendererClass&, cKivoRows data,
                                            cKivoTouchGridOptions = {}, const cKivoOptions& = {});
    ui::Ref<cKivoScrollbar> CreateScrollbar(double x, double y, cKivoVGrid&, const cKivoNineSliceDef&, double sliderVerticalPadding = 0,
                                            const cKivoOptions& = {});

private:
    // The part of AddComponent that does not depend on the widget's type.
    void Place(double x, double y, cKivoComponent&, const cKivoOptions&);

    ui::Node* mTarget;
    // Empty until CreateContainer runs, and empty again once that container is destroyed.
    ui::Weak<cKivoContainer> mCurrentGroup;
};
