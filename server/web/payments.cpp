#include "payments.h"
#include "cBundleDef.h"
#include "cDefDataMgr.h"
#include "cGameError.h"
#include "cGemStoreDef.h"
#include "cStarterPackDef.h"
#include "cTournamentCreditStoreDef.h"
#include "cUtils.h"
#include "cVipLevelDef.h"
#include "cWebCalls.h"
#include "goods/shop.h"
#include "store/clock.h"
#include <algorithm>
#include <sodium.h>

namespace {
std::string bytesOf(const std::string& base64) {        // empty for what is none
    try {
        return fromBase64(base64);
    } catch (const cGameError&) {
        return "";
    }
}

// ------------------------------------------------------------------ what real money buys
// Only such gems lead to VIP levels.
void giveBoughtGems(cAccount& account, int gems) {
    const int before = account.VipLevel();
    account.Gems += gems;
    account.GemsBought += gems;
    for (const cVipLevelDef& level : cGlobals::GameData->VipLevelDefs()) {
        if (level.Level <= before || level.Level > account.VipLevel()) continue;
        account.Gems += level.RewardAmount;
        account.Send(cMailboxMessageData::MESSAGE_TYPE_VIP_LEVEL_UP_REWARD,
                     cJson::array({level.RewardType, level.RewardAmount, level.RewardDefId, level.Level}));
    }
}

template<class List> const auto* offerIn(const List& offers, const std::string& identifier) {
    const auto offer = std::ranges::find(offers, identifier, &List::value_type::Identifier);
    return offer == offers.end() ? nullptr : &*offer;
}

// Whether the sale has ended or a limit has been reached meanwhile does not matter: it has been paid for.
cJson deliver(cAccount& account, const std::string& identifier) {
    const cDefDataMgr& game = *cGlobals::GameData;
    if (const auto* pack = offerIn(game.GemStoreDefs(), identifier)) {
        sendGoods(account, identifier);
        giveBoughtGems(account, pack->GemAmount());
        return pack->GemAmount();
    }
    if (const auto* pack = offerIn(game.TournamentCreditStoreDefs(), identifier)) {
        sendGoods(account, identifier);
        return giveCredits(account, *pack);
    }
    if (const auto* pack = offerIn(game.StarterPacks(), identifier)) {
        const cJson goods = {{"Cards", pack->Cards}};
        sendGoods(account, identifier, goods);
        return goods;
    }
    for (const auto* bundles : {&game.BundleDefs(), &game.SpecialBundleDefs()})
        if (const auto* bundle = offerIn(*bundles, identifier)) {
            const cJson goods = sendBundle(account, identifier, *bundle);
            if (bundle->GemCount > 0) giveBoughtGems(account, bundle->GemCount);
            return goods;
        }
    refuse();
}
}

cPayments::cPayments(cStore& store, const std::string& key) : mStore(store), mKey(bytesOf(key)) {
    if (!key.empty() && mKey.size() != crypto_sign_PUBLICKEYBYTES) throw cGameError("The store's key is no Ed25519 key in Base64");
    mStore.Run("CREATE TABLE IF NOT EXISTS payments (order_id TEXT PRIMARY KEY, player INTEGER NOT NULL, item TEXT NOT NULL, time INTEGER NOT NULL)");
}

bool cPayments::IsGenuine(const std::string& receipt, const std::string& signature) const {
    const auto bytes = [](const std::string& text) { return reinterpret_cast<const unsigned char*>(text.data()); };
    const std::string sign = bytesOf(signature);
    return !mKey.empty() && sign.size() == crypto_sign_BYTES &&
           crypto_sign_verify_detached(bytes(sign), bytes(receipt), receipt.size(), bytes(mKey)) == 0;
}

void cPayments::Accept(cAccount& account, const std::string& identifier, const std::string& receipt, const std::string& signature) const {
    if (!IsGenuine(receipt, signature)) refuse();
    const cJson paid = parseJson(receipt);
    const std::string order = asText(member(paid, "orderId"));
    const auto product = cPortalListings::ProductIdToStoreKitId.find(identifier);
    if (order.empty() || product == cPortalListings::ProductIdToStoreKitId.end() || product->second != asText(member(paid, "productId"))) refuse();
    if (cQuery found = mStore.Query("SELECT player FROM payments WHERE order_id = ?", order); found.Next()) {
        if (found.Int(0) != account.Id) refuse();
        return;
    }
    mStore.Query("INSERT INTO payments VALUES (?, ?, ?, ?)", order, account.Id, identifier, unixTime()).Next();
    ++account.Purchases[identifier];
    const cJson goods = deliver(account, identifier);
    account.LastPayment = {{"goods", goods}, {"lastMessage", account.LastMessage}, {"announcements", account.TakeAnnouncements()}};
}

// What only goes along with the goods is not told again once the client has confirmed them.
cJson cPayments::Delivery(cAccount& account) {
    const cJson& last = account.LastPayment;
    const auto isLast = [&](const cJson& message) { return member(message, 0) == member(last, "lastMessage"); };
    if (std::ranges::any_of(account.Mailbox, isLast)) account.AnnounceAgain(member(last, "announcements"));
    return {{"mailbox", account.Mail()}, {"vipData", account.VipData()}, {"itemParams", member(last, "goods")}};
}
