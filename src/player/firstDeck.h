// What the first lesson leaves behind.
#pragma once
#include <map>
#include <memory>

struct cDeckDef;
class cPlayerDataMgr;

std::map<int, std::shared_ptr<cDeckDef>> firstDecks();   // by slot
void finishFirstLesson(cPlayerDataMgr& player);          // with a complete deck, whatever the lessons have left of it. Does not save
