// The six slots of a battle, always walked in the order of At: side 0 first, then by number.
#pragma once
#include "cCreatureSlotInst.h"
#include <span>

class cCreatureSlotMgr {
public:
    cCreatureSlotMgr();
    void CloneFrom(const cCreatureSlotMgr& from);

    cCreatureSlotInst& GetCreatureSlot(cSlotPos at) { return mSlots.at(Index(at)); }        // checked: cards make mistakes
    const cCreatureSlotInst& GetCreatureSlot(cSlotPos at) const { return mSlots.at(Index(at)); }
    cCreatureSlotInst& GetOppositeSlot(cSlotPos at) { return GetCreatureSlot({otherTeam(at.Team), at.Slot}); }
    const cCreatureSlotInst& GetOppositeSlot(cSlotPos at) const { return GetCreatureSlot({otherTeam(at.Team), at.Slot}); }
    std::span<cCreatureSlotInst> GetAllSlots() { return mSlots; }
    std::span<const cCreatureSlotInst> GetAllSlots() const { return mSlots; }
    // None: all six. Any other value than a side is an error.
    std::span<cCreatureSlotInst> GetTeamSlots(eTeam team);
    std::span<const cCreatureSlotInst> GetTeamSlots(eTeam team) const;
    cCreatureInst* GetCreatureByInstId(int instId) const;       // living ones only

    void CheckCorpses();
    void CreatureAbilityPreEffects(eTeam team, double turn);
    void CreatureAbilityPostEffect(eTeam team, double turn);
    struct cSettled {
        bool HasDied = false, HasChanged = false;        // somebody, and anything at all
    };
    cSettled CheckState();                               // one settling pass

private:
    static std::size_t Index(cSlotPos at) {
        return at.Slot >= 0 && at.Slot < CREATURE_SLOTS ? std::size_t(int(at.Team) * CREATURE_SLOTS + at.Slot) : ~std::size_t{};
    }
    std::array<cCreatureSlotInst, 2 * CREATURE_SLOTS> mSlots;
};
