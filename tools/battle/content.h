// The decks of the game's content, ready to fight.
#pragma once
#include "cDeckDef.h"
#include <filesystem>

void loadContent(const std::filesystem::path& site);     // as the build packs it
std::vector<cDeckDef> allDecks();                        // of players and opponents, without cards that have no class yet
