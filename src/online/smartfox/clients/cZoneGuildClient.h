#pragma once
#include "cSfsZoneClientBase.h"
#include "smartfox/cServerPlayerInfo.h"

struct cGuildMember {
    int GuildId;
    cServerPlayerInfo PlayerInfo;
    int Status;                                         // rank in the guild
};

struct cGuildStats {                                    // what everybody may know of a guild
    cGuildStats(int guildId, const cJson& slots);
    int GuildId;
    std::string GuildName;
    std::vector<cGuildMember> Members;
    int Points, Rank;
    cJson RecruitParams;
    bool IsRecruiting;
    int WarsWon;
    std::int64_t CreationTimestamp;
    int GuildTier;
};

// What concerns guilds and needs no guild's room.
class cZoneGuildClient : public cSfsZoneClientBase {
public:
    explicit cZoneGuildClient(cSfsConnection& connection) : cSfsZoneClientBase(connection, "ZoneGuildClient", 'B') {}
    struct cSeasonInfo { std::int64_t SeasonEndTime = 0; } CurrentSeasonInfo;            // server time; 0 while it is unknown
    void SendJoinGuild();                               // the answer is that the player has joined the guild's room

    void SendGetGuildStats(int guildId) { Send(GET_GUILD_STATS, cSfsObject().PutInt(GUILD_ID, guildId)); }
    cReplyCB<int, const cGuildStats&> OnGetGuildStatsCB;            // the guild's id
    void SendInvitePlayer(int playerId) { Send(INVITE_PLAYER, cSfsObject().PutInt(PLAYER_ID, playerId)); }       // into the player's own guild
    cReplyCB<> OnInvitePlayerCB;

    cReplyCB<> OnGuildJoinedEvent, OnGuildLeftEvent;    // by somebody else's doing
    cReplyCB<const cJson&> OnWarOverEventCB;            // the player's currencies

private:
    static constexpr char GET_GUILD_STATS = 'd', INVITE_PLAYER = 'e';
    static constexpr const char *GUILD_ID = "b", *GUILD_STATS = "d", *PLAYER_ID = "l";
    void HandleCustomExtensionResponse(char command, const cSfsObject& parameters) override;
};
