// Of every three companions one leads a guild, one belongs to it, and one is there for the guilds of people.
#pragma once
#include "cCompanion.h"
#include <set>

class cGuildHabit {
public:
    // He is in the game, one of `count`. The names are those of all companions, in small letters.
    cGuildHabit(cCompanion& companion, std::size_t number, std::size_t count, std::set<std::string> names, int hurry);

private:
    enum eKind { LEADS, FOLLOWS, IS_FREE };
    void Look();
    void Lead();
    void LookForGuild();
    void AskNext();                                     // of the guilds that he has found: who leads it

    cCompanion& mCompanion;
    const std::size_t mNumber, mCount;
    const int mHurry;
    const std::set<std::string> mNames;
    eKind mKind;
    std::size_t mNamesTaken = 0;                        // of guilds
    std::set<int> mLetters;                             // applications that he has read
    std::vector<int> mGuilds;
    std::int64_t mMinute = 0;                           // in which he last looked for one
};
