#include "cZonePlayerClient.h"
#include "cPlayerDataMgr.h"

void cZonePlayerClient::HandleCustomExtensionResponse(char command, const cSfsObject& parameters) {
    constexpr const char* MAILBOX = "d";
    if (command != GET_PLAYER_MAILBOX) ThrowUnknown(command);
    if (cJson messages = Json(parameters, MAILBOX); messages.is_array()) cGlobals::PlayerDataMgr->SmartfoxMailbox = std::move(messages);
    OnGetPlayerMailboxCB.Call();
}
