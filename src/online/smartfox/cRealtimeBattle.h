// One live battle as the client of its room sees it: the engine's battle, whose turn it is, and the turn's clock.
#pragma once
#include "Scheduler.h"
#include "cCardBattle.h"
#include "liveBattle.h"
#include "smartfox/cServerPlayerInfo.h"

class cPlayerData;

enum class eRealtimeBattleState {
    NORMAL,                                             // no turn has started yet
    PLAYER_TURN, OPPONENT_TURN,
    WAITING_FOR_PLAYER_TURN_START,                      // the server has been asked for it
    WAITING_FOR_OPPONENT_TURN_START,
    WAITING_FOR_GAME_OVER                               // nobody acts any more
};

class cRealtimeBattle {
public:
    struct cOpponent {
        std::shared_ptr<cPlayerData> Data;
        cServerPlayerInfo Info;
        int Rank = -1;
        std::optional<cDeckDef> Deck{};                 // in a tournament; else the one that he has saved
    };
    struct cMe {
        eTeam Team;
        int Rank = -1, Rating = -1;
        std::optional<int> Hero{};                      // whom the server sees: about midnight a guest may have left on one side only
    };
    // Builds the battle, which waits for its first turn, and shows it.
    cRealtimeBattle(const cLiveBattleSetup& setup, cMe me, const cOpponent& opponent, iLiveBattle& client);
    ~cRealtimeBattle() { mClock.Cancel(); }
    cRealtimeBattle(const cRealtimeBattle&) = delete;

    cCardBattle& Battle() const { return *mBattle; }
    eTeam Turn() const { return mTurn; }
    eRealtimeBattleState State = eRealtimeBattleState::NORMAL;

    // Each throws when it is the other team's turn.
    void PlayTurn(const cActionPtr& action, eTeam team);
    void FinishTurn(eTeam team);

    void StartTurn(eTeam team);
    void SetTurn(eTeam team, int seconds);              // the clock starts there
    void ShowTime(int seconds) const;                   // -1 for no clock
    bool IsDead(eTeam team) const { return mBattle->Player(team).IsDead(); }

private:
    void TestTurn(eTeam team) const;
    void StopClock();
    std::shared_ptr<cCardBattle> mBattle;
    eTeam mTurn;
    int mSeconds = 0;
    ui::Timer mClock;
};
