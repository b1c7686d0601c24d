// Waits in the skirmishes' lobby: either with a match of his own, which he opens again after each battle, or for those of others.
#pragma once
#include "cCompanion.h"
#include <set>

class cLobbyHabit {
public:
    enum eKind { KEEPS_MATCH_OPEN, JOINS_MATCHES };
    // He is in the game. Matches of those whose names are listed here, in small letters, are not for him.
    cLobbyHabit(cCompanion& companion, eKind kind, std::set<std::string> strangers = {}, double patience = 0);
    void Begin();                                       // also after a battle

private:
    void Look(const std::vector<struct cSkirmishMatch>& matches);
    cCompanion& mCompanion;
    const eKind mKind;
    const std::set<std::string> mStrangers;
    const double mPatience;                             // seconds before he joins
    bool mIsJoining = false;
};
