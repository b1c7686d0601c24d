#include "cZoneClient.h"
#include "cConstants.h"
#include "cDefDataMgr.h"
#include "cGuildClient.h"
#include "cPlayerDataMgr.h"
#include "cTournamentClient.h"
#include "cZoneCraftingClient.h"
#include "cZoneFriendClient.h"
#include "cZoneGuildClient.h"
#include "playerCommands.h"
#include "portal/cPortalMgr.h"
#include "smartfox/cConnectionMgr.h"

using namespace eZoneParameters;

void cZoneClient::Listen() {
    mConnection.OnConnectionCB = [this](bool success) {
        if (success) SendLogin();
        else if (const auto callback = OnLoginFailedCB) callback(std::nullopt);
    };
    mConnection.OnLoginCB = [this](const cSfsObject& reply) { LoggedIn(reply); };
    mConnection.OnLoginFailedCB = [this](int errorCode) {
        if (const auto callback = OnLoginFailedCB) callback(errorCode);
    };
}

void cZoneClient::SendLogin() {
    const cPlayerDataMgr& player = *cGlobals::PlayerDataMgr;
    mConnection.SendZoneLoginMessage(cGlobals::AuthPlayerId, cGlobals::AuthToken, cSfsObject().PutInt(PROFILE_PIC_ID, player.PlayerIconDefId())
        .PutInt(NUM_STARS, player.GetTotalStarsEarned()).PutInt(VERSION, cConstants::SERVER_PROTOCOL_VERSION).PutBool(IS_ADMIN_TOOL_LOGIN, false)
        .PutInt(DATA_VERSION, cGlobals::GameData->DataVersion));
}

static cZoneFriendClient::cFriendList friendList(const cJson& pairs) {
    cZoneFriendClient::cFriendList list;
    for (const cJson& pair : pairs) {
        const cServerPlayerInfo player(member(pair, 0));
        list.insert_or_assign(player.PlayerId, cFriendListEntry{player, asFlag(member(pair, 1))});
    }
    return list;
}

void cZoneClient::LoggedIn(const cSfsObject& reply) {
    cPlayerDataMgr& player = *cGlobals::PlayerDataMgr;
    cConnectionMgr& connections = *cGlobals::ConnectionMgr;
    const int weeklyLadderId = reply.GetInt(WEEKLY_LADDER_ID);
    cGlobals::GameData->WeeklyLadderId = weeklyLadderId;
    player.AccumulatedOnlineTime = reply.GetInt(ACCUMULATED_ONLINE_TIME);
    player.Honor = reply.GetInt(CURRENT_HONOR);
    for (const auto& [statistic, key] : std::initializer_list<std::pair<const char*, const char*>>{
             {"LIFETIME_HONOR", LIFETIME_HONOR}, {"LIFETIME_WAR_WINS", LIFETIME_WAR_WINS},
             {"TOURNAMENT_RATING_OVERALL", TOURNAMENT_RATING_OVERALL}, {"TOURNAMENT_RATING_CONSTRUCTED", TOURNAMENT_RATING_CONSTRUCTED},
             {"TOURNAMENT_RATING_SEALED", TOURNAMENT_RATING_SEALED}, {"TOURNAMENT_RATING_DRAFT", TOURNAMENT_RATING_DRAFT}})
        player.SetPlayerStatistic(statistic, reply.GetInt(key));
    player.CheckWeeklyLadderDeck(weeklyLadderId);

    connections.GuildClient.Guild->GuildId = reply.GetInt(GUILD_ID);
    if (connections.GuildClient.Guild->GuildId == -1) player.UnsetGuildWarDecks();
    else connections.ZoneGuildClient.SendJoinGuild();
    connections.ZoneFriendClient.InitializeFriendList(friendList(Json(reply, FRIEND_LIST)));
    connections.ZoneCraftingClient.CraftingInventory.UpdateFromData(cCraftingData(Json(reply, PLAYER_CRAFTING_DATA)));
    connections.TournamentClient.CurrentTournamentId = reply.GetInt(CURRENT_TOURNAMENT_ID);

    const auto done = [this] {
        if (const auto callback = OnLoginCB) callback();
    };
    cPortalInst& portal = cPortalMgr::GetInstance().Portal();
    if (!portal.HasSocialFriends()) return done();
    portal.SocialGetFriends(cPortalInst::FRIEND_LIST_IN_GAME, [done, &portal](const cPortalPlayers&) {
        if (portal.HasSocialInbox()) portal.SocialGetInboxMessageCount([done](int) { done(); });
        else done();
    });
}
