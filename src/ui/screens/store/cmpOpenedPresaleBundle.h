#pragma once
#include "cExpansionDef.h"
#include "cmpCardReveal.h"

// What a box of a coming set held: cards in their limited edition. It offers another one.
class cmpOpenedPresaleBundle : public cmpCardReveal {
public:
    cmpOpenedPresaleBundle(const cExpansionDef& set, const std::vector<int>& cards, cClosedCB closedCB);
    std::string_view ClassName() const override { return "cmpOpenedPresaleBundle"; }

private:
    void AddCards(const cExpansionPresaleBundleDef& box, const std::vector<int>& cards);
    void Show();

    ui::Ref<cKivoHGroup> mBuyMore;
};
