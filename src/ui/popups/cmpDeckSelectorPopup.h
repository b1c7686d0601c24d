#pragma once
#include "cmpDeckSelectorPopupItem.h"
#include "frame/cmpPopup.h"

struct cDeckSelectorPopupData {
    std::function<void(const std::string& deckName)> DeckSelectedCB = nullptr;
    int LadderId = -1, TournamentDefId = -1;            // what the deck is for; -1: neither
    bool SelectEmptySlot = false;                       // a tutorial waits for the slot that it points at
    bool SelectGuildWarDeck = false, SelectSkirmishDeck = false;
    bool TutorialWaitForBeginnerDeckSelect = false;     // it waits for any choice
    const char* QuestionKey = "deck_selector_popup_choose_your_deck";           // where no rules are to be named
    bool ShowCloseButton = true;
    std::function<void()> ClosedCB = nullptr;           // once a choice has closed the popup
};

// All of the player's deck slots: he chooses a deck, edits one that does not fit, or buys room for another.
class cmpDeckSelectorPopup : public cmpPopup {
public:
    explicit cmpDeckSelectorPopup(cDeckSelectorPopupData data);
    std::string_view ClassName() const override { return "cmpDeckSelectorPopup"; }

private:
    struct cPurpose {
        eDeckType Type = eDeckType::GENERIC;
        const cDeckRules* Rules = nullptr;
    };
    cPurpose Purpose() const;
    void CreateSubtitle();
    void ShowSlots(bool scrollToEnd = false);           // as they are now
    void CreateDeckGrid(bool scrollToEnd);
    void CreateDeckPages(bool showLast);
    int TutorialSlot() const;
    void PointToTutorialSlot();
    void CreatePurchaseRow();
    void PurchaseDeckSlotCB();
    void DeckSelectedCB(const cDeck& deck);
    void DeckEditClickedCB(const cDeck& deck);
    void CloseClickedCB();

    cDeckSelectorPopupData mData;
    const cPurpose mPurpose;
    const ui::Ref<cKivoImage> mBackground;
    ui::Ref<cKivoContainer> mSlots;
    std::vector<ui::Ref<cmpDeckSelectorPopupItem>> mItems;
    cListener mHeroesRotated;
};
