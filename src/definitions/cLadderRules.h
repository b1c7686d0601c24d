// One of the ten ladders, which players know as arenas: ranked queues that a deck is enrolled in.
#pragma once
#include "json.h"

class cDeckRules;

struct cLadderRules {
    static constexpr int NUMBER_OF_LADDERS = 10;
    static cLadderRules GetLadderRules(int index) { return cLadderRules(index); }
    explicit cLadderRules(int index);

    const int LadderIndex;
    const cDeckRules& DeckRules;                        // for the enrolled decks
    std::string LadderName, DisplayImageName;
    int DisplayColor = 0;                               // 0xRRGGBB
    bool Enabled = false, IsWeeklyLadder = false, IsLiveplay = false;
    bool AiBattleAfterTimeout = false;                  // in place of a live opponent who is not found
    bool MatchAgainstAnyone = false, UpdateStats = false, UseForPvpRating = false;
    int EnergyCost = 0, Reward = 0, BonusWinReward = 0, LossReward = 0;
    std::string ZeraStatName;                           // the portal's statistic for the player's rating, empty for none
};
