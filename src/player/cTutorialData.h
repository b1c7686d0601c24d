// How far the guided tutorials have come. The server keeps it; a login and the replies to tutorial calls bring it.
#pragma once
#include "json.h"

struct cTutorialData {
    explicit cTutorialData(const cJson& saved)
        : ActiveTutorialId(asInt(member(saved, 0))), ActiveTutorialProgress(asInt(member(saved, 1))),
          CompletedTutorials(asInts(member(saved, 2))) {}

    int ActiveTutorialId;                               // -1 for none
    int ActiveTutorialProgress;                         // the step reached in it
    std::vector<int> CompletedTutorials;
};
