#pragma once
#include "cmpDeckCards.h"
#include "popups/deckLook.h"

class cDeckRules;

// How many cards a deck or sideboard holds, of which kinds, and what they cost.
class cmpDeckStats : public cKivoContainer {
public:
    cmpDeckStats();
    std::string_view ClassName() const override { return "cmpDeckStats"; }
    void Show(const std::vector<int>& cards, int limit, bool isWrong = false);          // wrong: their number is red
    void ShowDeck(const cmpDeckCards::cRows&, const cDeckRules*);       // wrong: the rules want more or fewer cards
    void ShowSideboard(const cmpDeckCards::cRows&);

private:
    std::array<ui::Ref<cKivoLabel>, NUM_FIGURES> mLabels;
};
