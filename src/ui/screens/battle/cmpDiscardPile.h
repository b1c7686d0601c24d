#pragma once
#include "battleParts.h"
#include "frame/cBoxLabel.h"

class cPlayer;
class cmpStaticCard;

// A side's discard pile: its top card, its size, and on a tap the list of its cards until the next update.
class cmpDiscardPile : public cBattleWidget {
public:
    explicit cmpDiscardPile(eTeam team);                // 53 x 73, the opponent's 38 x 52
    ~cmpDiscardPile() override;
    std::string_view ClassName() const override { return "cmpDiscardPile"; }
    void CleanUp() override;
    void UpdateDisplay();

private:
    struct cLook { double Width, Height, CardScale, FontSize, ListTop, ArrowTop; };
    static constexpr cLook MINE{53, 73, eCardScale::CARD_SCALE_DISCARD, 36, -255, 257};
    static constexpr cLook OPPONENTS{38, 52, eCardScale::CARD_SCALE_OPPONENT_DISCARD, 24, 45, -10};
    cmpDiscardPile(eTeam team, const cLook&);
    void BuildPile(bool isMine);
    void BuildList(bool isMine);
    const cPlayer* Player() const;                      // none where there is no battle
    void TopCardClicked();
    void ShowList(const cPlayer&);

    const eTeam mTeam;
    const cLook& mLook;
    ui::Ref<cmpStaticCard> mTopCard;
    ui::Ref<cBoxLabel> mCount;
    ui::Ref<cKivoContainer> mListPanel;
    ui::Ref<cKivoSmoothGrid> mList;                     // made anew at each opening
};

// The tooltip of a discarded card, made when the pointer comes. Its owner drops it with the card.
void showDiscardedCard(cKivoComponent& owner, int cardDefId, eTeam team);
