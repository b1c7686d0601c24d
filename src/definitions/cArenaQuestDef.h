// Arena quests: the server deals them into slots and makes them harder.
#pragma once
#include "json.h"
#include <vector>

struct cArenaQuestDef {
    enum eType {
        QUEST_WINS_BATTLES = 1, QUEST_WINS_LADDERS, QUEST_PLAY_QUORVAN, QUEST_WINS_T1, QUEST_WINS_T2, QUEST_WINS_T3, QUEST_PLAY_HERO,
        QUEST_PLAY_CARDS, QUEST_PLAY_QUORVAN_CARDS, QUEST_PLAY_TYPE_CARDS, QUEST_FUN_DRAW_CARDS, QUEST_FUN_UNUSED, QUEST_FUN_RATING_GAIN,
        QUEST_FUN_QUICK, QUEST_FUN_EFFICIENT, QUEST_FUN_HEALING, QUEST_PLAY_HERO_QUORVAN_CARDS, QUEST_PLAY_ALLIANCE_CARDS, QUEST_WINS_PAUPER,
        QUEST_WINS_LIMITED, QUEST_WINS_SINGLETON, QUEST_PLAY_BATTLES, QUEST_FUN_MANA_GAIN, QUEST_FUN_DRAW_MASTERY, QUEST_FUN_KILL_CREATURES,
        QUEST_FUN_MANA_MASTERY, QUEST_FUN_HEALTH_GAIN, QUEST_FUN_REMOVE_CORPSES
    };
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
