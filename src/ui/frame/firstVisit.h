#pragma once
#include "cPlayerDataMgr.h"
#include "shortcuts.h"

// Whether the player sees something for the first time. His record is saved at once: a restart does not explain it again.
inline bool isFirstVisit(int viewedFlag) {
    if (player().GetFeatureFlag(viewedFlag) != 0) return false;
    player().SetFeatureFlag(viewedFlag, 1);
    player().SavePlayerData();
    return true;
}
