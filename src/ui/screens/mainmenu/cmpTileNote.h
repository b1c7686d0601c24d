#pragma once
#include "frame/cQuorvansKivoFactory.h"

// A dark strip at the foot of a tile, as wide as its words: golden ones, then white ones. Hidden until there are any.
class cmpTileNote : public cKivoContainer {
public:
    cmpTileNote() : cKivoContainer(0, 26) { visible = pointer = pointerChildren = false; }
    std::string_view ClassName() const override { return "cmpTileNote"; }
    void Show(const std::string& golden, const std::string& white = "");

private:
    std::string mShown;
};
