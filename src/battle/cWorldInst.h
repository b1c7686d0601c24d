// The world card: at most one is in play, and it changes the rules for both sides.
#pragma once
#include "cBattleObjects.h"

struct cWorldInst : cBattleObjects {
    cWorldInst() : cBattleObjects(eKind::World) {}
    static cWorldInst& GetSpecificWorldInst(const cCardDef& card, eTeam playedBy);      // its class, or a plain one
    cWorldInst& Clone() const;                           // into the current memory

    const cWorldCardDef& WorldDef = static_cast<const cWorldCardDef&>(*Card);
    int TurnsLeft = WorldDef.TurnDuration;               // start phases of either side
    bool UsedTurnEffect = false;                         // the screen flashes the card and clears this

    void Effect_ThisStartTurn(eTeam, double) override { --TurnsLeft; }  // overrides call it, or the card never leaves
    void NotifyUsedTurnEffect() { UsedTurnEffect = true; }
    std::string toString() const;                        // its part of the state text
};
