#pragma once
#include <chrono>
#include <cstdint>

inline std::int64_t unixTime() {                        // whole seconds, UTC
    using namespace std::chrono;
    return duration_cast<seconds>(system_clock::now().time_since_epoch()).count();
}
