/*
 * Tells the heroes scene which hero to open with; by default the initial one.
 */
#pragma once
#include "cConstants.h"
#include "frame/scenedataBase.h"

struct scenedataHeroes : scenedataBase {
    explicit scenedataHeroes(int heroId = cConstants::INITIAL_HERO) : scenedataBase(true, true, true, false), HeroId(heroId) {}
    int HeroId;                                         // shown first
};
