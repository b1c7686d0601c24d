#include "rdrDropFromPack.h"

using Look = cQuorvansUiConstants;

rdrDropFromPack::rdrDropFromPack(const std::string& imageName, double scale, const cKivoLabelStyleDef& titleStyle, std::uint32_t titleColour, int amount)
    : cKivoContainer(Scale(RDR_WIDTH), Scale(RDR_HEIGHT)) {
    constexpr double PICTURE_MIDDLE = 90;
    cQuorvansKivoFactory factory(*this);
    factory.CreateContainer(0, 0, Width(), Height());
    factory.CreateRectangle(Scale(1.5), Scale(1.5), Scale(135), Scale(190),
        {.ellipseHeight = 20, .ellipseWidth = 20, .fillAlpha = .55, .fillColor = 0x0E0A18, .outlineColor = 0xD8A441, .outlineThickness = 1.5});
    factory.CreateLabelIn({0, Scale(6), Width(), Scale(36)}, titleStyle, Scale(30),
        {.fontColor = titleColour, .text = L("store_open_pack_bonus"), .textAlign = ui::TextStyle::Centre});
    auto picture = factory.CreateImage(0, 0, imageName, {.bitmapDataScale = Scale(scale)}, {.filters = {{Look::DropShadow}}, .hAlign = eKivoHAlign::CENTER});
    picture->y = Scale(PICTURE_MIDDLE) - picture->Height() / 2;
    if (amount > 1)
        factory.CreateLabelIn({Scale(78), Scale(114), Scale(52), Scale(32)}, Look::LabelStyleHeaderKelmScot, Scale(26),
            {.text = "x" + std::to_string(amount), .textAlign = ui::TextStyle::Right});
    factory.CreateLabelIn({Scale(4), Scale(146), Scale(131), Scale(42)}, Look::LabelStyleHeaderKelmScot, Scale(20),
        {.maxTextWidth = int(Scale(131)), .text = L(imageName + "_name"), .textAlign = ui::TextStyle::Centre, .verticalSpacing = Scale(-6)});
}
