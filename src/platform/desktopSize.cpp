#include "desktopSize.h"
#include <SDL_syswm.h>

ui::Point ui::desktopSize(SDL_Window* window) {
    SDL_SysWMinfo system;
    SDL_VERSION(&system.version);
    if (!SDL_GetWindowWMInfo(window, &system) || system.subsystem != SDL_SYSWM_X11) return {};
    XWindowAttributes desktop;
    XGetWindowAttributes(system.info.x11.display, DefaultRootWindow(system.info.x11.display), &desktop);
    return {double(desktop.width), double(desktop.height)};
}
