#pragma once
#include "cardface/cmpStaticCard.h"
#include "frame/cQuorvansKivoFactory.h"

// A lesson on kinds or rarities of cards: they come in one after the other, and each is named.
class cmpTutorialCardsOverlay : public cKivoContainer {
public:
    cmpTutorialCardsOverlay();
    std::string_view ClassName() const override { return "cmpTutorialCardsOverlay"; }
    void ShowCardTypes(const std::vector<int>& cards);
    void ShowCardRarities(const std::vector<int>& cards);
    void BeginGlowCard(int card);                       // one of them, while the others are dark
    void EndGlowCard(int card);

private:
    using cName = std::function<ui::Ref<cKivoLabel>(const cCardDef&)>;
    void Show(const std::vector<int>& cards, double scale, const cName& nameOf);

    cQuorvansKivoFactory mUiFactory{*this};
    std::vector<ui::Ref<cmpStaticCard>> mCards;
};
