#pragma once
#include "frame/scenedataBase.h"

struct scenedataHeroes : scenedataBase {
    explicit scenedataHeroes(int heroId = -1) : scenedataBase(true, true, true, false), HeroId(heroId) {}
    int HeroId;                                         // shown first; -1: the screen chooses
};
