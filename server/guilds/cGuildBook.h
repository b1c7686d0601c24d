// Guilds as they rest in the store: who belongs to which, what has happened there and what its members write. It may be made
// wherever somebody asks for it. Nobody is told of anything here.
#pragma once
#include "company/notices.h"
#include "cWarBook.h"

class cGuildBook {
public:
    static constexpr int NO_GUILD = -1, MOST_ENTRIES = 50, RECRUITING_SECONDS = 14 * 24 * 60 * 60;
    explicit cGuildBook(cStore& store) : Wars(store), mStore(store) {}
    void MakeTables();
    cWarBook Wars;

    struct cMember {
        int Player = -1, Guild = NO_GUILD;
        ePlayerGuildStatus Rank = STATUS_SQUIRE;
        std::int64_t Joined = 0;
        int Points = 0;                                 // that he has earned for the guild
        int AttacksWon = 0, AttacksLost = 0, DefencesWon = 0, DefencesLost = 0, WarsWon = 0, WarsLost = 0;
    };
    std::optional<cMember> Member(int player) const;    // none for who is in no guild
    std::vector<cMember> Members(int guild) const;      // in the order in which they joined
    int GuildOf(int player) const;
    bool AreMates(int player, int other) const { return GuildOf(player) != NO_GUILD && GuildOf(player) == GuildOf(other); }

    bool Exists(int guild) const;                       // one that has ended does not
    bool IsFull(int guild) const;
    bool IsRecruiting(int guild) const;                 // as its leader has set it
    bool IsOpen(int guild) const { return IsRecruiting(guild) && !IsFull(guild); }
    int Place(int guild) const;                         // by points, then by age; from 1
    std::map<int, int> Places() const;                  // of all: who needs many of them asks once
    std::vector<int> Best(int count) const;             // in their order

    // The forms that are sent.
    cJson Summary(int guild) const { return Summary(guild, Place(guild)); }         // 8 values; of a guild that has ended its name, and the id -1
    cJson Summaries(const std::vector<int>& guilds) const;
    cJson Details(const cMember& member) const;         // 11 values
    cJson MembersAndRanks(int guild) const;             // who they are, and the rank of each
    cJson RecordOfDefender(int player) const;           // who defends his guild with his war deck
    cJson RunningWars(int guild) const;                 // 5 values each
    cJson RecentWars(int guild) const;                  // 7 values
    cJson Fighters(const cWar& war, int side) const;    // who have attacked or been attacked: 8 values

private:
    cJson Summary(int guild, int place) const;
    cJson History(const cMember& member) const;
    std::vector<cMember> Read(std::string_view which, int id) const;
    cStore& mStore;
};
