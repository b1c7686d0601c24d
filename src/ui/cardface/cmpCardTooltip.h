#pragma once
#include "cmpDynamicCard.h"

// A card at full size, and beside it what it is and what its abilities do.
class cmpCardTooltip : public cKivoComponent {
public:
    static constexpr int WIDTH = cmpDynamicCard::CARD_WIDTH, HEIGHT = cmpDynamicCard::CARD_HEIGHT;

    // Live ones show a creature in play, and nothing before `UpdateCreatureSlotTooltip`. Cards of the opponent's team, and
    // flipped ones, have their text on the left.
    explicit cmpCardTooltip(int cardDefId, bool isDynamic = false, eTeam owner = eTeam::None, bool isFoil = false,
                            bool isLimitedEdition = false, bool isFlipped = false);
    std::string_view ClassName() const override { return "cmpCardTooltip"; }
    void CleanUp() override;

    void UpdateCreatureSlotTooltip(const cCreatureInst& creature);      // of a live one
    void ReloadStaticCard();                            // when it is shown again
    double Width() const override { return 532; }
    double Height() const override { return 359; }

private:
    void ShowText(const cCardDef&, const cCreatureInst*);
    double WriteLines(const cCardDef&, const cCreatureInst*, double bodySize);      // how far down they reach
    void ShowSet(const cCardDef&);
    double Middle() const;

    const int mCardDefId;
    const bool mIsLimitedEdition;
    ui::Ref<ui::Picture> mCardImage;                    // of a static one
    ui::Ref<cmpDynamicCard> mDynamicCard;
    ui::Ref<cKivoContainer> mPanel;                     // the text
    ui::Ref<cKivoSwf> mFoilSwf;
};
