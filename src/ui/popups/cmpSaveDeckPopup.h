#pragma once
#include "cmpDeckSelectorPopupItem.h"
#include "frame/cmpPopup.h"

// The player chooses one of his deck slots for somebody's deck, or leaves it.
class cmpSaveDeckPopup : public cmpPopup {
public:
    // One of the two is called once the popup has gone.
    explicit cmpSaveDeckPopup(std::function<void(int slot)> save, std::function<void()> skip = nullptr);
    std::string_view ClassName() const override { return "cmpSaveDeckPopup"; }

private:
    void CreateSlots();
    void DeckSelectedCB(const cDeck& deck);
    void ClosePopup(std::function<void()> then);

    const ui::Ref<cKivoImage> mBackground;
    ui::Ref<cKivoImage> mSaveButton;
    std::vector<ui::Ref<cmpDeckSelectorPopupItem>> mItems;
    int mSelectedSlot = -1;
};

// What he owns of these cards takes the place of the deck in that slot, which keeps its name.
void CopyDeckIntoSlot(int slot, const std::vector<int>& deckCards, const std::vector<int>& sideboardCards);
