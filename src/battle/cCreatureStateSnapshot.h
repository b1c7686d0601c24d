// A creature's values at one moment, compared at each state check to tell the screen what changed.
#pragma once
#include "names.h"
#include <vector>

struct cCreatureInst;

struct cCreatureStateDelta {
    eAbilities DeltaType;                                // HEALTH stands for the greatest health
    int DeltaValue;
};

struct cCreatureStateSnapshot {
    explicit cCreatureStateSnapshot(const cCreatureInst& creature);
    std::vector<cCreatureStateDelta> GetSnapshotDeltas(const cCreatureStateSnapshot& earlier) const;

    std::array<int, ABILITY_TEXTS.size()> Values{};      // by eAbilities
};
