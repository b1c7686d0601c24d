// The one dynamic value of documents, records and messages, and the ways in which they are read.
#pragma once
#include "cJson.h"
#include <cstdint>
#include <initializer_list>
#include <nlohmann/json.hpp>
#include <string>
#include <string_view>
#include <vector>

cJson parseJson(std::string_view text);                 // throws on faults and on values nested deeper than 64

// A whole number of 32 bits. Each reader has its own idea of what counts as one.
std::int32_t toInt32(double number);                    // cut toward zero, wrapped; 0 for what is not a number
std::int32_t asInt(const cJson& value);                 // fractions are cut, a text that holds a number counts
std::int32_t wholeOrZero(const cJson& value);           // anything but a whole number in range gives 0
std::int32_t parseInt(const cJson& value);              // the leading digits (or 0x...) of the value's text, else 0
double asNumber(const cJson& value);                    // like asInt, but keeps fractions
bool asFlag(const cJson& value);                        // false, null, 0 and the empty text are false
bool isAboveZero(const cJson& value);
bool equalsOne(const cJson& value);                     // 1, "1" and true
std::string asText(const cJson& value);                 // a text as it is, a number in its shortest form, "" for null
std::string numberText(double number);                  // "3" and "3.5"

// The value under a key, or null when the key is absent or `object` is none.
const cJson& member(const cJson& object, std::string_view key);
const cJson& member(const cJson& list, std::size_t position);     // the same for the records that are lists
std::vector<int> asInts(const cJson& list);             // empty for what is no list
bool has(const cJson& object, std::string_view key);
bool isGiven(const cJson& object, std::string_view key);    // present, and its value counts as true

void EnsureObjectHasProperties(const cJson& object, std::initializer_list<std::string_view> keys, std::string_view name);
