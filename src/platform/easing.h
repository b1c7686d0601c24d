// Curves of movement, from 0 at the start to 1 at the end.
#pragma once
#include <functional>

namespace ui {

using Easing = std::function<double(double)>;

namespace ease {
double Linear(double);
double QuadIn(double);
double QuadOut(double);
double QuadInOut(double);
double CubicIn(double);
double CubicOut(double);
double CubicInOut(double);
double SineIn(double);
double SineOut(double);
double SineInOut(double);
double CircIn(double);
double ExpoOut(double);
Easing BackIn(double overshoot = 1.70158);
Easing BackOut(double overshoot = 1.70158);
Easing BackInOut(double overshoot = 1.70158);
Easing ElasticOut(double amplitude = 1, double period = 0.3);
}

}
