// Whom a guild looks for: a least rating, a least number of stars, and how much they play.
#pragma once
#include "json.h"
#include <string>

namespace guild {
enum eFilter { FILTER_RATING, FILTER_STARS, FILTER_ACTIVITY, NUM_FILTERS };
int filterValue(const cJson& filters, std::size_t which);           // numbers may come as text; 0: anybody
std::string withFilters(std::string text, const cJson& filters);    // fills the placeholders of a text
}
