#pragma once
#include "geometry.h"

struct SDL_Window;

namespace ui {

// Of all displays together, as it is now. SDL asks X11 only when it starts; elsewhere it hears of changes itself, and this is always {}.
Point desktopSize(SDL_Window*);

}
