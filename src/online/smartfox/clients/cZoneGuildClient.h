#pragma once
#include "cSfsZoneClientBase.h"
#include "smartfox/cServerPlayerInfo.h"
#include "smartfox/guild/guildSeason.h"
#include <deque>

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
    using cGuilds = std::vector<cGuildInfo>;

    // ---- finding one
    void SendGetGuildList() { Send(GET_GUILD_LIST); }   // of those that the player may join
    cReplyCB<const cGuilds&> OnGetGuildListCB;
    void SendSearchGuilds(const std::string& term) { Send(SEARCH_GUILD, cSfsObject().PutText(SEARCH_TERM, term)); }
    cReplyCB<const cGuilds&> OnSearchGuildCB;
    void SendGetGuildStats(int guildId) { Send(GET_GUILD_STATS, cSfsObject().PutInt(GUILD_ID, guildId)); }
    cReplyCB<int, const cGuildStats&> OnGetGuildStatsCB;            // the guild's id
    void SendApplyToGuild(int guildId) { Send(APPLY_TO_GUILD, cSfsObject().PutInt(GUILD_ID, guildId)); }
    cReplyCB<int> OnApplyToGuildCB;
    void SendCancelApplicationToGuild(int guildId) { Send(CANCEL_APPLICATION_TO_GUILD, cSfsObject().PutInt(GUILD_ID, guildId)); }
    cReplyCB<> OnCancelApplicationToGuild;
    void SendSetGuildRecruitListStatus(bool enabled) { Send(SET_GUILD_RECRUIT_LIST_STATUS, cSfsObject().PutBool(RECRUIT_MODE_ENABLED, enabled)); }
    void SendCreateGuild(const std::string& name, bool payWithGems) { Send(CREATE_GUILD, cSfsObject().PutText(GUILD_NAME, name).PutBool(USE_GEMS, payWithGems)); }
    cReplyCB<int, const cJson&> OnCreateGuildCB;        // its id, the player's currencies
    void SendJoinGuild();                               // the answer is that the player has joined the guild's room

    // ---- finding members
    void GetPlayerRecruitList() { Send(GET_PLAYER_RECRUIT_LIST); }
    cReplyCB<const std::vector<cServerPlayerInfo>&> OnGetPlayerRecruitListCB;
    void SendInvitePlayer(int playerId) { Send(INVITE_PLAYER, cSfsObject().PutInt(PLAYER_ID, playerId)); }       // into the player's own guild
    cReplyCB<> OnInvitePlayerCB;

    // ---- who is best
    enum eGuildLeaderboardType : std::int8_t { OVERALL, WARS, RAIDS };
    void SendGetGuildLeaderboard(eGuildLeaderboardType type) { Send(GET_GUILD_LEADERBOARD, cSfsObject().PutByte(LEADERBOARD_TYPE, type)); }
    cReplyCB<const cGuilds&> OnGetGuildLeaderboardCB;
    void SendGetGuildTierLeaderboard(int tier);
    cReplyCB<int, const cGuilds&> OnGetGuildTierLeaderboardCB;      // the league's number
    void SendGetCurrentSeasonInfo() { Send(GET_CURRENT_SEASON_INFO); }
    cReplyCB<> OnGetCurrentSeasonInfoCB;
    std::optional<cGuildSeasonInfo> CurrentSeasonInfo;  // the last one that the server has told of
    void SendGetGuildSeasonStats(int guildId) { Send(GET_GUILD_SEASON_STATS, cSfsObject().PutInt(GUILD_ID, guildId)); }
    cReplyCB<const cGuildSeasonStats&, const cGuildSeasonStats*> OnGetGuildSeasonStatsCB;       // this season, and the last one if there was one

    // ---- by somebody else's doing
    cReplyCB<> OnGuildJoinedEvent, OnGuildLeftEvent;
    cReplyCB<const cJson&> OnWarOverEventCB;            // the player's currencies

    // ---- for administrators; all others get an error
    void SendADMIN_EndSeason() { SendAsAdmin(ADMIN_END_SEASON, "SendADMIN_EndSeason"); }
    cReplyCB<> OnADMIN_EndSeason;
    void SendADMIN_NextDayInSeason() { SendAsAdmin(ADMIN_NEXT_DAY_IN_SEASON, "SendADMIN_NextDayInSeason"); }
    cReplyCB<> OnADMIN_NextDayInSeasonCB;
    void SendADMIN_UpdateLeaderboard() { SendAsAdmin(ADMIN_UPDATE_LEADERBOARD, "SendADMIN_UpdateLeaderboard"); }
    cReplyCB<> OnADMIN_UpdateLeaderboardCB;

private:
    enum eZoneGuildCommands : char {
        GET_GUILD_LEADERBOARD = 'a', APPLY_TO_GUILD, GET_GUILD_LIST, GET_GUILD_STATS, INVITE_PLAYER, CREATE_GUILD = 'g', JOIN_GUILD_ROOM = 'k',
        CANCEL_APPLICATION_TO_GUILD, SET_GUILD_RECRUIT_LIST_STATUS = 'q', GET_PLAYER_RECRUIT_LIST, SEARCH_GUILD, GET_CURRENT_SEASON_INFO,
        GET_GUILD_SEASON_STATS, GET_GUILD_TIER_LEADERBOARD, NOTIFY_GUILD_JOINED = 'A', NOTIFY_GUILD_LEFT, NOTIFY_WAR_OVER, NOTIFY_END_OF_SEASON,
        ADMIN_END_SEASON = '1', ADMIN_NEXT_DAY_IN_SEASON, ADMIN_UPDATE_LEADERBOARD
    };
    static constexpr const char *GUILD_ID = "b", *GUILD_NAME = "c", *SEARCH_TERM = "e", *RECRUIT_MODE_ENABLED = "f", *LEADERBOARD_TYPE = "h",
        *USE_GEMS = "j", *PLAYER_ID = "l", *GUILD_TIER = "s";
    void HandleCustomExtensionResponse(char command, const cSfsObject& parameters) override;
    void SeasonReceived(const cSfsObject& parameters);
    std::deque<int> mLeaguesAskedFor;                   // the answers come in this order, and do not name theirs
};
