/*
 * Finds which flag stands for a tip or an option. A tip becomes the index of a mask and one bit
 * within it: abilities lie in masks 1 and 3, other tips in 0 and 2. A name that no table holds
 * gives nullopt, so callers must check the result.
 */
#include "playerNames.h"
#include "names.h"
#include <algorithm>

namespace {
static_assert(GAME_TIPS_ABILITIES_FLAGS_1.size() + GAME_TIPS_ABILITIES_FLAGS_2.size() == ALL_ABILITIES);

template<class T> std::optional<eGameTips::cPlace> placeIn(const T& tips, const typename T::value_type& tip, std::size_t mask) {
    const auto found = std::ranges::find(tips, tip);
    if (found == tips.end()) return std::nullopt;
    // The position in the table is the bit: the fourth tip gives 1 << 3, which is 8. Reordering a
    // table therefore changes what flags already set mean.
    return eGameTips::cPlace{mask, std::int32_t(1u << (found - tips.begin()))};
}
}

std::optional<eGameTips::cPlace> eGameTips::PlaceOf(std::string_view tip) {
    if (tip.starts_with(ABILITY_SEEN_PREFIX)) {
        const eAbilities ability = abilityFromText(tip.substr(ABILITY_SEEN_PREFIX.size()));
        const auto place = placeIn(GAME_TIPS_ABILITIES_FLAGS_1, ability, 1);
        return place ? place : placeIn(GAME_TIPS_ABILITIES_FLAGS_2, ability, 3);
    }
    const auto place = placeIn(BASIC_GAME_TIPS, tip, 0);
    return place ? place : placeIn(WORLD_MAP_TIPS, tip, 2);
}

std::optional<int> eOptions::FeatureFlagOf(std::string_view option) {
    constexpr std::pair<std::string_view, int> flags[]{
        {MUSIC, eFeatureFlags::OPTION_MUSIC}, {SOUND, eFeatureFlags::OPTION_SOUND}, {TOOLTIPS, eFeatureFlags::OPTION_TOOLTIPS},
        {EFFECTS, eFeatureFlags::OPTION_EFFECTS}, {FOILS, eFeatureFlags::OPTION_FOILS}, {SPEED, eFeatureFlags::OPTION_SPEED},
        {CASTING_MODE, eFeatureFlags::BATTLE_CASTING_MODE}};
    for (const auto& [name, flag] : flags)
        if (name == option) return flag;
    return std::nullopt;
}
