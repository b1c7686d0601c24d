#pragma once
#include "cmpDeckSelectorPopupItem.h"
#include "rdrKivoBase.h"

struct rDeckSelectorData : rKivoBase {
    eDeckType SelectingDeckType = eDeckType::GENERIC;
    int DeckIndex = 0;
    const cDeckRules* DeckRules = nullptr;
    cDeckCB DeckClickedCB, EditDeckClickedCB;
};

// The same item in a list whose pages are turned.
class rdrDeckSelector : public rdrKivoBase {
public:
    static constexpr double RDR_WIDTH = cmpDeckSelectorPopupItem::RDR_WIDTH, RDR_HEIGHT = cmpDeckSelectorPopupItem::RDR_HEIGHT;
    explicit rdrDeckSelector(cRendererArgs args) : rdrKivoBase(std::move(args)) { Update(); }
    std::string_view ClassName() const override { return "rdrDeckSelector"; }
    double Width() const override { return Scale(RDR_WIDTH); }
    double Height() const override { return Scale(RDR_HEIGHT); }
    void UpdateData(const cKivoRow&) override;

private:
    void Update();
    ui::Ref<cmpDeckSelectorPopupItem> mItem;
};
