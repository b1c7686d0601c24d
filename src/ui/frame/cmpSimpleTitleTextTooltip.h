#pragma once
#include "cKivoContainer.h"
#include "cKivoLabel.h"

// The game's tooltip: a title, if there is one, over a text, on a frame that fits both as they first were.
class cmpSimpleTitleTextTooltip : public cKivoContainer {
public:
    cmpSimpleTitleTextTooltip(const std::string& title, std::uint32_t titleColour, std::uint32_t titleOutline, const std::string& body);
    std::string_view ClassName() const override { return "cmpSimpleTitleTextTooltip"; }
    void UpdateText(const std::string& title, const std::string& body);         // html

private:
    void PlaceBody();
    ui::Ref<cKivoLabel> mTitle, mBody;
};
