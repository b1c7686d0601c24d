#include "rdrDropDownItem.h"
#include "cGameError.h"
#include "cKivoFactory.h"

rdrDropDownItem::rdrDropDownItem(cRendererArgs args) : rdrKivoBase(std::move(args)) {
    constexpr double PICTURE_WIDTH = 120, ABOVE_CENTRE = -2;
    const auto item = std::dynamic_pointer_cast<rDropDownItemData>(Data());
    if (!item) throw cGameError("Assert: rdrDropDownItem needs to be given a rDropDownItemData.");
    cKivoFactory factory(*this);
    factory.CreateContainer(0, 0, RDR_WIDTH, RDR_HEIGHT);
    auto image = factory.CreateImage(0, 0, item->ButtonImage, {.bitmapDataScale = RDR_WIDTH / PICTURE_WIDTH}, {.filters = {{cQuorvansUiConstants::DropShadow}}});
    image->AddChildComponent(factory.CreateLabel(0, 0, "Komika", 20,
        {.filters = {cKivoConstants::GetTextOutlineFilter(cQuorvansUiConstants::COLOR_BLACK, 1.5)}, .fontColor = item->FontColour,
         .maxTextWidth = int(RDR_WIDTH), .text = item->DisplayName, .textAlign = ui::TextStyle::Centre},
        {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER, .vCenter = ABOVE_CENTRE}));
    SetIsButton(true);
    MouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER;
    SetCustomClickCB(mMouseClickRendererCB);
    SetCustomMouseOverCB(mMouseOverRendererCB);
}
