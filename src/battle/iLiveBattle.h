// What a live battle asks of the client that connects it with the peer's.
#pragma once
#include <string>

struct cBattleAction;

class iLiveBattle {
public:
    virtual ~iLiveBattle() = default;
    virtual std::string HashGame() = 0;                  // SHA-256 of the current battle's state text, in lower-case hexadecimal
    virtual void SendLocalAction(const cBattleAction& action) = 0;
    virtual void SendRealtimeBattleMismatchMessage(const std::string& theirs, const std::string& mine, bool isInitialCheck) = 0;
    virtual void SendStartTurnGameOver() = 0;            // the battle has ended in a start phase
    virtual bool HoldsActions() const = 0;               // while an acknowledgement or the end of the game is awaited
};
