#pragma once
#include "cmpDeckCards.h"
#include "popups/deckLook.h"

class cDeckRules;

// How many cards a deck or sideboard holds, of which kinds, and what they cost.
class cmpDeckStats : public cKivoContainer {
public:
    cmpDeckStats();
    std::string_view ClassName() const override { return "cmpDeckStats"; }
    void ShowDeck(const cmpDeckCards::cRows&, const cDeckRules*);       // red where the rules want more or fewer cards
    void ShowSideboard(const cmpDeckCards::cRows&);

private:
    void Show(const cmpDeckCards::cRows&, int limit);

    std::array<ui::Ref<cKivoLabel>, NUM_FIGURES> mLabels;
};
