#pragma once
#include "frame/rdrDropDownItem.h"

class rdrExtendedDropDownItem : public rdrDropDownItem {
public:
    static constexpr double RDR_WIDTH = 121;
    explicit rdrExtendedDropDownItem(cRendererArgs args) : rdrDropDownItem(std::move(args), RDR_WIDTH) {}
    std::string_view ClassName() const override { return "rdrExtendedDropDownItem"; }
};
