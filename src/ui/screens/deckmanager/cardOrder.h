// The order in which cards are listed: by kind, cost, rarity and name.
#pragma once
#include "cCardDef.h"

int CardCompare(const cCardDef& a, const cCardDef& b);  // below 0: the first comes first
int CardCompare(int a, int b);                          // by their ids
