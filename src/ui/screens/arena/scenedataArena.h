#pragma once
#include "frame/scenedataBase.h"

struct scenedataArena : scenedataBase {
    scenedataArena() : scenedataBase(true, true, true, false) {}
};
