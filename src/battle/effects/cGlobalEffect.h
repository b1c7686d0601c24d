// A rule that belongs to the battle as a whole: for a number of turns, or for all of it.
#pragma once
#include "cBattleObjects.h"

struct cGlobalEffect : cBattleObjects {
    int TurnsLeft;                                       // start phases of either side, -1 permanent; at 0 it acts until the turn ends
    cGlobalEffect(int turnsLeft, eTeam team) : cBattleObjects(eKind::Effect, team), TurnsLeft(turnsLeft) {}
    void Effect_ThisStartTurn(eTeam, double) override { if (TurnsLeft > 0) --TurnsLeft; }
    virtual cGlobalEffect& Clone() const = 0;            // into the current memory
};

// For effects that are cloned as they are.
template<class T> struct cPlainEffect : cGlobalEffect {
    using cGlobalEffect::cGlobalEffect;
    cGlobalEffect& Clone() const override { return cBattleMemory::Current->New<T>(static_cast<const T&>(*this)); }
};
