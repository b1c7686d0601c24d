// Which creatures an effect reaches: an area around a slot or of a side, and what they must be.
//
//   Here()                                    the creature in that slot
//   {ADJACENT, Here()}                        its neighbours
//   {RANDOMFROMTEAM, Enemy()}                 one of the enemy's
//   {ALL}                                     everybody
//   {TEAM, Own(), setOf({DARK}), isFlying}    own dark creatures that fly
#pragma once
#include "names.h"
#include <functional>

struct cCreatureInst;
using cCreatureFilter = std::function<bool(const cCreatureInst&)>;

struct cTargets {
    cTargets(cSlotPos at) : At(at) {}                    // not explicit: a slot stands for the creature in it
    cTargets(eAreaOfEffect area, cSlotPos at, cQuorvans only = ALL_QUORVANS, cCreatureFilter filter = nullptr)
        : Area(area), At(at), Only(only), Filter(std::move(filter)) {}
    cTargets(eAreaOfEffect area, eTeam team = eTeam::None, cQuorvans only = ALL_QUORVANS, cCreatureFilter filter = nullptr)
        : cTargets(area, cSlotPos{team, -1}, only, std::move(filter)) {}

    eAreaOfEffect Area = SINGLETARGET;
    cSlotPos At;
    cQuorvans Only = ALL_QUORVANS;
    cCreatureFilter Filter;
};
