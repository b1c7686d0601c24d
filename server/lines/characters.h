// What players write, and what they call themselves.
#pragma once
#include <algorithm>
#include <string>
#include <string_view>

// How many there are in a text, whatever bytes they take.
inline int charactersIn(std::string_view text) {
    return int(std::ranges::count_if(text, [](char byte) { return (byte & 0xC0) != 0x80; }));
}

// What others see as one line of somebody's stays one: a blank stands for whatever would break it or turn it round, and for many blanks.
std::string onOneLine(std::string_view text);

// Whether others could take him for the house, whose notices come from "Server" and the like. Signs that look alike are the same.
bool isNameOfHouse(std::string_view name);
