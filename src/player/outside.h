#pragma once
#include "cGlobals.h"
#include "iPlayerScreen.h"

// The screen, or one that shows nothing.
inline iPlayerScreen& playerScreen() {
    static iPlayerScreen none;
    return cGlobals::PlayerScreen ? *cGlobals::PlayerScreen : none;
}
