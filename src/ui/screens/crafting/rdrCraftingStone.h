#pragma once
#include "cmpLightBeads.h"
#include "rdrKivoBase.h"

class rdrCraftingStone;

struct rCraftingStoneData : rKivoBase {
    rCraftingStoneData(int stoneDefId, std::function<void(rdrCraftingStone&)> selectedCB) : StoneDefId(stoneDefId), SelectedCB(std::move(selectedCB)) {}
    int StoneDefId;
    std::function<void(rdrCraftingStone&)> SelectedCB;
};

// A kind of stone, and how many the player has. The screen decides which one is chosen.
class rdrCraftingStone : public rdrKivoBase {
public:
    static constexpr int RDR_WIDTH = 117, RDR_HEIGHT = 142;
    explicit rdrCraftingStone(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrCraftingStone"; }
    double Width() const override { return Scale(RDR_WIDTH); }
    double Height() const override { return Scale(RDR_HEIGHT); }
    void Redraw() override;                             // counts anew
    void UpdateData(const cKivoRow&) override;
    int StoneDefId() const { return static_cast<const rCraftingStoneData&>(*Data()).StoneDefId; }
    void SetSelected(bool);

private:
    void Show();
    void RefreshQuantity();
    cQuorvansKivoFactory mUiFactory{*this};
    ui::Ref<cKivoImage> mStone;
    ui::Ref<cKivoLabel> mCount;
    ui::Ref<cmpLightBeads> mBeads;
};
