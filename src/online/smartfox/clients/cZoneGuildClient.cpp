#include "cZoneGuildClient.h"
#include "smartfox/cConnectionMgr.h"

cGuildStats::cGuildStats(int guildId, const cJson& slots)
    : GuildId(guildId), GuildName(asText(member(slots, 0))), Points(asInt(member(slots, 2))), Rank(asInt(member(slots, 3))),
      RecruitParams(member(slots, 4)), IsRecruiting(equalsOne(member(slots, 5))), WarsWon(asInt(member(slots, 6))),
      CreationTimestamp(asInt(member(slots, 7))), GuildTier(asInt(member(slots, 8))) {
    for (const cJson& row : member(slots, 1)) Members.push_back({guildId, cServerPlayerInfo(member(row, 0)), asInt(member(row, 1))});
}

void cZoneGuildClient::SendJoinGuild() {
    cGlobals::ConnectionMgr->GuildClient.StartJoiningRoom();
    Send('k');
}

void cZoneGuildClient::HandleCustomExtensionResponse(char command, const cSfsObject& parameters) {
    enum eZoneGuildCommands : char { NOTIFY_GUILD_JOINED = 'A', NOTIFY_GUILD_LEFT = 'B', NOTIFY_WAR_OVER = 'C' };
    constexpr const char* CURRENCY_DATA = "k";
    switch (command) {
    case GET_GUILD_STATS: {
        const int guild = parameters.GetInt(GUILD_ID);
        return OnGetGuildStatsCB.Call(guild, cGuildStats(guild, Json(parameters, GUILD_STATS)));
    }
    case INVITE_PLAYER: return OnInvitePlayerCB.Call();
    case NOTIFY_GUILD_JOINED: return OnGuildJoinedEvent.Call();
    case NOTIFY_GUILD_LEFT: return OnGuildLeftEvent.Call();
    case NOTIFY_WAR_OVER: return OnWarOverEventCB.Call(Json(parameters, CURRENCY_DATA));
    default: ThrowUnknown(command);
    }
}
