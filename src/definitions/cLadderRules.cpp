/*
 * Builds the rules of a ladder from the loaded ladder data, the text tables and the deck rules.
 * GameData must be filled first, since the constructor reads from it directly. Nothing is cached
 * here: each construction reads the entry again.
 */
#include "cLadderRules.h"
#include "cDefDataMgr.h"
#include "cGameError.h"
#include "cRecordReader.h"
#include "json.h"
#include "texts.h"

namespace {
const cJson& entryOf(int ladder) {
    // Valid numbers run from 0 to 9, and each stands for a key from "Ladder0" to "Ladder9".
    if (ladder < 0 || ladder >= cLadderRules::NUMBER_OF_LADDERS)
        throw cGameError("Error, not implemented: cLadderRules.GetLadderRules(" + std::to_string(ladder) + ")");
    return member(member(cGlobals::GameData->LadderData, "Ladders"), "Ladder" + std::to_string(ladder));
}
} // namespace

// DeckRules is a reference and has to be bound here, not in the body. Members are set in the order
// of their declaration, so entryOf rejects a bad index before the name is looked up.
cLadderRules::cLadderRules(int index)
    : LadderIndex(index), DeckRules(cGlobals::GameData->GetDeckRule(asInt(member(entryOf(index), "DeckRuleDefId")))),
      LadderName(L("ladder_" + std::to_string(index) + "_name")), DisplayColor(parseInt(member(entryOf(index), "DisplayColor"))) {
    cRecordReader(entryOf(index), "cLadderRules")
        .May("DisplayImageName", DisplayImageName)
        .May("Enabled", Enabled)
        .May("IsWeeklyLadder", IsWeeklyLadder)
        .May("IsLiveplay", IsLiveplay)
        .May("AiBattleAfterTimeout", AiBattleAfterTimeout)
        .May("MatchAgainstAnyone", MatchAgainstAnyone)
        .May("EnergyCost", EnergyCost)
        .May("Reward", Reward)
        .May("BonusWinReward", BonusWinReward)
        .May("LossReward", LossReward)
        .May("UpdateStats", UpdateStats)
        .May("ZeraStatName", ZeraStatName)
        .May("UseForPvpRating", UseForPvpRating);
}
