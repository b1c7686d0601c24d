#include "cGuildClient.h"
#include "cPlayerDataMgr.h"
#include "iOnlineScreen.h"
#include "smartfox/cServerPlayerInfo.h"
#include "smartfox/records.h"

using namespace eGuildRoomParameters;

cQuestion<int, int> cGuildClient::SendGuildChangePlayerStatus(int player, int status) {
    return Ask(OnChangePlayerGuildStatusCB, CHANGE_PLAYER_GUILD_STATUS, cSfsObject().PutInt(PLAYER_ID, player).PutInt(PLAYER_GUILD_STATUS, status));
}
cQuestion<int> cGuildClient::SendSetCreator(int player) { return Ask(OnSetCreatorCB, SET_CREATOR, cSfsObject().PutInt(PLAYER_ID, player)); }
cQuestion<int> cGuildClient::SendGuildKickPlayer(int player) { return Ask(OnKickPlayerCB, KICK_PLAYER, cSfsObject().PutInt(PLAYER_ID, player)); }
void cGuildClient::SendCancelPlayerInvitation(int player) { Send(CANCEL_PLAYER_INVITATION, cSfsObject().PutInt(PLAYER_ID, player)); }
void cGuildClient::SendGuildSetGuildMessage(const std::string& text) { Send(SET_GUILD_MESSAGE, cSfsObject().PutText(GUILD_MESSAGE, text)); }
void cGuildClient::SendPostToMessageBoard(const std::string& text) { Send(POST_TO_MESSAGE_BOARD, cSfsObject().PutText(MESSAGE_TEXT, text)); }
void cGuildClient::SendSetRecruitParams(const cJson& filters) { Send(SET_RECRUIT_PARAMS, cSfsObject().PutText(RECRUIT_PARAMS_DATA, filters.dump())); }
cQuestion<bool> cGuildClient::SendSetRecruitMode(bool on) { return Ask(OnSetRecruitModeCB, SET_RECRUIT_MODE, cSfsObject().PutBool(RECRUIT_MODE_ENABLED, on)); }
cQuestion<> cGuildClient::SendGuildAcceptMailboxMessage(int message, bool accepted) {
    return Ask(OnProcessMailboxMessageCB, PROCESS_MAILBOX_MESSAGE, cSfsObject().PutInt(MESSAGE_ID, message).PutBool(MESSAGE_ACCEPTED, accepted));
}
cQuestion<int, const cGuildMemberDetails*, const cJson&> cGuildClient::SendGetMemberDetails(int player) {
    return Ask(OnGetMemberDetailsCB, GET_MEMBER_DETAILS, cSfsObject().PutInt(PLAYER_ID, player));
}
cQuestion<bool> cGuildClient::SendGetRecentWarParticipants(int opponentGuild, std::int64_t warEnded) {
    return Ask(OnGetRecentWarParticipantsCB, GET_RECENT_WAR_PARTICIPANTS, cSfsObject().PutInt(GUILD_ID, opponentGuild).PutInt(WAR_ENDED_TIMESTAMP, int(warEnded)));
}

void cGuildClient::HandleCustomExtensionResponse(char command, const cSfsObject& parameters) {
    switch (command) {
    case SET_GUILD_MESSAGE: case CLEAR_MESSAGE_BOARD: case CANCEL_PLAYER_INVITATION: case SET_RECRUIT_PARAMS: case POST_TO_MESSAGE_BOARD:
        return;                                         // variables bring what has changed
    case GET_END_OF_SEASON_DATA: return SeasonEnded(parameters);
    case LEAVE_GUILD:
        Guild = std::make_shared<cGuild>();
        return OnLeaveGuildCB.Call();
    case CHANGE_PLAYER_GUILD_STATUS: return OnChangePlayerGuildStatusCB.Call(parameters.GetInt(PLAYER_ID), parameters.GetInt(PLAYER_GUILD_STATUS));
    case GET_GUILD_MAILBOX:
        Guild->SetMailbox(recordsOf<cGuildMailMessage>(Json(parameters, MAILBOX_CONTENTS)));
        return OnGetGuildMailboxCB.Call();
    case PROCESS_MAILBOX_MESSAGE:
        if (auto& letters = Guild->MailboxMessages) {
            const auto letter = std::ranges::find(*letters, parameters.GetInt(MESSAGE_ID), &cGuildMailMessage::MessageId);
            if (letter != letters->end()) letters->erase(letter);
        }
        return OnProcessMailboxMessageCB.Call();
    case KICK_PLAYER: return OnKickPlayerCB.Call(parameters.GetInt(PLAYER_ID));
    case SET_CREATOR: return OnSetCreatorCB.Call(parameters.GetInt(PLAYER_ID));
    case SET_RECRUIT_MODE: return OnSetRecruitModeCB.Call(parameters.GetBool(RECRUIT_MODE_ENABLED));
    case GET_MEMBER_DETAILS: return MemberDetailsReceived(parameters);
    case GET_GUILD_REPORT: {
        auto report = recordsOf<cAggregateGuildStat>(Json(parameters, GUILD_REPORT_DATA));
        std::ranges::sort(report, {}, &cAggregateGuildStat::AggregateDay);
        return OnGetGuildReportCB.Call(report);
    }
    case GET_FEATURED_GUILDS: return OnGetFeaturedGuildsCB.Call(recordsOf<cFeaturedGuildData>(Json(parameters, FEATURED_GUILD_DATA)));
    case GET_FEATURED_PLAYERS: return OnGetFeaturedPlayersCB.Call(recordsOf<cFeaturedPlayerData>(Json(parameters, FEATURED_PLAYER_DATA)));
    case GET_RECENT_WAR_PARTICIPANTS: return RecentWarReceived(parameters);
    case GET_DEFEND_BONUS_DATA: {
        const int honour = parameters.GetInt(DEFEND_BONUS_TOTAL_HONOUR);
        cGlobals::PlayerDataMgr->Honor += honour;
        cGlobals::PlayerDataMgr->AddPlayerStatistic("LIFETIME_HONOR", honour);
        return OnGetDefendBonusDataCB.Call(parameters.GetInt(DEFEND_BONUS_WINS), parameters.GetInt(DEFEND_BONUS_BATTLES), honour);
    }
    case GET_WAR_STATUS_DATA: return OnGetWarStatusDataCB.Call(recordsOf<cGuildWarStatus>(Json(parameters, WAR_STATUS_DATA)));
    default: ThrowUnknown(command);
    }
}

