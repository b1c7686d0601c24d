#include "cBattleReward.h"
#include "cGameError.h"
#include "json.h"
#include "texts.h"
#include <array>

cBattleReward cBattleReward::FromConfig(const cJson& config) {
    constexpr std::array<std::pair<std::string_view, eType>, 7> types{{{"coins", TYPE_COINS}, {"gems", TYPE_GEMS},
        {"card", TYPE_CARD}, {"stone", TYPE_STONE}, {"essence", TYPE_ESSENCE}, {"energy", TYPE_ENERGY}, {"pack", TYPE_PACK}}};
    const std::string text = asText(member(config, "Type"));
    for (const auto& [name, type] : types)
        if (name == toLower(text)) return {type, asInt(member(config, "DefId")), asInt(member(config, "Amount"))};
    throw cGameError("CANT CREATE BATTLE REWARD WITH TYPE: " + text);
}

cBattleReward cBattleReward::FromArray(const cJson& array) {
    const auto at = [&](std::size_t i) { return i < array.size() ? asInt(array[i]) : 0; };
    return {at(0), at(1), at(2)};
}
