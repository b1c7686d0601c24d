#include "cBattleMgr.h"

namespace {
std::size_t indexAt(double r, std::size_t count) { return std::size_t(r * double(count)); }
void discardCard(const cGearInst& gear) {
    if (!gear.GearDef.Token) manager().CurrentBattle().Player(gear.Team).DiscardPile.push_back(gear.GearDef.DefId);
}
} // namespace

void cGearMgr::CloneFrom(const cGearMgr& from) {
    for (std::size_t team = 0; team < mGear.size(); ++team) {
        mGear[team].reserve(from.mGear[team].size());
        for (const cGearInst* gear : from.mGear[team]) mGear[team].push_back(&gear->Clone());
    }
}

cGearInst* cGearMgr::Find(eTeam team, int instId) const {
    const auto& list = GetAllGearForTeam(team);
    const auto found = std::find_if(list.begin(), list.end(), [&](const cGearInst* gear) { return gear->InstId == instId; });
    return found == list.end() ? nullptr : *found;
}

cGearInst* cGearMgr::GetGearInst(eTeam team, int instId) {
    if (team == eTeam::None) {
        if (instId != -1) throw cGameError("Trying to get an invalid gear! Team:-1 InstId: " + std::to_string(instId));
        std::vector<eTeam> owners;
        for (eTeam side : TEAMS)
            if (!GetAllGearForTeam(side).empty()) owners.push_back(side);
        const double r{manager().GetRandomNumber()};
        team = owners.empty() ? eTeam::T0 : owners[indexAt(r, owners.size())];
    }
    const auto& list = GetAllGearForTeam(team);
    if (instId == -1) {
        const double r{manager().GetRandomNumber()};
        return list.empty() ? nullptr : list[indexAt(r, list.size())];
    }
    if (cGearInst* const gear = Find(team, instId)) return gear;
    throw cGameError("Trying to get an invalid gear!  Team: " + std::to_string(int(team)) + " InstId: " + std::to_string(instId));
}

void cGearMgr::AddGearInst(cGearInst& gear) {
    mGear.at(std::size_t(gear.Team)).push_back(&gear);
    manager().CurrentBattle().Changed();
    manager().Notify_GearEntered(gear);
}

void cGearMgr::Announce(cGearInst& gear, bool deathEffect) {            // it still stands in its list, and hears of its own end
    manager().Notify_GearDeath(gear);
    if (deathEffect && manager().Condition_CanDeathEffectsHappen(gear.GearDef, gear.Team)) gear.Effect_ThisDeath();
}

bool cGearMgr::Remove(const cGearInst& gear) {
    auto& list = mGear[std::size_t(gear.Team)];
    const auto place = std::find(list.begin(), list.end(), &gear);
    if (place == list.end()) return false;
    list.erase(place);
    manager().CurrentBattle().Changed();
    return true;
}

bool cGearMgr::DestroyGear(cGearInst& gear, bool discard, bool deathEffect) {
    if (!gear.IsInPlay()) return false;
    Announce(gear, deathEffect);
    if (Remove(gear) && discard) discardCard(gear);      // what heard of its end may have taken it away already
    return true;
}

bool cGearMgr::DestroyAllGear(eTeam team, bool discard, int minCost, int maxCost, bool deathEffect) {
    const auto& list = GetAllGearForTeam(team);
    if (list.empty()) return false;
    for (std::size_t i = 0; i < list.size();) {
        cGearInst& gear = *list[i];
        if (gear.ManaCost < minCost || gear.ManaCost > maxCost) {
            ++i;
            continue;
        }
        Announce(gear, deathEffect);
        i = std::min(i, std::size_t(std::find(list.begin(), list.end(), &gear) - list.begin()));
        if (Remove(gear) && discard) discardCard(gear);
    }
    return true;
}
