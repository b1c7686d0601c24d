// Statistics that are shown together under one heading.
#pragma once
#include "json.h"
#include <string>
#include <vector>

struct cStatGroupDef {
    explicit cStatGroupDef(const cJson& object);
    int DefId = 0;
    std::vector<std::string> Stats;                     // their keys, in the order of display
};
