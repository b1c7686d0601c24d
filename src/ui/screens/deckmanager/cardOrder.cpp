#include "cardOrder.h"
#include "cDefDataMgr.h"
#include "frame/shortcuts.h"

int CardCompare(const cCardDef& a, const cCardDef& b) {
    const auto rank = [](const cCardDef& card) { return std::tuple(card.CardType, card.ManaCost, card.Rarity); };       // tokens first
    if (rank(a) != rank(b)) return rank(a) < rank(b) ? -1 : 1;
    return toLower(a.CardNameLocalized()).compare(toLower(b.CardNameLocalized()));
}

int CardCompare(int a, int b) {
    return a == b ? 0 : CardCompare(game().GetCardDef(a), game().GetCardDef(b));
}
