// A live battle as three machines compute it: those of its two players, and the server's, which judges by playing it again.
// All three begin it here, so that they begin alike.
#pragma once
#include "battleReport.h"
#include "cBattleData.h"

struct cLiveBattleSetup {
    eBattleType Type = eBattleType::SKIRMISH;            // or LADDER, or TOURNAMENT
    int Ladder = -1;                                     // of the first
    const cTournamentDef* Tournament = nullptr;          // of the second
    int Seed = 0;
    eTeam Starting = eTeam::T0;
};
std::shared_ptr<cBattleData> liveBattleData(const cLiveBattleSetup& setup, cDeckDef mine, cDeckDef theirs);

// All that the players have done, with the digests of the battle that each of them has named before and after it.
struct cLiveBattleLog {
    struct cStep {
        eTeam From;
        std::string Action;                              // its log text
        std::string Before, After;
    };
    cLiveBattleSetup Setup;
    std::array<cDeckDef, 2> Decks{cDeckDef(""), cDeckDef("")};
    std::vector<cStep> Steps;
    cJson ToJson() const;
    static cLiveBattleLog FromJson(const cJson& json);
};

struct cLiveBattleVerdict {
    bool IsOver = false;
    eTeam Winner = eTeam::None;                          // once it is over
    // The first step that the rules refuse or after which they come to another digest, for each side; -1 for none.
    std::array<int, 2> WrongStep{-1, -1};
    std::array<smartfox::cBattleStats, 2> Stats;
    struct cDigests { std::string Before, After; };
    std::vector<cDigests> Digests;                       // of each step, as the rules have them
    std::vector<std::string> Texts;                      // that the latter were taken of
};
cLiveBattleVerdict judge(const cLiveBattleLog& log);     // ends every other battle of this process
