#include "cAchievementDef.h"
#include "cRecordReader.h"
#include "json.h"
#include "texts.h"

cAchievementDef::cAchievementDef(const cJson& object) {
    cRecordReader(object, "cAchievementDef")
        .Need("DefId", DefId)
        .Need("Enabled", Enabled)
        .Need("KeyToCheck", KeyToCheck)
        .Need("Compare", Compare)
        .Need("RequiredValue", RequiredValue)
        .Need("RewardCurrencyTwo", RewardCurrencyTwo)
        .May("OptionalParams", OptionalParams)
        .May("GameCenterId", GameCenterId);
}

std::string cAchievementDef::Name() const { return L("achievement_" + std::to_string(DefId) + "_name"); }
std::string cAchievementDef::Description() const { return L("achievement_" + std::to_string(DefId) + "_description"); }
