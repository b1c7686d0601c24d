// What single cards cost today: the same for everybody, and new at midnight UTC.
#pragma once
#include <cstdint>

struct cCardDef;

int gemPriceOf(const cCardDef& card);
std::int64_t pricesEnd();                               // server time
