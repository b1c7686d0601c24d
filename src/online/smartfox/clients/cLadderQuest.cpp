#include "cLadderQuest.h"
#include "cArenaQuestDef.h"
#include "cDefDataMgr.h"
#include "cGameError.h"
#include "names.h"
#include "texts.h"

cLadderQuest::cLadderQuest(const cJson& row)
    : QuestId(asInt(member(row, 0))), TargetValue(asInt(member(row, 1))), ProgressValue(asInt(member(row, 2))), Parameter(asInt(member(row, 3))),
      DifficultyIndex(asInt(member(row, 4))), CoinPool(asInt(member(row, 5))), GemPool(asInt(member(row, 6))),
      UpdatedTimestamp(asInt(member(row, 7))), IsUnlocked(asFlag(member(row, 8))) {}

static std::string nameIn(const char* prefix, int number) { return L(prefix + std::to_string(number) + "_name"); }

std::string cLadderQuest::DescriptionLocalized() const {
    const cArenaQuestDef* quest = cGlobals::GameData->GetArenaQuestDef(QuestId);
    const int type = quest ? quest->QuestType : 0;
    if (type < QUEST_WINS_BATTLES || type > QUEST_FUN_REMOVE_CORPSES) throw cGameError("Unknown arena quest type.", {{"questType", type}});
    if (type == QUEST_FUN_UNUSED) return "";

    std::string text = L("arena_quest_" + std::to_string(type) + "_description");
    const cDefDataMgr& data = *cGlobals::GameData;
    if (type == QUEST_FUN_DRAW_MASTERY) text = replaceFirst(text, "[masteryValue]", std::to_string(data.ArenaQuestDrawMasteryMinValue));
    if (type == QUEST_FUN_MANA_MASTERY) text = replaceFirst(text, "[masteryValue]", std::to_string(data.ArenaQuestManaMasteryMinValue));
    text = replaceFirst(text, "[target]", std::to_string(TargetValue));
    const auto with = [&text](const std::string& parameter) { return replaceFirst(text, "[param]", parameter); };
    switch (type) {
    case QUEST_WINS_LADDERS: case QUEST_WINS_T1: case QUEST_WINS_T2: case QUEST_WINS_T3: case QUEST_FUN_RATING_GAIN:
    case QUEST_WINS_PAUPER: case QUEST_WINS_LIMITED: case QUEST_WINS_SINGLETON: return with(nameIn("ladder_", Parameter));
    case QUEST_PLAY_BATTLES: return with(Parameter == -1 ? L("any") : nameIn("ladder_", Parameter));
    case QUEST_PLAY_QUORVAN: case QUEST_PLAY_QUORVAN_CARDS: return with(L("quorvan_name_" + toLower(std::string(textOf(eQuorvans(Parameter))))));
    case QUEST_PLAY_HERO: return with(nameIn("hero_", Parameter));
    case QUEST_PLAY_TYPE_CARDS: return with(L("cardtype_" + toLower(std::string(textOf(eCardType(Parameter))))));
    case QUEST_FUN_QUICK: case QUEST_FUN_EFFICIENT: case QUEST_FUN_HEALING: return with(std::to_string(Parameter));
    default: return text;
    }
}
