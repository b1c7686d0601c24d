#pragma once
#include "frame/scenedataBase.h"

struct scenedataSkirmish : scenedataBase {
    scenedataSkirmish() : scenedataBase(true, true) {}
};
