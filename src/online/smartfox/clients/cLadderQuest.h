#pragma once
#include "cArenaQuestDef.h"

// What an arena asks of the player for a day. The server deals these into slots, counts and pays.
struct cLadderQuest {
    using enum cArenaQuestDef::eType;
    explicit cLadderQuest(const cJson& row);
    std::string DescriptionLocalized() const;
    bool IsComplete() const { return ProgressValue >= TargetValue; }
    bool IsFinished() const { return IsComplete() && CoinPool == 0 && GemPool == 0; }      // and its reward collected

    int QuestId, TargetValue, ProgressValue;
    int Parameter;                                      // a ladder, faction, hero, card kind or number, by the kind of quest; -1: any
    int DifficultyIndex, CoinPool, GemPool;             // the pools are still to be paid
    std::int64_t UpdatedTimestamp;
    bool IsUnlocked;
};
