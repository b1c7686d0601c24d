#pragma once
#include "cKivoTextInput.h"
#include "cmpCardFilterSelector.h"
#include "rdrOwnedCard.h"

// The cards that could join a deck, at the foot of the editor, with all that finds one among them.
class cmpCardBrowser : public cKivoContainer {
public:
    struct cCallbacks {
        std::function<void(const rOwnedCardData&)> CardChosen;
        std::function<void()> Filtered;                 // the player looks for other cards
        std::function<void()> FiltersOpened;
        std::function<void(bool on)> ShowUnownedChanged;        // none: cards that the player lacks are not offered
    };
    struct cFor {                                       // what the cards are for
        const cDeckRules* Rules = nullptr;
        std::shared_ptr<const cDeckDef> Deck;
        std::shared_ptr<const cCardData> CardPool;      // in place of the player's own cards
    };
    cmpCardBrowser(cFor purpose, cCallbacks callbacks);
    std::string_view ClassName() const override { return "cmpCardBrowser"; }
    void CleanUp() override;

    void SetDeck(std::shared_ptr<const cDeckDef> deck); // as it stands now
    void ShowOwnedCards(const cDeckRules*);             // from the first page on
    void ShowUnownedCards(const cDeckRules*);           // all that are sold, with their prices. They must be known
    static int PriceOf(int card);                       // of one copy, in gems; 0 while nobody sells it
    void ShowPageOf(const std::vector<int>& cards);     // of the first one that there is
    // Whether the player looks for it. Of a card that is in the deck it does not matter whether a copy is left.
    bool DoesCardMatchFilters(const cCardDef&, bool isInDeck = false) const;

    bool IsShowingUnowned() const { return mShowUnownedCheckBox && mShowUnownedCheckBox->Selected(); }
    void SetShowUnowned(bool on) { if (mShowUnownedCheckBox) mShowUnownedCheckBox->SetSelected(on); }
    const ui::Ref<cKivoSwapGrid>& AvailableCardsGrid() const { return mAvailableCardsGrid; }
    void CloseFilters() { if (mCardFilterSelector && mCardFilterSelector->visible) FiltersClicked(); }
    void SetFiltersEnabled(bool);                       // what finds cards
    void SetCardsEnabled(bool);

private:
    void CreateFilterButtons();
    void CreateShowUnownedCheckBox();
    void CreateGrid(const cRendererClass&, cKivoRows);
    void FiltersClicked();
    void Filter();

    cQuorvansKivoFactory mUiFactory{*this};
    cFor mFor;
    cCallbacks mCallbacks;
    std::string mSearched;                              // in lower case
    ui::Ref<cKivoSwapGrid> mAvailableCardsGrid;
    ui::Ref<cmpCardFilterSelector> mCardFilterSelector; // from when it is first opened
    ui::Ref<cKivoImage> mCardFiltersButton, mResetCardFiltersButton;
    ui::Ref<cKivoTextInput> mCardTextSearchBox;
    ui::Ref<cKivoCheckBox> mShowUnownedCheckBox;
};
