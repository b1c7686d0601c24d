#include "cScrollingText.h"
#include "frame/shortcuts.h"

cScrollingText::cScrollingText(const std::string& text, double atX, double atY, std::uint32_t colour, std::uint32_t outline, double fontSize) {
    constexpr double FIRST_RISE = 20, RISE = 85, SECONDS = 2, REST = SECONDS * (RISE - FIRST_RISE) / RISE;
    x = atX, y = atY;
    pointer = pointerChildren = false;
    Add(ui::New<cKivoLabel>("KelmScot", fontSize, cKivoLabelOptions{
        .filters = {cKivoConstants::GetTextOutlineFilter(outline)}, .fontColor = colour, .text = text}));

    timer().Animate(this, SECONDS).To<&Node::y>(atY - RISE).Ease(ui::ease::Linear).Done([this] {
        Remove();
        CleanUp();
    });
    timer().Animate(this, REST).To<&Node::alpha>(0).Delay(SECONDS - REST);
}

cDamageText::cDamageText(int amount, double x, double y)
    : cScrollingText(std::to_string(std::abs(amount)), x, y, amount < 0 ? 0x00FF00 : 0xFF0000, 0xFFFFFF, 60) {
    ui::Node& number = *Children().front();
    number.x = -number.Width() / 2;
    number.y = -number.Height() / 2;
}
