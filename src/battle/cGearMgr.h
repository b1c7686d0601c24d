// The gear in play, by side, in the order in which it entered, so always with rising ids. There may be any number.
#pragma once
#include "cGearInst.h"

class cGearMgr {
public:
    void CloneFrom(const cGearMgr& from);
    const cList<cGearInst*>& GetAllGearForTeam(eTeam team) const { return mGear.at(std::size_t(team)); }
    cGearInst* Find(eTeam team, int instId) const;       // null when that side has none of this id
    // Team or id -1 mean a random one: one draw each, also when there is nothing to pick (then null). Any other gear
    // that is not there is an error.
    cGearInst* GetGearInst(eTeam team, int instId);
    cGearInst* Next(eTeam team, int instId, int end) const {    // of a walk on which gear may come and go
        for (cGearInst* gear : mGear[std::size_t(team)])
            if (gear->InstId > instId) return gear->InstId < end ? gear : nullptr;
        return nullptr;
    }

    void AddGearInst(cGearInst& gear);                   // tells everybody; its own entry effect is the caller's
    bool DestroyGear(cGearInst& gear, bool discard = true, bool deathEffect = true);    // false when it had gone before
    // All whose cost lies in the range. False when the side had no gear at all.
    bool DestroyAllGear(eTeam team, bool discard = true, int minCost = 0, int maxCost = 99, bool deathEffect = true);

private:
    void Announce(cGearInst& gear, bool deathEffect);
    bool Remove(const cGearInst& gear);                  // false when it had gone before
    std::array<cList<cGearInst*>, 2> mGear;
};
