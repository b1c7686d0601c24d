#pragma once
#include "cQuorvansUiConstants.h"
#include "rdrKivoBase.h"

// One choice of a drop-down menu.
struct rDropDownItemData : rKivoBase {
    rDropDownItemData(std::string data, std::string displayName, bool isHighlighted = false,
                      std::uint32_t fontColour = cQuorvansUiConstants::COLOR_WHITE)
        : Data(std::move(data)), DisplayName(std::move(displayName)), ButtonImage(isHighlighted ? "filterbutton_green" : "filterbutton_blue"),
          FontColour(fontColour) {}
    std::string Data;                                   // what the screen acts on
    std::string DisplayName, ButtonImage;
    std::uint32_t FontColour;
};

class rdrDropDownItem : public rdrKivoBase {
public:
    static constexpr double RDR_WIDTH = 100, RDR_HEIGHT = 28;
    explicit rdrDropDownItem(cRendererArgs args) : rdrDropDownItem(std::move(args), RDR_WIDTH) {}
    std::string_view ClassName() const override { return "rdrDropDownItem"; }
    double Width() const override { return mWidth; }
    double Height() const override { return RDR_HEIGHT; }

protected:
    rdrDropDownItem(cRendererArgs args, double width);
private:
    const double mWidth;
};
