#pragma once
#include "rdrHandCard.h"
#include <set>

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
    void Lock() { mIsLocked = true; }                   // from then on only the lesson opens a card

private:
    static constexpr double GAP = 5;
    cKivoRows Rows() const;
    void MoveCards();
    int AwaitedCard() const { return std::max({mCardToSelect, mCardToPlay, mCardToBanish}); }
    void Restrict(rdrHandCard& place);
    void HandCardClicked(const rdrHandCard& place);

    cPlayer& mPlayer;
    std::function<void()> mHandClickCB;
    ui::Ref<cKivoHGrid> mGrid;
    std::vector<int> mCards;                            // as they lay at the last redraw
    int mCardToSelect = -1, mCardToPlay = -1, mCardToBanish = -1;
    bool mShowBanishButton = true, mIsLocked = false;
    std::set<const rdrHandCard*> mPointedAt;            // an arrow for each place, however often it is drawn
};
