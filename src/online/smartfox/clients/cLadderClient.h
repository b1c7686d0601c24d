#pragma once
#include "cSfsRoomClientBase.h"
#include "smartfox/battleStats.h"

// What a battle of a ladder has brought the player, live or against the computer.
struct cLadderBattleResult {
    int NewRating = 0, RatingDelta = 0;
    int CurrencyOneReward = 0, BonusCurrencyReward = 0, BonusWinsLeft = 0;      // coins
    cJson Currency;                                     // the player's, or null
    bool WeeklyLadderRolledOver = false;
    int QuestProgressDelta = 0, QuestCoinsRewarded = 0; // of the arena quests
};

// The room of one ladder. Battles against the computer report their end here.
class cLadderClient : public cSfsRoomClientBase {
public:
    static constexpr char GROUP = 'l';                  // of the commands of all ladders
    static constexpr const char* LADDER_ID = "x";       // in every one of them
    cLadderClient(cSfsConnection& connection, int ladder)
        : cSfsRoomClientBase(connection, "LadderClient", GROUP, "Arena" + std::to_string(ladder)), Ladder(ladder) {}
    const int Ladder;

    void SendLadderBattleResult(int opponentId, smartfox::eBattleResult result, int weeklyId, const smartfox::cBattleStats& stats);
    cReplyCB<const cLadderBattleResult&> OnBattleResultsCB;

private:
    void HandleCustomExtensionResponse(char command, const cSfsObject& parameters) override;
};
