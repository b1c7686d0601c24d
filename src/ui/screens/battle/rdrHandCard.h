#pragma once
#include "frame/cQuorvansKivoFactory.h"
#include "names.h"

struct rHandCardData : rKivoBase {
    rHandCardData() = default;                          // an empty place, which is hidden
    rHandCardData(int cardDefId, int handIndex, eTeam team);
    int CardDefId = -1;
    int HandIndex = -1;                                 // in the player's hand, the oldest card at 0
    eTeam Team = eTeam::None;
    bool CardIsVisible = false, IsFoil = false, IsLimitedEdition = false;
};

// One card of the hand: what it costs now, whether and how it can be cast. Selected, it offers its banishment.
class rdrHandCard : public rdrKivoBase {
public:
    static constexpr double RDR_WIDTH = 138, RDR_HEIGHT = 193;
    explicit rdrHandCard(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrHandCard"; }
    void CleanUp() override;
    double Width() const override { return RDR_WIDTH; }
    double Height() const override { return RDR_HEIGHT; }
    void UpdateData(const cKivoRow&) override;
    void Update();

    int HandIndex() const { return Row().HandIndex; }
    void SetSelected(bool);
    bool ShowBanishButton = true;                       // while it is selected
    int TutorialPlayCardFromHand = -1, TutorialBanishCardDefId = -1;        // the card that a tutorial waits for

private:
    const rHandCardData& Row() const { return static_cast<const rHandCardData&>(*Data()); }
};
