#pragma once
#include "frame/cQuorvansKivoFactory.h"
#include "rdrKivoBase.h"
#include "smartfox/crafting/craftingRecords.h"

struct rCraftableItemData : rKivoBase {
    rCraftableItemData(const cCraftingOption& option, int gridIndex) : CraftingOption(option), GridIndex(gridIndex) {}
    cCraftingOption CraftingOption;
    int GridIndex;                                      // among all options
};

std::string percentText(double part);                   // "12.5"

// One of the cards that a recipe may lead to, and how likely that is.
class rdrCraftableItem : public rdrKivoBase {
public:
    static constexpr int RDR_WIDTH = 316, RDR_HEIGHT = 32;
    explicit rdrCraftableItem(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrCraftableItem"; }
    double Width() const override { return Scale(RDR_WIDTH); }
    double Height() const override { return Scale(RDR_HEIGHT); }
    void UpdateData(const cKivoRow&) override;          // none: nothing is shown

private:
    void Show();
    void PointerCame();
    cQuorvansKivoFactory mUiFactory{*this};
    ui::Ref<cKivoContainer> mContent;
    ui::Ref<cKivoRectangle> mHighlight;
    ui::Ref<cKivoLabel> mChance, mName;
};
