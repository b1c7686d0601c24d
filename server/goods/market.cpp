// Single cards: ten that change every four hours, the market of each set, and what guilds sell for honour.
#include "cCardStoreDef.h"
#include "cConstants.h"
#include "cDefDataMgr.h"
#include "cDeploymentConfig.h"
#include "cExpansionDef.h"
#include "cMersenneTwister.h"
#include "lines/commands.h"
#include "playerCommands.h"
#include "prices.h"
#include "rewards.h"
#include "shop.h"
#include "store/clock.h"
#include "store/cStore.h"
#include <algorithm>

namespace {
using enum cServerErrors::eError;
using namespace eZonePlayerParameters;

int coinPriceOf(const cCardDef& card) { return gemPriceOf(card) * cGlobals::DeploymentConfig->StoreSinglesGemToGoldMultiplier; }

using cCards = std::vector<int>;
cCards chosen(const cCardFilter& isWanted, bool cExpansionDef::*isSoldThere) {
    cCards cards;
    for (const cCardDef* card : cardsOnSale(isWanted))
        if (cGlobals::GameData->GetExpansionDefFromCardDef(card->DefId)->*isSoldThere) cards.push_back(card->DefId);
    return cards;
}

// ------------------------------------------------------------------ the ten
class cSingles {
public:
    explicit cSingles(cStore& store) : mStore(store) { mStore.Run("CREATE TABLE IF NOT EXISTS singles (since INTEGER NOT NULL)"); }
    void Refresh() const {
        mStore.Run("DELETE FROM singles");
        mStore.Query("INSERT INTO singles VALUES (?)", unixTime()).Next();
    }
    std::int64_t End() const { return Begin() + ROUND; }
    cCards Cards() const {
        cCards cards;
        const auto draw = [&](std::size_t count, eRarities lowest, eRarities highest) {
            const cCards choice = ShuffleArrayWithSeed(
                chosen([=](const cCardDef& card) { return card.Rarity >= lowest && card.Rarity <= highest; }, &cExpansionDef::ShowInSingleStore),
                std::int32_t(Begin()));
            cards.insert(cards.end(), choice.begin(), choice.begin() + std::ptrdiff_t(std::min(count, choice.size())));
        };
        draw(4, eRarities::COMMON, eRarities::COMMON);
        draw(3, eRarities::UNCOMMON, eRarities::UNCOMMON);
        draw(2, eRarities::RARE, eRarities::RARE);
        draw(1, eRarities::EPIC, eRarities::LEGENDARY);
        return cards;
    }

private:
    static constexpr std::int64_t ROUND = 4 * cConstants::SECONDS_IN_HOUR;
    std::int64_t Begin() const {                        // rounds are counted from 1970, or from when an administrator wanted new cards
        cQuery found = mStore.Query("SELECT since FROM singles");
        const std::int64_t since = found.Next() ? found.Long(0) : 0;
        return since + std::int64_t(std::floor(double(unixTime() - since) / ROUND)) * ROUND;        // also when the clock was ahead then
    }
    cStore& mStore;
};

cSfsObject showSingles(const cSingles& singles) {
    cJson rows = cJson::array();
    for (const int id : singles.Cards()) {
        const cCardDef& card = cGlobals::GameData->GetCardDef(id);
        rows.push_back(cJson::array({id, coinPriceOf(card), gemPriceOf(card)}));
    }
    return cSfsObject().PutInt(CARD_EXPIRY_TIME, int(singles.End())).PutText(COIN_SHOP_CARDS, rows.dump());
}

// ------------------------------------------------------------------ the market
constexpr int CORE_SET = 0;                             // its cards cost coins, all others gems

cCards marketOf(int set) {
    return chosen([=](const cCardDef& card) { return cGlobals::GameData->GetExpansionDefFromCardDef(card.DefId)->DefId == set; },
                  &cExpansionDef::ShowInDynamicMarket);
}

cSfsObject showMarket(cAccount&, const cSfsObject& parameters) {
    const int set = parameters.GetInt(EXPANSION_ID);
    cJson rows = cJson::array();
    for (const int id : marketOf(set)) {
        const cCardDef& card = cGlobals::GameData->GetCardDef(id);
        rows.push_back(cJson::array({id, set == CORE_SET ? coinPriceOf(card) : gemPriceOf(card)}));
    }
    return cSfsObject().PutInt(CARD_EXPIRY_TIME, int(pricesEnd())).PutInt(EXPANSION_ID, set).PutText(GEM_SHOP_CARDS, rows.dump());
}

// ------------------------------------------------------------------ buying
void take(int& purse, int price, cServerErrors::eError tooLittle) {
    if (purse < price) throw cRefused{tooLittle};
    purse -= price;
}

// What an honest player may run into is a changed price, whatever the reason: then he can go on.
void buySingle(const cSingles& singles, cAccount& account, const std::string& type, const cCardDef& card, int price) {
    const cExpansionDef* set = cGlobals::GameData->GetExpansionDefFromCardDef(card.DefId);
    const bool isForCoins = type != "psinglecard", isCore = set && set->DefId == CORE_SET, isOnlyOnMarket = type == "coresinglecard";
    const auto isAmong = [&card](const cCards& cards) { return std::ranges::count(cards, card.DefId) > 0; };
    const bool isOnMarket = type != "csinglecard" && set && isCore == isForCoins && isAmong(marketOf(set->DefId));
    if (!isOnMarket && (isOnlyOnMarket || !isAmong(chosen([](const cCardDef&) { return true; }, &cExpansionDef::ShowInSingleStore))))
        throw cRefused{ERROR_CARD_IS_NOT_PRICED};       // nor has it ever been
    if (price != (isForCoins ? coinPriceOf(card) : gemPriceOf(card))) throw cRefused{ERROR_PRICE_CHANGED};
    if (!isOnMarket) {                                  // then it must be one of the ten, which are sold once
        std::int64_t& bought = account.SinglesBought[card.DefId];
        if (!isAmong(singles.Cards()) || bought == singles.End()) throw cRefused{ERROR_PRICE_CHANGED};
        bought = singles.End();
    }
    if (isForCoins) take(account.Coins, price, ERROR_PURCHASE_NOT_ENOUGH_COINS);
    else take(account.Gems, price, ERROR_PURCHASE_NOT_ENOUGH_GEMS);
}

void buyForHonour(cAccount& account, const cCardDef& card) {
    const auto& offers = cGlobals::GameData->GuildCardStoreDefs();
    const auto offer = std::ranges::find(offers, card.DefId, &cCardStoreDef::CardDefId);
    if (offer == offers.end() || !offer->Enabled || offer->PriceHonour <= 0) throw cRefused{ERROR_CARD_IS_NOT_PRICED};
    take(account.Honour, offer->PriceHonour, ERROR_PURCHASE_NOT_ENOUGH_HONOR);
}

cSfsObject buyCard(const cSingles& singles, cAccount& account, const cSfsObject& parameters) {
    const std::string identifier = parameters.GetText(ITEM_IDENTIFIER);
    const std::vector<std::string> parts = split(identifier, '_');
    const int id = parts.size() > 1 ? parseInt(parts[1]) : -1, price = parts.size() > 2 ? parseInt(parts[2]) : -1;
    const auto isOf = [&](std::initializer_list<std::string_view> types) { return std::ranges::count(types, parts[0]) > 0; };
    const bool isForHonour = isOf({"hguildcard", "harsenalcard"});
    if ((!isForHonour && !isOf({"csinglecard", "psinglecard", "coresinglecard"})) || !cGlobals::GameData->CheckCardDefExists(id))
        throw cRefused{ERROR_PURCHASE_ITEM_NOT_FOUND};
    const cCardDef& card = cGlobals::GameData->GetCardDef(id);
    if (isForHonour) buyForHonour(account, card);
    else buySingle(singles, account, parts[0], card, price);
    sendGoods(account, identifier);
    return cSfsObject().PutText(PLAYER_PHP_MAILBOX, account.Mail().dump()).PutText(PURCHASE_EXTRA_DATA, "[]").PutInt(CURRENT_HONOR, account.Honour);
}
}

void offerMarket(cCommands& commands, cStore& store) {
    const auto singles = std::make_shared<cSingles>(store);
    commands[GET_CARDS_COIN_SINGLE_SHOP] = [singles](cAccount&, const cSfsObject&) { return showSingles(*singles); };
    commands[GET_CARDS_GEM_SHOP] = showMarket;
    commands[PURCHASE_ITEM] = [singles](cAccount& account, const cSfsObject& parameters) { return buyCard(*singles, account, parameters); };
    commands[ADMIN_REFRESH_SINGLES_STORE] = forAdministrators([singles](cAccount&, const cSfsObject&) { singles->Refresh(); });
    commands[ADMIN_RESET_ACCUMULATED_TIMES] = forAdministrators([](cAccount& account, const cSfsObject&) { account.OnlineSeconds = 0; });
}
