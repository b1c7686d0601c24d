#pragma once
#include "cardface/cmpDynamicCard.h"
#include "cardface/rdrCard.h"
#include "cDeckDef.h"
#include "cmpRefusal.h"

class cCardData;
class cDeckRules;

// A card that could join a deck.
struct rOwnedCardData : rCardData {
    rOwnedCardData(const cDeckRules* deckRules, int cardDefId, bool isFoil = false, bool isLimitedEdition = false,
                   std::shared_ptr<const cDeckDef> currentDeck = nullptr, std::shared_ptr<const cCardData> tournamentCardData = nullptr)
        : rCardData(cardDefId, isFoil, isLimitedEdition), DeckRules(deckRules), CurrentDeck(std::move(currentDeck)),
          TournamentCardData(std::move(tournamentCardData)) {}
    const cDeckRules* DeckRules;                        // they limit the copies; null: nothing does
    std::shared_ptr<const cDeckDef> CurrentDeck;        // as it stands
    std::shared_ptr<const cCardData> TournamentCardData;        // whose copies count in place of the player's own

    int Spare() const;                                  // copies that the deck does not hold
    virtual std::string ReasonAgainst() const;          // the key of the text that says why the card may not join, or ""
};

class rdrOwnedCard : public rdrCard {
public:
    static constexpr int RDR_WIDTH = 138, RDR_HEIGHT = 194;

    explicit rdrOwnedCard(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrOwnedCard"; }
    void CleanUp() override;
    double Width() const override { return RDR_WIDTH; }
    double Height() const override { return RDR_HEIGHT; }
    void UpdateData(const cKivoRow&) override;
    void Redraw() override;
    void Update() override;
    bool MayJoin() const { return mCardArea->Enabled(); }

protected:
    const rOwnedCardData* Row() const { return static_cast<const rOwnedCardData*>(Data().get()); }
    virtual void CardClickedCB();
    virtual void MouseOverComponentCB();
    virtual void MouseOutComponentCB() {}
    void ShowBadge(const std::string& text, std::uint32_t colour);      // nothing for an empty text

    ui::Ref<cKivoContainer> mBack;                      // behind the card
    ui::Ref<cmpDynamicCard> mCard;                      // borrowed

private:
    ui::Ref<cKivoContainer> mCardArea;
    ui::Ref<cmpRefusal> mRefusal;
    ui::Ref<cKivoLabel> mCopies;
};
