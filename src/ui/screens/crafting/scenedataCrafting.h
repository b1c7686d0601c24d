#pragma once
#include "frame/scenedataBase.h"

struct scenedataCrafting : scenedataBase {
    scenedataCrafting() : scenedataBase(true, true, true, false) {}
};
