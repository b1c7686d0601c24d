// Gear enters and leaves play. A piece of gear is named by its side and its instance id.
#pragma once
#include "cCardBattle.h"

struct cCommandGearCreate {
    int DefId;
    eTeam Team;
    bool RunEnterEffect = true;
    cGearInst& Execute(cCardBattle& battle) const;
};

struct cCommandGearDestroy {
    eTeam Team;                                          // None: any side, with an id of -1
    int InstId;                                          // -1: a random one
    bool AddToDiscardPile = true;
    bool DestroyAll = false;                             // of that side or both, within the range of costs
    bool SelfDestroy = false;                            // nothing protects it
    int MinMana = 0, MaxMana = 99;
    bool RunDeathEffect = true;
    eTeam Execute(cCardBattle& battle) const;            // the side that lost one; None when nothing was destroyed, and for all
};

struct cCommandGearStealRandom {                         // the caster gets a copy, and the victim's own is destroyed
    eTeam CasterTeam;
    int MaxCost = -1;                                    // -1: any
    std::string_view Subtype = {};
    void Execute(cCardBattle& battle) const;
};

struct cCommandGearCopy {                                // a new one of the same card, with the same counters
    eTeam CasterTeam;
    const cGearInst& Gear;
    bool RunEnterEffect = false;
    cGearInst& Execute(cCardBattle& battle) const;
};

struct cCommandGearReturnGearToHand {                    // nothing protects it, and it has no death effect
    eTeam Team;
    int InstId;                                          // -1: a random one
    eTeam HandOf;
    cQuorvans ExcludedQuorvans = 0;                      // these stay
    void Execute(cCardBattle& battle) const;
};
