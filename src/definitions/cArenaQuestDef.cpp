#include "cArenaQuestDef.h"
#include "cDefDataMgr.h"
#include "cGlobals.h"
#include "cRecordReader.h"
#include "json.h"
#include <algorithm>
#include <cmath>

cArenaQuestDef::cArenaQuestDef(const cJson& object) {
    cRecordReader(object, "cArenaQuestDef")
        .Need("QuestId", QuestId)
        .Need("QuestGroup", QuestGroup)
        .Need("QuestType", QuestType)
        .Need("BaseValue", BaseValue)
        .Need("Param", Param)
        .May("TotalGold", TotalGold);
}

int cArenaQuestDef::GetTotalGoldAtDifficulty(int difficulty) const {
    const double growth = TotalGold * (cGlobals::GameData->ArenaQuestCoinsMultiplierPercent / 100.0);
    return TotalGold + std::max(difficulty, 0) * int(std::floor(growth + 0.5));
}

cArenaQuestSlotDef::cArenaQuestSlotDef(const cJson& object) {
    cRecordReader(object, "cArenaQuestSlotDef")
        .Need("SlotId", SlotId)
        .Need("Ladder", Ladder)
        .Need("LadderRating", LadderRating)
        .Need("CompletionRewardCurrencyType", CompletionRewardCurrencyType)
        .Need("CompletionRewardCurrency", CompletionRewardCurrency)
        .Need("ViableQuests", ViableQuests);
}

cArenaQuestDifficultyDef::cArenaQuestDifficultyDef(const cJson& object) {
    cRecordReader(object, "cArenaQuestDifficultyDef").Need("StarCount", StarCount);
}
