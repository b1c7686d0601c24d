#pragma once
#include "cKivoLabel.h"

// A text that rises from a point of its parent, fades, and is gone after two seconds.
class cScrollingText : public ui::Node {
public:
    cScrollingText(const std::string& text, double x, double y, std::uint32_t colour, std::uint32_t outline, double fontSize);
};

// Damage is red, healing, which is negative, green. The point is the middle of the number.
class cDamageText : public cScrollingText {
public:
    cDamageText(int amount, double x, double y);
};
