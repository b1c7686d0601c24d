// Guilds as they rest in the store: who belongs to which, what has happened there and what its members write. It may be made
// wherever somebody asks for it. Nobody is told of anything here.
#pragma once
#include "notices.h"

enum eGuildRank { LEADER, STEWARD, KNIGHT, SQUIRE };    // as it is sent: a lower one is higher

// What a guild's log tells of, with the numbers that are sent and stored.
enum eGuildNews {
    GUILD_CREATED = 1, PLAYER_JOINED, PLAYER_LEFT, PLAYER_KICKED, PLAYER_PROMOTED, PLAYER_DEMOTED, WAR_ENDED,
    INVITATION_REJECTED = 9, RECRUIT_MODE_EXPIRED, DECLARED_WAR, TIER_PROMOTED, TIER_DEMOTED, SEASON_ENDED
};

class cGuildBook {
public:
    static constexpr int NO_GUILD = -1, MOST_MEMBERS = 15, MOST_ENTRIES = 50, BRONZE = 3, RECRUITING_SECONDS = 14 * 24 * 60 * 60;
    explicit cGuildBook(cStore& store) : mStore(store) {}
    void MakeTables();

    struct cMember {
        int Player = -1, Guild = NO_GUILD;
        eGuildRank Rank = SQUIRE;
        std::int64_t Joined = 0;
        int Points = 0;                                 // that he has earned for the guild
        int AttacksWon = 0, AttacksLost = 0, DefencesWon = 0, DefencesLost = 0, WarsWon = 0, WarsLost = 0;
    };
    std::optional<cMember> Member(int player) const;    // none for who is in no guild
    std::vector<cMember> Members(int guild) const;      // in the order in which they joined
    int GuildOf(int player) const;
    bool AreMates(int player, int other) const { return GuildOf(player) != NO_GUILD && GuildOf(player) == GuildOf(other); }

    bool Exists(int guild) const;                       // one that has ended does not
    bool IsFull(int guild) const { return int(Members(guild).size()) >= MOST_MEMBERS; }
    bool IsRecruiting(int guild) const;
    int Place(int guild) const;                         // by points, then by age; from 1
    int Tier(int) const { return BRONZE; }              // there are no leagues yet
    std::vector<int> Best(int count) const;             // in their order

    // The forms that are sent.
    cJson Summary(int guild) const;                     // 8 values; of a guild that has ended its name, and the id -1
    cJson Summaries(const std::vector<int>& guilds) const;
    cJson Details(const cMember& member) const;         // 11 values
    cJson MembersAndRanks(int guild) const;             // who they are, and the rank of each

private:
    std::vector<cMember> Read(std::string_view which, int id) const;
    cStore& mStore;
};
