// The factory's pictures and small widgets.
#include "cKivoFactory.h"
#include "cResourceMgr.h"
#include "sources.h"

// Uses one factor for both axes, so that the picture keeps its proportions.
static ui::BitmapRef findBitmap(std::string_view name, double scale) {
    return cResourceMgr::GetInstance().getBitmapAssetScaled(std::string(name), scale, scale);
}

// Cuts the name at its first dot: coin.png becomes coin, and panel.old.png becomes panel. Without
// a dot, find gives npos and substr keeps the whole name.
ui::Ref<cKivoImage> cKivoFactory::CreateImage(double x, double y, std::string_view imageName, const cCreateImageOptions& image,
                                              const cKivoOptions& options) {
    return CreateImageFromBitmapData(x, y, findBitmap(imageName.substr(0, imageName.find('.')), image.bitmapDataScale), image.bitmapFilter,
                                     options);
}

// Takes a bitmap that is already at hand, so no scale applies. filter travels as the image's
// bitmapFilter, while options.filters are set on the component later, in CheckForGlobalOptions.
ui::Ref<cKivoImage> cKivoFactory::CreateImageFromBitmapData(double x, double y, ui::BitmapRef bitmap, std::optional<ui::Filter> filter,
                                                            const cKivoOptions& options) {
    return AddComponent(x, y, ui::New<cKivoImage>(std::move(bitmap), cKivoImageOptions{.bitmapFilter = filter}), options);
}

ui::Ref<cKivoImage> cKivoFactory::CreateImageButton(double x, double y, const std::string& imageName, cCreateImageButtonOptions button,
                                                    const cKivoOptions& options) {
    // One scale for the normal, hover and inactive pictures, so that their sizes keep their
    // relation when the state changes.
    const double scale = button.bitmapDataScale;
    // isButton is set whether or not there is a clickCB. The fields are named in the order of
    // their declaration, as designated initialisers demand.
    cKivoImageOptions image{.bitmapFilter = button.bitmapFilter, .clickCB = std::move(button.clickCB),
                            .hoverBitmap = findBitmap(button.imageNameHover, scale),
                            .inactiveBitmap = findBitmap(button.imageNameInactive, scale),
                            .isButton = true, .isToggle = button.isToggle, .normalToggleHighlight = button.normalToggleHighlight};
    return AddComponent(x, y, ui::New<cKivoImage>(findBitmap(imageName, scale), std::move(image)), options);
}

// Takes a width but no height, unlike the nine-slice version.
ui::Ref<cKivoThreeSliceImage> cKivoFactory::CreateThreeSliceImage(double x, double y, const cKivoThreeSliceDef& def, double width,
                                                                  cKivoThreeSliceOptions image, const cKivoOptions& options) {
    return AddComponent(x, y, ui::New<cKivoThreeSliceImage>(def, width, std::move(image)), options);
}

ui::Ref<cKivoNineSliceImage> cKivoFactory::CreateNineSliceImage(double x, double y, const cKivoNineSliceDef& def, double width, double height,
                                                                cKivoNineSliceOptions image, const cKivoOptions& options) {
    return AddComponent(x, y, ui::New<cKivoNineSliceImage>(def, width, height, std::move(image)), options);
}

ui::Ref<cKivoNinePieceImage> cKivoFactory::CreateNinePieceImage(double x, double y, double width, double height,
                                                                const cKivoNinePieceImageDef& def, const cKivoOptions& options) {
    // The constructor wants the def first, while this method takes the size first.
    return AddComponent(x, y, ui::New<cKivoNinePieceImage>(def, width, height), options);
}

// look describes the rectangle itself; name, alpha, alignment and the like stay in options.
ui::Ref<cKivoRectangle> cKivoFactory::CreateRectangle(double x, double y, double width, double height, const cKivoRectangleOptions& look,
                                                      const cKivoOptions& options) {
    return AddComponent(x, y, ui::New<cKivoRectangle>(width, height, look), options);
}

ui::Ref<cKivoProgressBar> cKivoFactory::CreateProgressBar(double x, double y, const std::string& barImageName, double width,
                                                          cKivoProgressBarOptions bar, const cKivoOptions& options) {
    // The picture comes from SourceBitmap, not from findBitmap, so neither a scale nor the cut at
    // a dot applies to barImageName.
    return AddComponent(x, y, ui::New<cKivoProgressBar>(*SourceBitmap(barImageName), width, std::move(bar)), options);
}

// The label is a component made beforehand and handed to the check box; what this call places in
// the current container is the check box.
ui::Ref<cKivoCheckBox> cKivoFactory::CreateCheckBox(double x, double y, ui::Ref<cKivoComponent> label, const std::string& checkImageName,
                                                    cKivoCheckBox::cChangedCB changedCB, const cKivoCheckBoxOptions& box,
                                                    const cKivoOptions& options) {
    return AddComponent(x, y, ui::New<cKivoCheckBox>(std::move(label), checkImageName, std::move(changedCB), box), options);
}

// source is passed on as a string, so finding the clip is left to cKivoSwf. Its constructor learns
// of autoplay before the clip has a parent or its shared options.
ui::Ref<cKivoSwf> cKivoFactory::CreateSwf(double x, double y, const std::string& source, bool autoplay, cKivoSwfOptions clip,
                                          const cKivoOptions& options) {
    return AddComponent(x, y, ui::New<cKivoSwf>(source, autoplay, std::move(clip)), options);
}
