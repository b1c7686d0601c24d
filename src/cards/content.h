// The packed content of the game, and decks of it that are ready to fight: for tools, tests and benchmarks.
#pragma once
#include "cBattleData.h"
#include <filesystem>
#include <random>

void loadContent(const std::filesystem::path& site);     // as the build packs it
std::vector<cDeckDef> allDecks();                        // of players and opponents
cDeckDef randomDeck(std::minstd_rand& generator);        // any hero for hire, and 40 cards that the open stage allows
std::shared_ptr<cBattleData> battleBetween(const cDeckDef& mine, const cDeckDef& theirs, int seed);
