// Decks that the server builds: for whoever has saved none in time, and for companions.
#pragma once
#include "cDeckDef.h"
#include "cDeckRules.h"

std::vector<int> buildDeck(const cDeckRules& rules, int hero, std::vector<int> pool);
cDeckDef buildOwnDeck(const cDeckRules& rules);         // of one faction, led by a hero of it
int bestCard(const std::vector<int>& cards);            // for who does not choose in a draft
