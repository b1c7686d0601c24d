#pragma once
#include "cKivoTextInput.h"
#include "frame/cmpPopup.h"

// For developers: takes a deck as text, and copies the one that is edited.
class cmpImportDeckPopup : public cmpPopup {
public:
    cmpImportDeckPopup(const std::vector<int>& cards, std::function<void(const std::string& text)> closedCB);
    std::string_view ClassName() const override { return "cmpImportDeckPopup"; }

private:
    std::function<void(const std::string& text)> mClosedCB;
    ui::Ref<cKivoImage> mFrame;
    ui::Ref<cKivoTextInput> mText;
};

std::string textOfCards(const std::vector<int>& cards);                // "[12,40,40]"
std::optional<std::vector<int>> cardsFromText(const std::string& text);        // none for what is no list of known cards
