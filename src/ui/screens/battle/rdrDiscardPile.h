#pragma once
#include "battleParts.h"
#include "frame/cBoxLabel.h"

struct rDiscardPileData : rKivoBase {
    rDiscardPileData(int cardDefId, int index, eTeam team) : CardDefId(cardDefId), Index(index), Team(team) {}
    int CardDefId;
    int Index;                                          // in the pile, the oldest card at 0
    eTeam Team;
};

// A line in the list of discarded cards.
class rdrDiscardPile : public rdrKivoBase {
public:
    static constexpr double RDR_WIDTH = 148, RDR_HEIGHT = 20;
    explicit rdrDiscardPile(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrDiscardPile"; }
    double Width() const override { return RDR_WIDTH; }
    double Height() const override { return RDR_HEIGHT; }
    void UpdateData(const cKivoRow&) override;

private:
    const rDiscardPileData& Row() const { return static_cast<const rDiscardPileData&>(*Data()); }
    void Show();
    ui::Ref<cKivoRectangle> mStripe;
    ui::Ref<cBoxLabel> mName;
};
