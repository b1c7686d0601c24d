#pragma once
#include "cGlobals.h"

// Runs the tutorials that the definitions describe step by step.
class cTutorialSequenceMgr {
public:
    bool IsTutorialInProgress() const { return false; }
    static bool IsRunning() { return cGlobals::TutorialSequenceMgr && cGlobals::TutorialSequenceMgr->IsTutorialInProgress(); }
};
