// Battles between two players who are online. Their machines compute the same battle; the server brings them together, tells whose
// turn it is, keeps the time and passes on what each of them does. In the end it plays the battle again and says who has won.
#pragma once
#include "cDeckDef.h"
#include "cGameServer.h"
#include "liveBattle.h"

class cLiveBattles {
public:
    static constexpr int NOBODY = -1;

    struct cSide {
        int Player;
        std::optional<cDeckDef> Deck{};                 // else the one that he has saved for battles of this type
        cSfsObject Told{};                              // more for the message that starts his battle: ranks and ratings
    };
    enum eEnding { PLAYED, LEFT, DRIFTED, STOPPED };    // the loser has left or given up, or computed another battle; or a feature ended it
    struct cResult {
        int Battle;
        int Winner;                                     // side 0 or 1, or NOBODY
        eEnding Ending;
        struct cSide {
            int Player;
            smartfox::cBattleStats Stats;
            double Seconds;                             // of his turns
            cSfsObject Told{};                          // for the feature to fill: what the battle has brought him
        };
        std::array<cSide, 2> Sides;
    };
    struct cBattle {
        eBattleType Type;                               // LADDER, TOURNAMENT or SKIRMISH
        std::array<cSide, 2> Sides;
        std::function<void(cResult&)> Ended{};          // within a change of the store, with everything that it gives to both
        int Ladder = -1;
        const cTournamentDef* Tournament = nullptr;
        int TurnSeconds = 60;
    };

    explicit cLiveBattles(cGameServer& game);
    ~cLiveBattles();
    // Its number, or nothing when one of them is away, in another battle, or has no deck for it.
    std::optional<int> Start(cBattle battle);
    void End(int battle, int winningSide);              // whatever the players still do
    bool IsFighting(int player) const;
    std::array<double, 2> SecondsOf(int battle) const; // of both sides' turns, with the one that runs

private:
    struct cRunning;
    using cHandler = void (cLiveBattles::*)(cRunning&, int side, const cSfsObject&);
    void Offer(char command, cHandler handler);
    void Tell(const cRunning& battle, int side, char command, cSfsObject data = {});
    void TellOfStart(const cRunning& battle, int side);

    void StartTurn(cRunning& battle, int side, const cSfsObject& request);
    void Act(cRunning& battle, int side, const cSfsObject& request);
    void EndTurn(cRunning& battle, int side, const cSfsObject& request);
    void Claim(cRunning& battle, int side, const cSfsObject& request);
    void Report(cRunning& battle, int side, const cSfsObject& request);

    void WaitForEndOfTurn(cRunning& battle);
    std::optional<int> ExtendTurn(cRunning& battle);    // the seconds that are left now
    void Wait(cRunning& battle, double seconds, std::function<void(cRunning&)> step);
    void Leave(cRunning& battle, int side, eEnding how);
    void Judge(cRunning& battle);
    void Finish(cRunning& battle, const cLiveBattleVerdict& verdict, int winner);

    cGameServer& mGame;
    std::map<int, std::unique_ptr<cRunning>> mBattles;  // by the number of their room
};
