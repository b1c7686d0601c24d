#pragma once
#include "cKivoContainer.h"

// What a pack is called, and what is inside. Both texts are in the player's language.
class cmpPackTooltip : public cKivoContainer {
public:
    cmpPackTooltip(const std::string& title, const std::string& text);
    std::string_view ClassName() const override { return "cmpPackTooltip"; }
};
