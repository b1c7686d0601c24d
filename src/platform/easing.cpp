#include "easing.h"
#include <algorithm>
#include <cmath>
#include <numbers>

namespace ui::ease {

using std::numbers::pi;

// The same curve at both ends: half of the way each.
template <class Curve> static double atBothEnds(const Curve& in, double part) {
    return part < .5 ? in(part * 2) / 2 : 1 - in(2 - part * 2) / 2;
}

double Linear(double part) { return part; }
double QuadIn(double part) { return part * part; }
double QuadOut(double part) { return 1 - QuadIn(1 - part); }
double QuadInOut(double part) { return atBothEnds(QuadIn, part); }
double CubicIn(double part) { return part * part * part; }
double CubicOut(double part) { return 1 - CubicIn(1 - part); }
double CubicInOut(double part) { return atBothEnds(CubicIn, part); }
double SineIn(double part) { return 1 - std::cos(part * pi / 2); }
double SineOut(double part) { return std::sin(part * pi / 2); }
double SineInOut(double part) { return atBothEnds(SineIn, part); }
double CircIn(double part) { return 1 - std::sqrt(std::max(0., 1 - part * part)); }
double ExpoOut(double part) { return part >= 1 ? 1 : 1 - std::exp2(-10 * part); }

Easing BackIn(double overshoot) {
    return [overshoot](double part) { return part * part * ((overshoot + 1) * part - overshoot); };
}

Easing BackOut(double overshoot) {
    return [in = BackIn(overshoot)](double part) { return 1 - in(1 - part); };
}

Easing BackInOut(double overshoot) {
    constexpr double IN_HALF_THE_TIME = 1.525;          // keeps the overshoot as far as on a whole way
    return [in = BackIn(overshoot * IN_HALF_THE_TIME)](double part) { return atBothEnds(in, part); };
}

Easing ElasticOut(double amplitude, double period) {
    double height = std::max(amplitude, 1.), shift = period / (2 * pi) * std::asin(1 / height);
    return [=](double part) {
        return part >= 1 ? 1 : height * std::exp2(-10 * part) * std::sin((part - shift) * 2 * pi / period) + 1;
    };
}

}
