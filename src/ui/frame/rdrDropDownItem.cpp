#include "rdrDropDownItem.h"
#include "cGameError.h"
#include "cQuorvansKivoFactory.h"
#include "listTools.h"

rdrDropDownItem::rdrDropDownItem(cRendererArgs args, double width) : rdrKivoBase(std::move(args)), mWidth(width) {
    constexpr double ABOVE_CENTRE = -2, SIDES = 12;
    const auto item = std::dynamic_pointer_cast<rDropDownItemData>(Data());
    if (!item) throw cGameError("Assert: rdrDropDownItem needs to be given a rDropDownItemData.");
    cKivoFactory factory(*this);
    factory.CreateContainer(0, 0, mWidth, RDR_HEIGHT);
    auto image = factory.CreateImage(0, 0, item->ButtonImage, {.bitmapDataScale = mWidth / pictureWidth(item->ButtonImage)}, {.filters = {{cQuorvansUiConstants::DropShadow}}});
    auto name = image->AddChildComponent(factory.CreateLabel(0, 0, "Komika", 20,
        {.filters = {cKivoConstants::GetTextOutlineFilter(cQuorvansUiConstants::COLOR_BLACK, 1.5)}, .fontColor = item->FontColour,
         .text = item->DisplayName}, {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER, .vCenter = ABOVE_CENTRE}));
    cQuorvansKivoFactory::FitLabel(*name, mWidth - SIDES);
    SetIsButton(true);
    MouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER;
    SetCustomClickCB(mMouseClickRendererCB);
    SetCustomMouseOverCB(mMouseOverRendererCB);
}
