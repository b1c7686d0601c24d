#pragma once
#include "rdrHandCard.h"

// The local player's hand in a row of five places, the newest card on the left.
class cmpHandDisplay : public cBattleWidget {
public:
    static constexpr double CMP_WIDTH = 716, CMP_HEIGHT = 197;
    cmpHandDisplay(cPlayer& player, std::function<void()> handClickCB);
    std::string_view ClassName() const override { return "cmpHandDisplay"; }
    void CleanUp() override;
    void SetEnabled(bool) override;
    void UpdateDisplay();

    // A tutorial allows only one card, by its definition. The caller redraws.
    void SelectCardFromHand(int cardDefId, bool showBanishButton);
    void PlayCardFromHand(int cardDefId, bool showBanishButton);
    void TutorialBanishCardFromHand(int cardDefId);
    void ResetHandState();
    bool IsTutorialSelectingCardFromHand() const { return mCardToSelect >= 0; }

private:
    static constexpr double GAP = 5;
    cKivoRows Rows() const;
    void MoveCards();
    void Restrict(rdrHandCard& place, int allowedCard, double arrowTop);
    void HandCardClicked(const rdrHandCard& place);

    cPlayer& mPlayer;
    std::function<void()> mHandClickCB;
    ui::Ref<cKivoHGrid> mGrid;
    std::vector<int> mCards;                            // as they lay at the last redraw
    int mCardToSelect = -1, mCardToPlay = -1, mCardToBanish = -1;
    bool mShowBanishButton = true;
};
