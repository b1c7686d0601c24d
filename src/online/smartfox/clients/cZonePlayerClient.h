#pragma once
#include "cSfsZoneClientBase.h"

class cZonePlayerClient : public cSfsZoneClientBase {
public:
    explicit cZonePlayerClient(cSfsConnection& connection) : cSfsZoneClientBase(connection, "ZonePlayerClient", 'C') {}
    void SendPing() { Send('p'); }                      // has no answer
    std::int64_t GemShopRefreshTime = -1;               // server time of the next offers, -1 while it is unknown
};
