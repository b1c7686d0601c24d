#pragma once
#include <algorithm>
#include <string_view>

// How many there are in a text, whatever bytes they take.
inline int charactersIn(std::string_view text) {
    return int(std::ranges::count_if(text, [](char byte) { return (byte & 0xC0) != 0x80; }));
}
