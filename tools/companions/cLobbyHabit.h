// Waits in the skirmishes' lobby: either with a match of his own, which he opens again after each battle, or for those of others.
#pragma once
#include "cCompanion.h"

class cLobbyHabit {
public:
    enum eKind { KEEPS_MATCH_OPEN, JOINS_MATCHES };
    cLobbyHabit(cCompanion& companion, eKind kind);     // he is in the game
    void Begin();                                       // also after a battle

private:
    void Look(const std::vector<struct cSkirmishMatch>& matches);
    cCompanion& mCompanion;
    const eKind mKind;
    bool mIsJoining = false;
};
