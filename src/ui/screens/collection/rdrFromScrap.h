/*
 * Declares the tile for a scrapping result and its two kinds, stones and essences. The shared base
 * does the drawing, and the kinds differ in image prefix and scale.
 */
#pragma once
#include "cKivoContainer.h"
#include <string>

// What scrapped cards leave behind, with its name and how many.
class rdrFromScrap : public cKivoContainer {
public:
    static constexpr double RDR_WIDTH = 138, RDR_HEIGHT = 170;
protected:
    rdrFromScrap(const std::string& imageName, double scale, int amount);
    // Set by the base constructor, so a derived constructor may use it at once.
    ui::Ref<cKivoComponent> mPicture;
};

class rdrStoneFromScrap : public rdrFromScrap {
public:
    rdrStoneFromScrap(int id, int amount);
    std::string_view ClassName() const override { return "rdrStoneFromScrap"; }
};

class rdrEssenceFromScrap : public rdrFromScrap {
public:
    rdrEssenceFromScrap(int id, int amount) : rdrFromScrap("essence_" + std::to_string(id), 1, amount) {}
    std::string_view ClassName() const override { return "rdrEssenceFromScrap"; }
};
