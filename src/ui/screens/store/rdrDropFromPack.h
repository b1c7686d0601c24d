#pragma once
#include "cKivoContainer.h"
#include "frame/cQuorvansKivoFactory.h"

// What a pack holds for crafting, as large as one of its cards.
class rdrDropFromPack : public cKivoContainer {
public:
    static constexpr double RDR_WIDTH = 138, RDR_HEIGHT = 193;
protected:
    rdrDropFromPack(const std::string& imageName, double scale, const cKivoLabelStyleDef& titleStyle, std::uint32_t titleColour, int amount);
};

class rdrStoneFromPack : public rdrDropFromPack {
public:
    rdrStoneFromPack(int id, int amount)
        : rdrDropFromPack("stone_" + std::to_string(id), .75, cQuorvansUiConstants::LabelStyleGoldKelmScot, cQuorvansUiConstants::COLOR_YELLOW, amount) {}
    std::string_view ClassName() const override { return "rdrStoneFromPack"; }
};

class rdrEssenceFromPack : public rdrDropFromPack {
public:
    rdrEssenceFromPack(int id, int amount)
        : rdrDropFromPack("essence_" + std::to_string(id), 1, cQuorvansUiConstants::LabelStyleHeaderKelmScot, cQuorvansUiConstants::COLOR_YELLOW, amount) {}
    std::string_view ClassName() const override { return "rdrEssenceFromPack"; }
};
