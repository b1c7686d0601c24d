// Tutorials that are known by number: those whose progress the server keeps, and those that the player picks from a list.
#pragma once
#include "json.h"
#include <string>

struct cTutorialDef {
    explicit cTutorialDef(const cJson& object);
    int DefId = 0, Length = 0;
};

struct cAdvancedTutorialDef {
    explicit cAdvancedTutorialDef(const cJson& object);
    std::string NameLocalized() const;
    std::string DescriptionLocalized() const;

    int DefId = 0;
    std::string IconName, SequenceName;
};
