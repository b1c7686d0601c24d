// How far players have come on the survival runs of the campaign. Accounts keep the runs themselves; this is the list by rank.
#pragma once
#include "store/cStore.h"

enum eSurvival : std::size_t { LEVEL, BEST_LEVEL, CHECKPOINT, REWARDED_LEVEL };         // of a run's state

class cSurvivalBoard {
public:
    explicit cSurvivalBoard(cStore& store) : mStore(store) {}
    void Open();                                        // makes the list from the accounts if there is none, and adds companions
    void Note(int map, int node, int player, int bestLevel);
    void Forget(int player);
    cJson Best(int map, int node, int rows);            // [player, name, portrait, level], best first
    cJson ScoresOf(int map, int node, const cJson& players);        // [player, level], only of those who have one

private:
    void AddCompanions();
    cStore& mStore;
};
