#include "rdrDropDownItem.h"
#include "cGameError.h"
#include "cQuorvansKivoFactory.h"

rdrDropDownItem::rdrDropDownItem(cRendererArgs args) : rdrKivoBase(std::move(args)) {
    constexpr double PICTURE_WIDTH = 120, ABOVE_CENTRE = -2, SIDES = 12;
    const auto item = std::dynamic_pointer_cast<rDropDownItemData>(Data());
    if (!item) throw cGameError("Assert: rdrDropDownItem needs to be given a rDropDownItemData.");
    cKivoFactory factory(*this);
    factory.CreateContainer(0, 0, RDR_WIDTH, RDR_HEIGHT);
    auto image = factory.CreateImage(0, 0, item->ButtonImage, {.bitmapDataScale = RDR_WIDTH / PICTURE_WIDTH}, {.filters = {{cQuorvansUiConstants::DropShadow}}});
    auto name = image->AddChildComponent(factory.CreateLabel(0, 0, "Komika", 20,
        {.filters = {cKivoConstants::GetTextOutlineFilter(cQuorvansUiConstants::COLOR_BLACK, 1.5)}, .fontColor = item->FontColour,
         .text = item->DisplayName}, {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER, .vCenter = ABOVE_CENTRE}));
    cQuorvansKivoFactory::FitLabel(*name, RDR_WIDTH - SIDES);
    SetIsButton(true);
    MouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER;
    SetCustomClickCB(mMouseClickRendererCB);
    SetCustomMouseOverCB(mMouseOverRendererCB);
}
