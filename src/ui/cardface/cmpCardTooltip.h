#pragma once
#include "cmpDynamicCard.h"
#include "cmpStaticCard.h"

// A card at full size, and beside it what it is and what its abilities do.
class cmpCardTooltip : public cKivoComponent {
public:
    static constexpr int WIDTH = cmpDynamicCard::CARD_WIDTH, HEIGHT = cmpDynamicCard::CARD_HEIGHT;      // of the card
    static constexpr double CMP_WIDTH = 532, CMP_HEIGHT = 359;

    // Live ones show a creature in play, and nothing before `UpdateCreatureSlotTooltip`. Cards of the opponent's team, and
    // flipped ones, have their text on the left.
    explicit cmpCardTooltip(int cardDefId, bool isDynamic = false, eTeam owner = eTeam::None, bool isFoil = false,
                            bool isLimitedEdition = false, bool isFlipped = false);
    std::string_view ClassName() const override { return "cmpCardTooltip"; }

    void UpdateCreatureSlotTooltip(const cCreatureInst& creature);      // of a live one
    void ReloadStaticCard() { if (mStaticCard) mStaticCard->ReloadImage(); }    // when it is shown again
    double Width() const override { return CMP_WIDTH; }
    double Height() const override { return CMP_HEIGHT; }

private:
    void ShowText(const cCardDef&, const cCreatureInst*);
    // Whether they fit. `explainsAll`: also keywords that the card only speaks of.
    bool WriteLines(const cCardDef&, const cCreatureInst*, double bodySize, bool explainsAll = false);
    void ShowSet(const cCardDef&);
    ui::Rect TextRoom() const;

    const bool mIsLimitedEdition;
    ui::Ref<cmpStaticCard> mStaticCard;                 // either of them
    ui::Ref<cmpDynamicCard> mDynamicCard;
    ui::Ref<cKivoContainer> mPanel;                     // the text
};

// Its place: at the screen's left edge or at its right one. The owner makes it when the pointer comes.
void placeCardTooltip(cKivoComponent& owner, eKivoHAlign edge);
void explainCard(cKivoComponent& owner, int cardDefId); // with a tooltip that is made when somebody points
