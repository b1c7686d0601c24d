#pragma once
#include "cmpLightBeads.h"
#include "rdrKivoBase.h"

struct cEssenceDef;
class rdrCraftingEssence;

struct rCraftingEssenceData : rKivoBase {
    rCraftingEssenceData(int essenceDefId, std::function<void(rdrCraftingEssence&)> selectedCB)
        : EssenceDefId(essenceDefId), SelectedCB(std::move(selectedCB)) {}
    int EssenceDefId;
    std::function<void(rdrCraftingEssence&)> SelectedCB;
    int AmountUsed = 0;                                 // by the recipe
};

// A faction's essence: what the recipe uses of it, and what is left then.
class rdrCraftingEssence : public rdrKivoBase {
public:
    static constexpr int RDR_WIDTH = 116, RDR_HEIGHT = 141;
    explicit rdrCraftingEssence(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrCraftingEssence"; }
    double Width() const override { return Scale(RDR_WIDTH); }
    double Height() const override { return Scale(RDR_HEIGHT); }
    void UpdateData(const cKivoRow&) override;
    const cEssenceDef& EssenceDef() const { return *mDef; }
    void SetSelected(bool);
    int AmountUsed() const { return Row().AmountUsed; }
    void SetAmountUsed(int);                            // throws for more than there is

private:
    rCraftingEssenceData& Row() const { return static_cast<rCraftingEssenceData&>(*Data()); }
    void Show();
    int AmountHeld() const;
    void ShowAmounts();
    cQuorvansKivoFactory mUiFactory{*this};
    const cEssenceDef* mDef = nullptr;
    ui::Ref<cKivoImage> mEssence;
    ui::Ref<cKivoLabel> mLeft, mUsed;
    ui::Ref<cmpLightBeads> mBeads;
};
