// The player's guild, as its room describes it, and what the guild's server tells of others.
#pragma once
#include "cGuildWar.h"
#include "guildRooms.h"
#include "smartfox/cPlayerMailMessage.h"

std::string guildStatusName(int status);

struct cGuildPlayerSlot {
    enum eSlotType { SLOT_TYPE_GUILD_MEMBER = 1, SLOT_TYPE_GUILD_INVITE };
    eSlotType SlotType;
    int SlotIndex;                                      // from 1 on; who is invited comes after the members
    cServerPlayerInfo PlayerInfo;
    int GuildStatus;                                    // of a member
};

struct cGuildEventLogEntry {
    explicit cGuildEventLogEntry(const cJson& slots);
    std::int64_t Time;
    eGuildEvent MessageType;
    std::vector<cMessageParameter> MessageParams;
};

struct cGuildMessageBoardMessage {
    explicit cGuildMessageBoardMessage(const cJson& slots);
    std::int64_t Time;
    std::string MessageUsername, Message;
};

struct cGuildMailMessage {                              // to those who run the guild
    enum eType { MESSAGE_GUILD_APPLICATION = 1 };       // the guild, and who wants to join it
    explicit cGuildMailMessage(const cJson& slots);
    int MessageId, MessageType;
    std::vector<cMessageParameter> MessageParams;
};

struct cFeaturedPlayerData {
    enum eType { HIGHLIGHT_HIGHEST_OFFENSIVE_WINS = 1, HIGHLIGHT_HIGHEST_GUILD_POINT_GAIN, HIGHLIGHT_HIGHEST_DEFENSIVE_WINS };
    explicit cFeaturedPlayerData(const cJson& slots);
    int Type, Stat;
    cServerPlayerInfo PlayerInfo;
};
struct cFeaturedGuildData {
    enum eType { HIGHLIGHT_MOST_POINTS_EARNED = 1, HIGHLIGHT_HIGHEST_RANK_GAIN, HIGHLIGHT_MOST_WARS_WON };
    explicit cFeaturedGuildData(const cJson& slots);
    int Type, Stat;
    cGuildInfo GuildInfo;
};

struct cPlayerSelfStats {                               // of a player who looks for a guild
    bool IsInRecruitList;                               // guilds can find him
    std::vector<cGuildInfo> GuildApplications;
};

class cGuild {
public:
    int GuildId = -1;                                   // -1: the player is in no guild
    std::string GuildName, GuildMessage;                // the message is the leader's
    std::vector<cGuildPlayerSlot> Members, Invites;
    int MailboxMessageCount = 0;
    std::optional<std::vector<cGuildMailMessage>> MailboxMessages;          // once they have been asked for
    std::vector<cGuildEventLogEntry> EventLog;
    std::vector<cGuildMessageBoardMessage> MessageBoard;
    bool RecruitModeEnabled = false;
    std::vector<cGuildWar> Wars;
    std::vector<cRecentGuildWarInfo> RecentWars;
    int GuildPoints = 0, Rank = 0;                      // among all guilds; 1 is the first
    cJson RecruitmentParams = cJson::array();           // least rating, stars and activity, each a number or null

    void SetSlots(const cJson& membersAndInvites);
    void SetMailbox(std::vector<cGuildMailMessage> messages);
    cGuildPlayerSlot& SelfPlayerSlot();                 // throws outside of a guild
    bool IsPlayerAGuildMember(int player) const { return std::ranges::find(Members, player, IdOf) != Members.end(); }

private:
    static int IdOf(const cGuildPlayerSlot& slot) { return slot.PlayerInfo.PlayerId; }
};
