// Subtypes are an ordered list that never changes: random picks depend on the order, and nearly every
// creature shares its card's list.
#pragma once
#include <string>
#include <vector>

using cSubtypes = std::vector<std::string>;
const cSubtypes* interned(cSubtypes list);              // equal lists are one list, which is never freed
