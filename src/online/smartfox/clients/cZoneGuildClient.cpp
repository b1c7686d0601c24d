#include "cZoneGuildClient.h"
#include "smartfox/cConnectionMgr.h"

void cZoneGuildClient::SendJoinGuild() {
    cGlobals::ConnectionMgr->GuildClient.StartJoiningRoom();
    Send('k');
}

void cZoneGuildClient::HandleCustomExtensionResponse(char command, const cSfsObject& parameters) {
    enum eZoneGuildCommands : char { NOTIFY_GUILD_JOINED = 'A', NOTIFY_GUILD_LEFT = 'B', NOTIFY_WAR_OVER = 'C' };
    constexpr const char* CURRENCY_DATA = "k";
    switch (command) {
    case NOTIFY_GUILD_JOINED: return OnGuildJoinedEvent.Call();
    case NOTIFY_GUILD_LEFT: return OnGuildLeftEvent.Call();
    case NOTIFY_WAR_OVER: return OnWarOverEventCB.Call(Json(parameters, CURRENCY_DATA));
    default: ThrowUnknown(command);
    }
}
