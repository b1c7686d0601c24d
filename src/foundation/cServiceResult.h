// The answer to a call of the web services. Its members are named as on the wire.
#pragma once
#include "json.h"

struct cServiceResult {
    static constexpr std::string_view OK = "OK", FAILED = "FAILED", AUTH_FAILED = "AUTHENTICATION FAILED",
        NOT_REGISTERED = "NOT REGISTERED", BANNED = "BANNED", WRONG_VERSION = "WRONG_VERSION";

    std::string result{OK};
    std::string message{};
    cJson data = nullptr;
    std::int32_t serverTime = 0;                        // seconds, 0 when the answer carries none
};
