#pragma once
#include "cardface/rdrCard.h"

// A card in one line: its name and its cost, on the colour of its rarity.
class rdrDeckCardSmall : public rdrCard {
public:
    static constexpr double RDR_WIDTH = 167, RDR_HEIGHT = 35;
    explicit rdrDeckCardSmall(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrDeckCardSmall"; }
    double Width() const override { return Scale(RDR_WIDTH); }
    double Height() const override { return Scale(RDR_HEIGHT); }
    void UpdateData(const cKivoRow&) override;
    void Update() override;

private:
    ui::Ref<cKivoContainer> mContent;
};
