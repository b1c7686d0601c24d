// The game server's records are lists in which each value has its place.
#pragma once
#include "json.h"

inline int number(const cJson& record, std::size_t place) { return asInt(member(record, place)); }

template<class Record> std::vector<Record> recordsOf(const cJson& rows) { return std::vector<Record>(rows.begin(), rows.end()); }
