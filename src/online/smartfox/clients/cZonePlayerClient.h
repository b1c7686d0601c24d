#pragma once
#include "cSfsZoneClientBase.h"
#include <map>

struct cDeckDef;

class cZonePlayerClient : public cSfsZoneClientBase {
public:
    explicit cZonePlayerClient(cSfsConnection& connection) : cSfsZoneClientBase(connection, "ZonePlayerClient", 'C') {}
    void SendPing() { Send('p'); }                      // has no answer
    std::int64_t GemShopRefreshTime = -1;               // server time of the next offers, -1 while it is unknown

    void SendGetPlayerMailbox() { Send(GET_PLAYER_MAILBOX); }
    cReplyCB<> OnGetPlayerMailboxCB;                    // the player's data have it by then

    // ---- cards for decks, at prices that change each day. Lists name each card with its copies
    using cCopies = std::vector<std::pair<int, int>>;
    void SendGetDeckManagerCardPrices() { SendAndWait(GET_DECK_MANAGER_CARD_PRICES); }
    cReplyCB<> OnGetDeckManagerCardPrices;
    std::int64_t DeckManagerCardExpireTime() const { return mDeckManagerCardExpireTime; }       // server time; -1 before the first answer
    int GetDeckManagerCardCost(int card) const;         // in gems; throws for a card without a price
    void SendGetMissingCardsCost(const cCopies& cards);
    cReplyCB<int> OnGetMissingCardsCost;                // in gems
    void SendPurchaseDeckEditorCards(const cCopies& cards, int gems);
    void SendPurchaseMissingCards(const cDeckDef& deck, const cCopies& cards, int gems);
    cReplyCB<const cJson&> OnPurchaseCB;                // once the player has what he bought; what else the server says of it

private:
    enum eCommand : char {
        GET_DECK_MANAGER_CARD_PRICES = 'd', PURCHASE_DECK_EDITOR_CARDS = 'f', GET_PLAYER_MAILBOX = 'm', GET_MISSING_CARDS_COST = 'r',
        PURCHASE_MISSING_CARDS = 's'
    };
    void HandleCustomExtensionResponse(char command, const cSfsObject& parameters) override;
    void CardPricesReceived(const cSfsObject& parameters);
    void Purchased(const cSfsObject& parameters);

    std::map<int, int> mDeckManagerCardPrices;
    std::int64_t mDeckManagerCardExpireTime = -1;
};
