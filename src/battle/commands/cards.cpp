#include "commands/cards.h"
#include "cBattleMgr.h"
#include "cDefDataMgr.h"
#include "commands/gear.h"

namespace {

const cCardDef& cardOf(int id) { return cGlobals::GameData->GetCardDef(id); }

void insertIntoDeck(cPlayer& player, int card, eDeckPosition position) {
    std::ptrdiff_t place = position == POSITION_BOTTOM ? 0 : std::ssize(player.Deck);
    if (position == POSITION_RANDOM) place = int(manager().GetRandomIntegerInRange(0, int(player.Deck.size())));
    player.Deck.insert(player.Deck.begin() + place, card);
}

bool isWanted(const cCardDef& card, eCardType type, cQuorvans quorvans, int minMana, int maxMana) {
    return card.CardType == type && contains(quorvans, card.Quorvan) && card.ManaCost >= minMana && card.ManaCost <= maxMana;
}

} // namespace

int cCommandPlayerDiscardCard::Execute(cCardBattle& battle) const {
    cPlayer& player = battle.Player(Team);
    if (HandIndex != -1) return player.DiscardCard(HandIndex, Banish);
    const int index{manager().GetRandomIntegerInRange(0, int(player.Hand.size()) - 1)};
    return player.DiscardCard(index, Banish);
}

void cCommandPlayerAddCardToHand::Execute(cCardBattle& battle) const { battle.Player(Team).AddCardBackToHand(DefId); }

void cCommandPlayerDrawCard::Execute(cCardBattle& battle) const {
    for (int i = 0; i < NumCards; ++i) battle.Player(Team).DrawCard(false, FromOpponent);
}

void cCommandPlayerAddCardToDeck::Execute(cCardBattle& battle) const { insertIntoDeck(battle.Player(Team), DefId, Position); }

void cCommandPlayerSearchDeckForCard::Execute(cCardBattle& battle) const { battle.Player(Team).SearchForCard(Search); }

void cCommandPlayerPlayCreatureFromDeck::Execute(cCardBattle& battle) const {
    cList<int>& deck = battle.Player(At.Team).Deck;
    const auto found = std::find_if(deck.rbegin(), deck.rend(), [&](int id) {
        return isWanted(cardOf(id), eCardType::CREATURE, Quorvans, MinMana, MaxMana) && (DefId == -1 || DefId == id);
    });
    if (found == deck.rend()) return;
    const int card = *found;
    deck.erase(std::next(found).base());
    manager().Execute(cCommandSlotPutCreatureInSlot{.CreatureDefId = card, .At = At, .RunEnterEffect = RunEnterEffect});
}

void cCommandPlayerPlayGearFromDeck::Execute(cCardBattle& battle) const {
    cList<int>& deck = battle.Player(Team).Deck;
    const auto found = std::find_if(deck.begin(), deck.end(), [&](int id) { return isWanted(cardOf(id), eCardType::GEAR, Quorvans, MinMana, MaxMana); });
    if (found == deck.end()) return;
    const int card = *found;
    deck.erase(found);
    manager().Execute(cCommandGearCreate{card, Team});
}

void cCommandPlayerSwitchHands::Execute(cCardBattle& battle) const {
    if (Target == Source) return;
    const auto take = [&](eTeam team) {
        cList<int>& hand = battle.Player(team).Hand;
        const std::vector<int> cards(hand.begin(), hand.end());
        hand.clear();
        return cards;
    };
    const std::vector<int> targets = take(Target), sources = take(Source);
    for (int card : targets) manager().Execute(cCommandPlayerAddCardToHand{card, Source});
    for (int card : sources) manager().Execute(cCommandPlayerAddCardToHand{card, Target});
}

std::vector<int> cCommandPlayerMill::Execute(cCardBattle& battle) const {
    cPlayer& player = battle.Player(Team);
    std::vector<int> milled;
    std::vector<const cCardDef*> cards;
    for (int left = std::min(Amount, player.CardsLeftInDeck()); left > 0; --left) {
        milled.push_back(player.Deck.back());
        cards.push_back(&cardOf(milled.back()));
        player.Deck.pop_back();
        player.DiscardPile.push_back(milled.back());
    }
    if (!IsCopy) manager().Notify_PlayerMill(Team, cards);
    return milled;
}

std::vector<int> cCommandPlayerRemoveCardsFromDiscardPile::Execute(cCardBattle& battle) const {
    cPlayer& player = battle.Player(Team);
    std::vector<int> taken;
    for (int left = std::min(Amount, int(player.DiscardPile.size())); left > 0 && !player.DiscardPile.empty(); --left) {
        int index = int(player.DiscardPile.size()) - 1;
        if (Random) index = int(manager().GetRandomIntegerInRange(0, index));
        const int card = player.DiscardPile[std::size_t(index)];
        player.DiscardPile.erase(player.DiscardPile.begin() + index);
        taken.push_back(card);
        if (ToHandOf != eTeam::None) battle.Player(ToHandOf).AddCardBackToHand(card);
        else if (ToDeckOf != eTeam::None) insertIntoDeck(battle.Player(ToDeckOf), card, Position);
        else player.BanishList.push_back(card);
    }
    return taken;
}

std::vector<int> cCommandPlayerSearchDiscardForCard::Execute(cCardBattle& battle) const {
    cPlayer& player = battle.Player(Team);
    std::vector<int> found;
    for (std::size_t i = 0; i < player.DiscardPile.size() && int(found.size()) < Limit;) {
        const int id = player.DiscardPile[i];
        const cCardDef& card = cardOf(id);
        const bool matches = DefId == -1 ? contains(Types, card.CardType) && contains(Quorvans, card.Quorvan) : DefId == id;
        if (matches) found.push_back(id);
        if (matches && Banish) {
            player.BanishList.push_back(id);
            player.DiscardPile.erase(player.DiscardPile.begin() + std::ptrdiff_t(i));
        } else {
            ++i;
        }
    }
    return found;
}
