#pragma once
#include "frame/scenedataBase.h"

struct scenedataTournament : scenedataBase {            // the list of tournaments; a running one has a scene of its own
    scenedataTournament() : scenedataBase(true, true, true, false) {}
};
