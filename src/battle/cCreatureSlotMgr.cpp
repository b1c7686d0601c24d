#include "cCreatureSlotMgr.h"
#include "cCreatureInst.h"
#include "cGameError.h"

cCreatureSlotMgr::cCreatureSlotMgr() {
    for (eTeam team : TEAMS)
        for (int slot = 0; slot < CREATURE_SLOTS; ++slot) mSlots[Index({team, slot})].At = {team, slot};
}

void cCreatureSlotMgr::CloneFrom(const cCreatureSlotMgr& from) {
    for (std::size_t i = 0; i < mSlots.size(); ++i) mSlots[i].CloneFrom(from.mSlots[i]);
}

static std::pair<std::size_t, std::size_t> range(eTeam team) {          // first and count
    switch (team) {
    case eTeam::None: return {0, 2 * CREATURE_SLOTS};
    case eTeam::T0: return {0, CREATURE_SLOTS};
    case eTeam::T1: return {CREATURE_SLOTS, CREATURE_SLOTS};
    }
    throw cGameError("There are no slots for team " + std::to_string(int(team)));
}
std::span<cCreatureSlotInst> cCreatureSlotMgr::GetTeamSlots(eTeam team) {
    const auto [first, count] = range(team);
    return std::span(mSlots).subspan(first, count);
}
std::span<const cCreatureSlotInst> cCreatureSlotMgr::GetTeamSlots(eTeam team) const {
    const auto [first, count] = range(team);
    return std::span(mSlots).subspan(first, count);
}

cCreatureInst* cCreatureSlotMgr::GetCreatureByInstId(int instId) const {
    for (const cCreatureSlotInst& slot : mSlots)
        if (slot.HasLiving() && slot.Creature()->InstId == instId) return slot.Creature();
    return nullptr;
}

void cCreatureSlotMgr::CheckCorpses() {
    for (cCreatureSlotInst& slot : mSlots) slot.CheckCorpse();
}

void cCreatureSlotMgr::CreatureAbilityPreEffects(eTeam team, double turn) {
    for (cCreatureSlotInst& slot : mSlots)
        if (slot.Creature()) slot.Creature()->CreatureAbilityPreEffect(team, turn);
}

void cCreatureSlotMgr::CreatureAbilityPostEffect(eTeam team, double turn) {
    for (cCreatureSlotInst& slot : mSlots) {
        slot.IsCurrentAITarget = false;
        if (slot.Creature()) slot.Creature()->CreatureAbilityPostEffect(team, turn);
    }
}

cCreatureSlotMgr::cSettled cCreatureSlotMgr::CheckState() {
    cSettled settled;
    for (cCreatureSlotInst& slot : mSlots)
        if (slot.Creature() && slot.Creature()->HasJustDied()) settled.HasDied |= slot.DoDeathEffects();
    for (cCreatureSlotInst& slot : mSlots)
        if (slot.Creature()) settled.HasChanged |= slot.CheckState();
    return settled;
}
