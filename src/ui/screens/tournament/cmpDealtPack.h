#pragma once
#include "cardface/cmpStaticCard.h"
#include "cPackDef.h"
#include "frame/cQuorvansKivoFactory.h"

// The cards of one pack, in the rows that belong to it, above the middle of the game. It covers the game's whole area.
class cmpDealtPack : public cKivoContainer {
public:
    cmpDealtPack(const std::vector<int>& cards, int packDefId);
    std::string_view ClassName() const override { return "cmpDealtPack"; }
    using cCards = std::vector<ui::Ref<cmpStaticCard>>;
    const cCards& Cards() const { return mCards; }
    void Hide();                                        // until they come out
    double Open(bool withHighlights);                   // they come out of the pack's picture. Returns the seconds until the last one has landed
    void Leave();                                       // to the right, and for good

private:
    const cPackDef& mPack;
    cCards mCards;
    std::vector<ui::Point> mPlaces;
};
