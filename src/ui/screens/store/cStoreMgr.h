#pragma once
#include "json.h"
#include <functional>
#include <string>

struct cDeckDef;

// Sells all that the game has, for its own currencies and for real money. An item's identifier is its type and what of it:
// "energy_17". The servers know each thing by it, and so does the mail that brings it.
class cStoreMgr {
public:
    // ---- types. Where a thing has several prices, c stands for coins, p for gems and h for honour
    static constexpr const char
        *ITEM_TYPE_PACK_COINS = "cpack", *ITEM_TYPE_PACK_PREMIUM = "ppack",             // a set, and the pack's place in it
        *ITEM_TYPE_NEW_PACK_COINS = "cnewpack", *ITEM_TYPE_NEW_PACK_PREMIUM = "pnewpack",           // from here on a definition's id
        *ITEM_TYPE_MULTIPACK_COINS = "cmultipack", *ITEM_TYPE_MULTIPACK_PREMIUM = "pmultipack",
        *ITEM_TYPE_EXPANSION_PRESALE_BUNDLE_PREMIUM = "ppresale",
        *ITEM_TYPE_HERO_COINS = "chero", *ITEM_TYPE_HERO_PREMIUM = "phero",
        *ITEM_TYPE_PROMO_CARD_COINS = "cpromocard", *ITEM_TYPE_PROMO_CARD_PREMIUM = "ppromocard",
        *ITEM_TYPE_GUILD_CARD_HONOUR = "hguildcard", *ITEM_TYPE_GUILD_CARD_PREMIUM = "pguildcard",
        *ITEM_TYPE_ARSENAL_CARD_HONOUR = "harsenalcard", *ITEM_TYPE_ARSENAL_CARD_PREMIUM = "parsenalcard",
        *ITEM_TYPE_CARD = "card", *ITEM_TYPE_FOIL_CARD = "foil",
        *ITEM_TYPE_SINGLE_CARD_COINS = "csinglecard", *ITEM_TYPE_SINGLE_CARD_PREMIUM = "psinglecard",       // and the price that was shown
        *ITEM_TYPE_CORE_SINGLE_CARD = "coresinglecard",
        *ITEM_TYPE_FEATURED_CARD = "fcard",                                             // its index among the offers
        *ITEM_TYPE_FEATURED_PACK_COINS = "cfpack", *ITEM_TYPE_FEATURED_PACK_PREMIUM = "pfpack",     // when the offers of the week end
        *ITEM_TYPE_COIN_SPECIAL_SINGLE_CARD = "cspecialcard", *ITEM_TYPE_GEM_SPECIAL_SINGLE_CARD = "pspecialcard",
        *ITEM_TYPE_COIN_SPECIAL_BUNDLE = "cspecial", *ITEM_TYPE_GEM_SPECIAL_BUNDLE = "pspecial",    // the bundle's own identifier
        *ITEM_TYPE_COIN_CREDITPACK = "ccreditpack", *ITEM_TYPE_GEM_CREDITPACK = "pcreditpack",      // how many
        *ITEM_TYPE_ENERGY = "energy", *ITEM_TYPE_DECK_SLOT_UPGRADE = "deckslotupgrade", *ITEM_TYPE_MAX_ENERGY_UPGRADE = "maxenergyupgrade";
    // For real money.
    static constexpr const char *ITEM_TYPE_PREMIUM_GEMPACK = "gempack", *ITEM_TYPE_PREMIUM_CREDITPACK = "creditpack", *ITEM_TYPE_BUNDLE = "bundle",
        *ITEM_TYPE_STARTER_PACK = "starterpack";
    // Only in mail.
    static constexpr const char *ITEM_TYPE_MISSING_CARDS = "missingcards", *ITEM_TYPE_DECK_BUILD_BUY_CARDS = "deckbuilderbuycards",
        *ITEM_TYPE_TRADE_HERO = "tradehero", *ITEM_TYPE_CRAFTED_CARD = "craftcard", *ITEM_TYPE_ZERA_CHALLENGE = "challenge",
        *ITEM_TYPE_CAMPAIGN_BATTLE_REWARD = "campaignBattleReward", *ITEM_TYPE_CAMPAIGN_HERO_UNLOCK_REWARD = "campaignHeroUnlockReward";
    static std::string Item(std::string type, const std::string& what) { return std::move(type) + "_" + what; }
    static std::string Item(std::string type, std::int64_t what) { return Item(std::move(type), std::to_string(what)); }
    static std::string Item(std::string type, int card, int price) { return Item(Item(std::move(type), card), price); }

    // ---- prices
    static int GetEnergyPrice(int points);              // in gems
    bool CanPurchaseItemWithCurrency(const std::string& identifier) const;      // throws for what only real money buys
    bool IsSpecialOrPresaleAvailable() const;           // a coming set's box, or a special bundle

    // ---- purchases. After "OK" the player has what he bought, and it is saved. Screens block input until they hear of it
    static constexpr const char *PURCHASE_OK = "OK", *PURCHASE_FAILED_INSUFFICIENT_CURRENCY = "INSUFFICIENT_CURRENCY",
        *PURCHASE_FAILED_REMOTE_ERROR = "REMOTE_ERROR", *PURCHASE_FAILED_PRICE_CHANGED = "PRICE_CHANGED";
    // The data are what the server says of it: the cards of a pack, a list of them for each pack of several, a bundle's
    // contents, the gems that were bought.
    using cResultCB = std::function<void(const std::string& result, const cJson& data)>;
    void PurchaseItem(const std::string& identifier, cResultCB done, bool throwErrorOnFail = true) const;
    void PurchasePlayerRename(const std::string& name, cResultCB done) const;
    // With real money. A payment that is cancelled, or fails, never calls back. Where nothing can be paid, a message says so.
    void PurchasePremiumItem(const std::string& identifier, cResultCB done) const;

    // Cards with their copies, at the game server's prices of the day. Whoever asks has looked whether there are gems enough.
    using cCopies = std::vector<std::pair<int, int>>;
    void PurchaseDeckEditorCards(const cCopies& cards, int gems, cResultCB done) const;
    void PurchaseMissingCards(const cDeckDef& deck, const cCopies& cards, int gems, cResultCB done) const;     // for a deck that is to be copied
};
