#pragma once
#include "cSfsZoneClientBase.h"

enum eQuorvansCustomErrors { IS_BANNED = 4, ZONE_FULL = 7, WRONG_CLIENT_VERSION = 1000, WRONG_DATA_VERSION = 1001 };      // of a refused login

// Logs the player in as soon as there is a connection, and hands out what the answer says.
class cZoneClient : public cSfsZoneClientBase {
public:
    explicit cZoneClient(cSfsConnection& connection) : cSfsZoneClientBase(connection, "ZoneClient", 0) {}
    void Listen();                                      // to the connection
    std::function<void()> OnLoginCB;                    // once everything has been applied
    std::function<void(std::optional<int> errorCode)> OnLoginFailedCB;          // none: there was no connection

private:
    void SendLogin();
    void LoggedIn(const cSfsObject& reply);
};
