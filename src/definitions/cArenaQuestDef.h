// Arena quests: the server deals them into slots and makes them harder.
#pragma once
#include "json.h"
#include <vector>

struct cArenaQuestDef {
    explicit cArenaQuestDef(const cJson& object);
    int GetTotalGoldAtDifficulty(int difficulty) const;

    int QuestId = 0, QuestGroup = 0, QuestType = 0, BaseValue = 0;
    int TotalGold = 0;                                  // at difficulty 0
    cJson Param;
};

struct cArenaQuestSlotDef {
    explicit cArenaQuestSlotDef(const cJson& object);
    int SlotId = 0;
    int Ladder = 0, LadderRating = 0;                   // the rating there that unlocks the slot
    int CompletionRewardCurrencyType = 0, CompletionRewardCurrency = 0;
    std::vector<int> ViableQuests;
};

struct cArenaQuestDifficultyDef {
    explicit cArenaQuestDifficultyDef(const cJson& object);
    int StarCount = 0;
};
