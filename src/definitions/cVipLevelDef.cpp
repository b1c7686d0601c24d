/*
 * Reads a level from its JSON record; RewardType is stored without a check of its value.
 */
#include "cVipLevelDef.h"
#include "cRecordReader.h"
#include "json.h"

cVipLevelDef::cVipLevelDef(const cJson& object) {
    cRecordReader(object, "cVipLevelDef")
        .Need("Level", Level)
        .Need("GemAmount", GemAmount)
        .Need("RewardType", RewardType)
        .Need("RewardAmount", RewardAmount)
        .Need("RewardDefId", RewardDefId);
}
