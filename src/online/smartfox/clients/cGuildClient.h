#pragma once
#include "cChatClient.h"
#include "smartfox/guild/cGuild.h"
#include "smartfox/guild/guildSeason.h"

struct cGuildMemberDetails;

// The room of the player's guild: its variables are the guild's state, its talk the guild's chat, and whoever may runs it here.
class cGuildClient : public cChatClient {
public:
    explicit cGuildClient(cSfsConnection& connection) : cChatClient(connection, "GuildClient", GROUP, "Guilds", "chat_room_guild") {}
    // Another one after each change of guild: whoever keeps it still has the old one.
    std::shared_ptr<cGuild> Guild = std::make_shared<cGuild>();

    // ---- running the guild. What has changed comes as a variable, and here what the server has done
    auto SendLeaveGuild() { return Ask(OnLeaveGuildCB, LEAVE_GUILD); }
    cReplyCB<> OnLeaveGuildCB;
    cQuestion<int, int> SendGuildChangePlayerStatus(int player, int status);
    cReplyCB<int, int> OnChangePlayerGuildStatusCB;     // player, rank
    cQuestion<int> SendSetCreator(int player);          // who leads from now on
    cReplyCB<int> OnSetCreatorCB;
    cQuestion<int> SendGuildKickPlayer(int player);
    cReplyCB<int> OnKickPlayerCB;
    void SendCancelPlayerInvitation(int player);
    void SendGuildSetGuildMessage(const std::string& text);
    void SendPostToMessageBoard(const std::string& text);
    void SendClearMessageBoard() { Send(CLEAR_MESSAGE_BOARD); }
    void SendSetRecruitParams(const cJson& filters);
    cQuestion<bool> SendSetRecruitMode(bool on);
    cReplyCB<bool> OnSetRecruitModeCB;

    // ---- letters to those who run it
    auto SendGuildGetGuildMailbox() { return Ask(OnGetGuildMailboxCB, GET_GUILD_MAILBOX); }
    cReplyCB<> OnGetGuildMailboxCB;                     // the guild has them by then
    cQuestion<> SendGuildAcceptMailboxMessage(int message, bool accepted);
    cReplyCB<> OnProcessMailboxMessageCB;

    // ---- looking
    cQuestion<int, const cGuildMemberDetails*, const cJson&> SendGetMemberDetails(int player);
    cReplyCB<int, const cGuildMemberDetails*, const cJson&> OnGetMemberDetailsCB;          // player, null where there are none, his record
    auto SendGetGuildReport() { return Ask(OnGetGuildReportCB, GET_GUILD_REPORT); }
    cReplyCB<const std::vector<cAggregateGuildStat>&> OnGetGuildReportCB;                  // the shortest time first
    auto SendGetFeaturedGuilds() { return Ask(OnGetFeaturedGuildsCB, GET_FEATURED_GUILDS); }
    cReplyCB<const std::vector<cFeaturedGuildData>&> OnGetFeaturedGuildsCB;
    auto SendGetFeaturedPlayers() { return Ask(OnGetFeaturedPlayersCB, GET_FEATURED_PLAYERS); }
    cReplyCB<const std::vector<cFeaturedPlayerData>&> OnGetFeaturedPlayersCB;

    // ---- wars and seasons
    auto SendGetWarStatusData() { return Ask(OnGetWarStatusDataCB, GET_WAR_STATUS_DATA); }
    cReplyCB<const std::vector<cGuildWarStatus>&> OnGetWarStatusDataCB;
    cQuestion<bool> SendGetRecentWarParticipants(int opponentGuild, std::int64_t warEnded);
    cReplyCB<bool> OnGetRecentWarParticipantsCB;        // whether the guild still lists that war
    auto SendGetDefendBonusData() { return Ask(OnGetDefendBonusDataCB, GET_DEFEND_BONUS_DATA); }
    cReplyCB<int, int, int> OnGetDefendBonusDataCB;     // battles won, battles, honour
    auto SendGetEndOfSeasonData() { return Ask(OnGetEndOfSeasonDataCB, GET_END_OF_SEASON_DATA); }
    cReplyCB<const cGuildEndOfSeasonData*> OnGetEndOfSeasonDataCB;     // null: no season has ended since the last time

private:
    using enum eGuildRoomCommands::eCommand;
    void HandleCustomExtensionResponse(char command, const cSfsObject& parameters) override;
    void HandleRoomJoined(const cSfsRoom&) override;
    void HandleRoomVariablesUpdated(const cSfsRoom&) override;
    void MemberDetailsReceived(const cSfsObject& parameters);
    void RecentWarReceived(const cSfsObject& parameters);
    void SeasonEnded(const cSfsObject& parameters);
};
