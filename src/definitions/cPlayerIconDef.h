// A picture that a player can go by.
#pragma once
#include "json.h"
#include "names.h"
#include <string>

struct cPlayerIconDef {
    explicit cPlayerIconDef(const cJson& object);
    int DefId = 0, RequiredWins = 0;
    bool Enabled = false;
    std::string ImageName;
    eQuorvans Quorvan = NONE;
};
