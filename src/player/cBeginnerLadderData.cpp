/*
 * Fills the ladder's state from a saved array, by position, or starts a new one with random
 * ratings for the opponents.
 */
#include "cBeginnerLadderData.h"
#include "cBeginnerLadderOpponent.h"
#include "cDefDataMgr.h"
#include "cGlobals.h"
#include "cUtils.h"
#include "json.h"

cBeginnerLadderData::cBeginnerLadderData(const cJson& saved) {
    if (saved.is_array()) {
        TotalWins = asInt(member(saved, 0));
        Rating = asInt(member(saved, 1));
        OpponentRatings = asInts(member(saved, 2));
        SeenIntro = equalsOne(member(saved, 3));
        return;
    }
    // One rating for each defined opponent, from 1400 to 1600, so that the positions match the
    // definitions.
    for (std::size_t i = 0; i < cGlobals::GameData->BeginnerLadderOpponents().size(); ++i)
        OpponentRatings.push_back(INITIAL_RATING + RandomIntFromRangeInclusive(-100, 100));
}
