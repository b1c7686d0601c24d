// The time.
#pragma once
#include <chrono>
#include <cstdint>

inline std::int64_t clockAhead = 0;                     // of the machine's own, in seconds: the option --time sets it

inline std::int64_t unixTime() {                        // whole seconds, UTC
    using namespace std::chrono;
    return duration_cast<seconds>(system_clock::now().time_since_epoch()).count() + clockAhead;
}
