#pragma once
#include "cExpansionDef.h"
#include "cmpSalePage.h"

// Announces a set: it is not even in presale yet.
class cmpExpansionHype : public cmpSalePage {
public:
    explicit cmpExpansionHype(const cExpansionDef& set);
    std::string_view ClassName() const override { return "cmpExpansionHype"; }
private:
    void Shown() override { FadeToBackground("set_" + std::to_string(mExpansionDef.DefId) + "_hype"); }
    const cExpansionDef& mExpansionDef;
};
