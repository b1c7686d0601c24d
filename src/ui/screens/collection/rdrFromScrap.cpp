/*
 * Builds the small tiles that show a stone or an essence left by scrapping, with a picture, its
 * name below and its number at the lower right. The base constructor lays out all three from one
 * image name; the stone's constructor then adds a shadow and a tooltip to the finished picture.
 */
#include "rdrFromScrap.h"
#include "frame/cQuorvansKivoFactory.h"

using Look = cQuorvansUiConstants;

rdrFromScrap::rdrFromScrap(const std::string& imageName, double scale, int amount) : cKivoContainer(Scale(RDR_WIDTH), Scale(RDR_HEIGHT)) {
    constexpr double ABOVE_NAME = 26, RIGHT = 4;
    cQuorvansKivoFactory factory(*this);
    factory.CreateContainer(0, 0, Width(), Height());
    mPicture = factory.CreateImage(0, 0, imageName, {.bitmapDataScale = scale}, {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER});
    // The image name is also the text key: "stone_3" is written with the text "stone_3_name".
    const auto name = factory.CreateLabelWithStyle(0, 0, Look::LabelStyleBodyKomika, Scale(20), {.text = L(imageName + "_name")},
                                                   {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::BOTTOM});
    cQuorvansKivoFactory::FitLabel(*name, Width());
    // An amount of 0 or less hides the number, so "x0" is not shown.
    factory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, Scale(36), {.text = "x" + std::to_string(amount)},
        {.bottom = Scale(ABOVE_NAME), .hAlign = eKivoHAlign::RIGHT, .mouseEnabled = false, .right = Scale(RIGHT), .vAlign = eKivoVAlign::BOTTOM,
         .visible = amount > 0});
}

rdrStoneFromScrap::rdrStoneFromScrap(int id, int amount) : rdrFromScrap("stone_" + std::to_string(id), .75, amount) {
    mPicture->filters = {Look::DropShadow};
    mPicture->SetTooltip(cQuorvansKivoFactory::CreateCustomTooltip(L("stone_" + std::to_string(id) + "_description")));
}
