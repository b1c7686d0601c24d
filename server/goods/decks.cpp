// Cards for decks: what the deck editor and whoever copies a deck may buy, card by card, for gems.
#include "cCardStoreDef.h"
#include "cConstants.h"
#include "cDefDataMgr.h"
#include "cExpansionDef.h"
#include "lines/commands.h"
#include "playerCommands.h"
#include "prices.h"
#include "rewards.h"
#include "shop.h"
#include <algorithm>

namespace {
using enum cServerErrors::eError;
using namespace eZonePlayerParameters;
constexpr int MOST_COPIES = cConstants::MAX_CARDS_IN_DECK + cConstants::MAX_CARDS_IN_SIDEBOARD;

// Also of what nobody can buy: the client asks for the price of each card that it lists.
cSfsObject showPrices(cAccount&, const cSfsObject&) {
    cJson prices = cJson::array();
    for (const auto& [id, card] : cGlobals::GameData->CardDefs())
        if (const cExpansionDef* set = cGlobals::GameData->GetExpansionDefFromCardDef(id); set && set->ShowInDeckManagerUnowned)
            prices.push_back(cJson::array({id, gemPriceOf(*card)}));
    return cSfsObject().PutInt(CARD_EXPIRY_TIME, int(pricesEnd())).PutText(DECK_MANAGER_CARD_PRICES, prices.dump());
}

// ------------------------------------------------------------------ buying
using cPriceList = int (*)(const cCardDef& card);       // 0 for what is not sold

int editorPriceOf(const cCardDef& card) { return isOnSale(card) ? gemPriceOf(card) : 0; }

int copyPriceOf(const cCardDef& card) {                 // of a card in somebody else's deck, which may come from a store of its own
    for (const auto* offers : {&cGlobals::GameData->PromoCardStoreDefs(), &cGlobals::GameData->GuildCardStoreDefs()})
        for (const cCardStoreDef& offer : *offers)
            if (offer.CardDefId == card.DefId && offer.Enabled && card.Enabled && !card.Token) return std::max(offer.Price2, 0);
    return editorPriceOf(card);
}

struct cOrder {
    std::map<int, int> Copies;                          // by card
    int Price = 0;

    cOrder(const std::string& list, cPriceList priceOf) {
        for (const cJson& pair : parseJson(list)) {
            int& copies = Copies[asInt(member(pair, 0))];
            const int more = asInt(member(pair, 1));
            if (more < 1 || more > MOST_COPIES - copies) throw cRefused{ERROR_INVALID_AMOUNT};
            copies += more;
        }
        if (Copies.empty()) throw cRefused{ERROR_INVALID_AMOUNT};
        for (const auto& [id, copies] : Copies) {
            if (!cGlobals::GameData->CheckCardDefExists(id)) throw cRefused{ERROR_PURCHASE_ITEM_NOT_FOUND};
            const int price = priceOf(cGlobals::GameData->GetCardDef(id));
            if (price <= 0) throw cRefused{ERROR_CARD_IS_NOT_PRICED};
            Price += copies * price;
        }
    }
    cJson List() const { return std::vector<std::pair<int, int>>(Copies.begin(), Copies.end()); }
};

cSfsObject sell(cAccount& account, const cOrder& order, int expected, const char* purchase, const cJson& details) {
    if (order.Price != expected) throw cRefused{ERROR_PRICE_CHANGED};
    if (account.Gems < order.Price) throw cRefused{ERROR_PURCHASE_NOT_ENOUGH_GEMS};
    account.Gems -= order.Price;
    sendGoods(account, purchase, cJson::array({order.List()}));
    return cSfsObject().PutText(PLAYER_PHP_MAILBOX, account.Mail().dump()).PutText(PURCHASE_EXTRA_DATA, details.dump()).PutInt(CURRENT_HONOR, account.Honour);
}

cSfsObject sellToEditor(cAccount& account, const cSfsObject& parameters) {
    const cOrder order(parameters.GetText(DECK_MANAGER_CARD_LIST), editorPriceOf);
    return sell(account, order, parameters.GetInt(COST_GEMS), "deckbuilderbuycards", cJson::array());
}
cSfsObject showCost(cAccount&, const cSfsObject& parameters) {
    return cSfsObject().PutInt(COST_GEMS, cOrder(parameters.GetText(MISSING_CARDS), copyPriceOf).Price);
}
cSfsObject sellMissing(cAccount& account, const cSfsObject& parameters) {
    const cOrder order(parameters.GetText(MISSING_CARDS), copyPriceOf);
    return sell(account, order, parameters.GetInt(COST_GEMS), "missingcards",
                {order.List(), parseJson(parameters.GetText(DECK_CARDS)), parseJson(parameters.GetText(SIDEBOARD_CARDS))});
}
}

void offerDecks(cCommands& commands) {
    commands[GET_DECK_MANAGER_CARD_PRICES] = showPrices;
    commands[PURCHASE_DECK_EDITOR_CARDS] = sellToEditor;
    commands[GET_MISSING_CARDS_COST] = showCost;
    commands[PURCHASE_MISSING_CARDS] = sellMissing;
}