void cGuildClient::MemberDetailsReceived(const cSfsObject& parameters) {
    const int player = parameters.GetInt(PLAYER_ID);
    const cJson slots = JsonOrNull(parameters, MEMBER_DETAILS_DATA);
    std::optional<cGuildMemberDetails> details;
    if (!slots.is_null()) details.emplace(player, slots);
    OnGetMemberDetailsCB.Call(player, details ? &*details : nullptr, Json(parameters, PLAYER_DATA));
}

void cGuildClient::RecentWarReceived(const cSfsObject& parameters) {
    const auto war = std::ranges::find_if(Guild->RecentWars, [&](const cRecentGuildWarInfo& each) {
        return each.OpponentGuildInfo.GuildId == parameters.GetInt(GUILD_ID) && each.WarEndedTimestamp == parameters.GetInt(WAR_ENDED_TIMESTAMP);
    });
    const bool isListed = war != Guild->RecentWars.end();
    if (isListed) war->UpdateParticipantsCache(Json(parameters, INITIATOR_WAR_PARTICIPANTS), Json(parameters, OPPONENT_WAR_PARTICIPANTS), Guild->GuildId);
    OnGetRecentWarParticipantsCB.Call(isListed);
}

void cGuildClient::SeasonEnded(const cSfsObject& parameters) {
    const cJson slots = parameters.Has(END_OF_SEASON_DATA) ? Json(parameters, END_OF_SEASON_DATA) : cJson();
    std::optional<cGuildEndOfSeasonData> ended;
    if (!slots.is_null()) onlineScreen().ShowEndOfSeason(ended.emplace(slots));
    cGlobals::PlayerDataMgr->UpdateCurrencyData(Json(parameters, CURRENCY_DATA));
    OnGetEndOfSeasonDataCB.Call(ended ? &*ended : nullptr);
}

void cGuildClient::HandleRoomJoined(const cSfsRoom& room) {
    cChatClient::HandleRoomJoined(room);
    Guild = std::make_shared<cGuild>();
}

// An empty text means that nothing has changed, except for wars that are over.
void cGuildClient::HandleRoomVariablesUpdated(const cSfsRoom& room) {
    const auto text = [&](const char* name) { return JsonOrNull(room.Variables, name); };
    cGuild& guild = *Guild;
    guild.GuildId = room.Variables.GetInt(eGuildRoomVars::GUILD_ID);
    guild.GuildName = room.Variables.GetText(eGuildRoomVars::GUILD_NAME);
    guild.GuildMessage = room.Variables.GetText(eGuildRoomVars::GUILD_MESSAGE);
    guild.SetSlots(Json(room.Variables, eGuildRoomVars::PLAYER_SLOTS));
    guild.MailboxMessageCount = room.Variables.GetInt(eGuildRoomVars::MAILBOX_MESSAGE_COUNT);
    guild.RecruitModeEnabled = room.Variables.GetBool(eGuildRoomVars::RECRUIT_MODE_ENABLED);
    if (const cJson events = text(eGuildRoomVars::GUILD_EVENT_LOG); !events.is_null()) guild.EventLog = recordsOf<cGuildEventLogEntry>(events);
    if (const cJson posts = text(eGuildRoomVars::GUILD_MESSAGE_BOARD); !posts.is_null()) guild.MessageBoard = recordsOf<cGuildMessageBoardMessage>(posts);
    if (const cJson wars = text(eGuildRoomVars::WAR_SLOTS); !wars.is_null()) guild.Wars = recordsOf<cGuildWar>(member(wars, 0));
    guild.GuildPoints = room.Variables.GetInt(eGuildRoomVars::OVERALL_GUILD_POINTS);
    guild.Rank = room.Variables.GetInt(eGuildRoomVars::GUILD_RANK);
    guild.RecruitmentParams = Json(room.Variables, eGuildRoomVars::RECRUITMENT_PARAMS);
    guild.RecentWars = recordsOf<cRecentGuildWarInfo>(text(eGuildRoomVars::RECENT_WARS));
}
