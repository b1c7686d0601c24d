#include "cCreatureStateSnapshot.h"
#include "cCreatureInst.h"

cCreatureStateSnapshot::cCreatureStateSnapshot(const cCreatureInst& creature) {
    std::ranges::copy(creature.AbilityValues(), Values.begin());
    Values[std::size_t(HEALTH)] = creature.MaxHealth();
    Values[std::size_t(ATTACK)] = creature.Attack();
    Values[std::size_t(MANACOST)] = creature.ManaCost;
}

std::vector<cCreatureStateDelta> cCreatureStateSnapshot::GetSnapshotDeltas(const cCreatureStateSnapshot& earlier) const {
    std::vector<cCreatureStateDelta> changes;
    for (std::size_t i = 0; i < Values.size(); ++i)
        if (const int change = Values[i] - earlier.Values[i]) changes.push_back({eAbilities(i), change});
    return changes;
}
