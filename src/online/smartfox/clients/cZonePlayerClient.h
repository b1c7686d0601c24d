#pragma once
#include "cSfsZoneClientBase.h"

class cZonePlayerClient : public cSfsZoneClientBase {
public:
    explicit cZonePlayerClient(cSfsConnection& connection) : cSfsZoneClientBase(connection, "ZonePlayerClient", 'C') {}
    void SendPing() { Send('p'); }                      // has no answer
    std::int64_t GemShopRefreshTime = -1;               // server time of the next offers, -1 while it is unknown

    void SendGetPlayerMailbox() { Send(GET_PLAYER_MAILBOX); }
    cReplyCB<> OnGetPlayerMailboxCB;                    // the player's data have it by then

private:
    static constexpr char GET_PLAYER_MAILBOX = 'm';
    void HandleCustomExtensionResponse(char command, const cSfsObject& parameters) override;
};
