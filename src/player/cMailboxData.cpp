/*
 * Turns the messages with which the servers give and take things into changes to the player's
 * record. ProcessMessagesInMailbox walks them by ascending id and lets a cReader work out a
 * cEffect for each, with only const access to the player. The cards of that effect are added
 * first, then its queued changes run in order. Confirmed ids go out with the save, whose callback
 * drops their messages from mMessages. mCurrentMessageId moves on with each message taken up, so a
 * second run passes over those still waiting for the save.
 */
#include "cMailboxData.h"
#include "cCardDef.h"
#include "cGameError.h"
#include "cPlayerDataMgr.h"
#include "cSocialDefs.h"
#include "json.h"
#include "outside.h"
#include <algorithm>

namespace {
using cCards = std::vector<int>;

// What a message does. It is worked out before anything changes, so that a message that makes no sense changes nothing.
struct cEffect {
    // False holds back only the id, for Then runs all the same. Read never pairs false with Cards,
    // because a message the server keeps can come again and would grant them twice.
    bool IsConfirmed = true;                            // whether the server may forget the message
    cCards Cards;                                       // granted, a copy for each entry
    // These run after the reader is gone, so each one captures what it needs by value.
    std::vector<std::function<void(cPlayerDataMgr&)>> Then;
};

// ------------------------------------------------------------------ reading parameters
int cardId(const cJson& value) { return cGlobals::GameData->GetCardDef(asInt(value)).DefId; }    // throws for an unknown card

cCards cardsOf(const cJson& list) {
    cCards cards;
    for (const cJson& card : list) cards.push_back(cardId(card));
    return cards;
}
// Keeps the packs apart, empty ones too, so that their positions still match a list of pack ids.
// The second add flattens them: [[1, 2], [3]] becomes 1, 2, 3.
std::vector<cCards> packsOf(const cJson& list) {
    std::vector<cCards> packs;
    for (const cJson& pack : list) packs.push_back(cardsOf(pack));
    return packs;
}
void add(cCards& cards, const cCards& more) { cards.insert(cards.end(), more.begin(), more.end()); }
void add(cCards& cards, const std::vector<cCards>& packs) {
    for (const cCards& pack : packs) add(cards, pack);
}

constexpr int MOST_COPIES = 10000;                      // of one card in one message
// No number means one copy, and 0 is allowed. The check has to come before the cast to size_t in
// addCopies, where -1 would turn into an enormous count.
int copiesOf(const cJson& number) {
    const int copies = number.is_null() ? 1 : asInt(number);
    if (copies < 0 || copies > MOST_COPIES) throw cGameError("A message names an impossible number of cards");
    return copies;
}
// Card 25 with 3 copies appends 25, 25, 25. The card is looked up even for 0 copies, so an unknown
// one throws there too.
void addCopies(cCards& cards, const cJson& card, const cJson& copies) {
    cards.insert(cards.end(), std::size_t(copiesOf(copies)), cardId(card));
}

// Works out the effect of a single message. It holds references to the message and the player, so
// it must not outlive either, and it serves for one Read, which moves the gathered effect out.
class cReader {
public:
    cReader(const cMailboxMessageData& message, const cPlayerDataMgr& player)
        : mMessage(message), mParameters(message.Parameters), mPlayer(player) {}

    // Cards, heroes and packs are looked up here and not in the queued changes, so an unknown one
    // throws while the player is still unchanged.
    cEffect Read() {
        using e = cMailboxMessageData;
        const cJson &first = member(mParameters, 0), &second = member(mParameters, 1), &reward = member(mParameters, 3);
        switch (mMessage.Type) {
        case e::MESSAGE_TYPE_ADMIN_COIN_ITEM:           // balances come with the servers' replies
        case e::MESSAGE_TYPE_ADMIN_PREMIUM_ITEM:
        case e::MESSAGE_TYPE_ACHIEVEMENT_REWARD:
        case e::MESSAGE_TYPE_HERO_STAR_REWARD:
        case e::MESSAGE_TYPE_ADMIN_TC_ITEM:
        case e::MESSAGE_TYPE_SUPER_REWARDS:
        case e::MESSAGE_TYPE_AD_COLONY_V4VC_REWARD: break;
        case e::MESSAGE_TYPE_ADMIN_CARD_ITEM: addCopies(mEffect.Cards, first, second); break;
        case e::MESSAGE_TYPE_PURCHASE: ReadPurchase(asText(member(mParameters, 2)), reward); break;
        case e::MESSAGE_TYPE_DAILY_REWARD: ReadDailyReward(asInt(first), second); break;
        // The captures call cardId and copiesOf now, not when the change runs, so a bad card or
        // count throws before anything is removed.
        case e::MESSAGE_TYPE_ADMIN_TAKE_CARD_ITEM:
        case e::MESSAGE_TYPE_REMOVE_SCRAPPED_CARD:
            Then([card = cardId(first), copies = copiesOf(second)](cPlayerDataMgr& player) { player.RemoveCard(card, copies); });
            break;
        case e::MESSAGE_TYPE_ADMIN_REMOVE_PURCHASE_IDENTIFIER:
            Then([item = asText(first)](cPlayerDataMgr& player) { player.RemovePurchaseItem(item); });
            break;
        case e::MESSAGE_TYPE_ADMIN_ADD_PURCHASE_IDENTIFIER: AddPurchaseItem(asText(first)); break;
        case e::MESSAGE_TYPE_ADMIN_SET_CARD_FLAGS:
            Then([card = cardId(first), flags = asInt(second)](cPlayerDataMgr& player) { player.SetCardFlags(card, flags); });
            break;
        case e::MESSAGE_TYPE_SMARTFOX_PROCESS_PACK_DROPS:
            mEffect.IsConfirmed = false;
            Then([message = mMessage](cPlayerDataMgr& player) { player.QueueDropsFromPacks(message); });
            break;
        case e::MESSAGE_TYPE_SOCIAL_FRIENDS_REWARD: ReadFriendsReward(asInt(first)); break;
        // Only the confirmation is decided here. Case does not matter, so "coins" counts as COINS;
        // any other word leaves the message with the server.
        case e::MESSAGE_TYPE_SOCIAL_GIFT:
        case e::MESSAGE_TYPE_SOCIAL_WALL_CLICK_REWARD:
            mEffect.IsConfirmed = isOneOf(toUpper(asText(first)), {"COINS", "GEMS", "ENERGY"});
            break;
        case e::MESSAGE_TYPE_TUTORIAL_REWARD:
            if (first != "cards") throw cGameError("Error With granting tutorial reward type " + asText(first));
            mEffect.Cards = cardsOf(second);
            break;
        case e::MESSAGE_TYPE_ADMIN_GRANT_HERO: SetHeroExpiry(asInt(first), cHeroInstOutOfBattle::FOR_EVER); break;
        case e::MESSAGE_TYPE_ADMIN_REMOVE_HERO: SetHeroExpiry(asInt(first), cHeroInstOutOfBattle::LOCKED); break;
        case e::MESSAGE_TYPE_PROMO_CODE_REWARD: ReadPromoCode(asText(first), second); break;
        case e::MESSAGE_TYPE_TOURNAMENT_REWARD: ReadTournamentReward(reward); break;
        case e::MESSAGE_TYPE_SEALED_CARD_POOL: mEffect.Cards = cardsOf(member(reward, "cards")); break;
        case e::MESSAGE_TYPE_VIP_LEVEL_UP_REWARD: ReadVipReward(asText(first)); break;
        case e::MESSAGE_TYPE_ADVANCED_TUTORIAL_REWARD: ReadTutorialPack(reward); break;
        case e::MAILBOX_MESSAGE_TYPE_LOGIN_AWARD: ReadLoginAward(asText(first)); break;
        case e::MAILBOX_MESSAGE_WEEKLY_LADDER_AWARD: ReadWeeklyLadderAward(reward); break;
        case e::MAILBOX_MESSAGE_PURCHASE_AWARD:
            ReadOpenedPacks(member(reward, "PackDefIds"), member(reward, "CardsFromPacks"));
            ReadSingleCards(member(reward, "SingleCards"));
            break;
        // Guild invites end up here along with unknown types: nothing is applied, no error is
        // raised, and the server keeps the message.
        default: mEffect.IsConfirmed = false;
        }
        return std::move(mEffect);
    }

private:
    static bool isOneOf(std::string_view text, std::initializer_list<std::string_view> texts) {
        return std::ranges::find(texts, text) != texts.end();
    }
    // Changes run in the order in which they are queued, after the cards of the same message have
    // been added.
    template<class F> void Then(F change) { mEffect.Then.push_back(std::move(change)); }
    void AddPurchaseItem(std::string item) {
        Then([item = std::move(item)](cPlayerDataMgr& player) { player.AddPurchaseItem(item); });
    }
    void SetHeroExpiry(int hero, std::int64_t expiry) {
        (void)mPlayer.GetHeroUnlockedExpireTime(hero);  // throws for an unknown hero
        Then([=](cPlayerDataMgr& player) { player.HeroUnlock(hero, expiry); });
    }

    // An identifier is its type and up to two arguments: "csinglecard_25".
    void ReadPurchase(const std::string& identifier, const cJson& data) {
        // "csinglecard_25" gives the type csinglecard and the argument 25; without a second part
        // the argument is -1. The number is parsed before the type is looked at, so parseInt also
        // gets the corepack of "challenge_corepack".
        const std::vector<std::string> parts = split(identifier, '_');
        const std::string& type = parts[0];
        const int argument = parts.size() > 1 ? parseInt(parts[1]) : -1;
        // This stands outside the chain below, so "csinglecard_25" first queues the entry 25 for
        // the singles list and then grants card 25 as well.
        if (type == "csinglecard")                      // also where the answer to the purchase has been lost
            Then([argument](cPlayerDataMgr& player) {
                if (std::ranges::count(player.SinglesStorePurchaseList(), argument) == 0) player.AddToSinglesStorePurchaseList(argument);
            });
        // Single packs bring a flat list of cards, multipacks a list for each pack. Types that
        // need no change here, such as energy, are named in the last test of the chain, because a
        // type it does not know throws.
        if (isOneOf(type, {"cpack", "ppack", "cnewpack", "pnewpack", "ppresale", "cfpack", "pfpack"}))
            mEffect.Cards = cardsOf(data);
        else if (isOneOf(type, {"cmultipack", "pmultipack"})) add(mEffect.Cards, packsOf(data));
        else if (isOneOf(type, {"chero", "phero"})) SetHeroExpiry(argument, cHeroInstOutOfBattle::FOR_EVER);
        else if (isOneOf(type,
                         {"card", "craftcard", "csinglecard", "psinglecard", "coresinglecard", "pspecialcard", "cspecialcard",
                          "cpromocard", "ppromocard", "hguildcard", "pguildcard", "harsenalcard", "parsenalcard"}))
            mEffect.Cards = {cardId(argument)};
        else if (type == "fcard") mEffect.Cards = {cardId(member(data, 0))};
        else if (isOneOf(type, {"gempack", "creditpack", "starterpack"})) {
            if (type == "starterpack") mEffect.Cards = cardsOf(member(data, "Cards"));
            Then([=](cPlayerDataMgr& player) { player.UpdatePurchases(identifier); });
        } else if (isOneOf(type, {"bundle", "cspecial", "pspecial"})) {
            // The exclusive card is optional. It is assigned and not appended, so it has to come
            // before the two calls that add the packs and the single cards.
            if (isAboveZero(member(data, "ExclusiveCard"))) mEffect.Cards = {cardId(member(data, "ExclusiveCard"))};
            add(mEffect.Cards, packsOf(member(data, "CardsFromPacks")));
            add(mEffect.Cards, cardsOf(member(data, "SingleCards")));
        } else if (isOneOf(type, {"maxenergyupgrade", "deckslotupgrade"})) AddPurchaseItem(identifier);
        else if (type == "foil") Then([card = cardId(argument)](cPlayerDataMgr& player) { player.ConvertToFoil(card); });
        else if (isOneOf(type, {"campaignBattleReward", "campaignHeroUnlockReward"}))
            mEffect.Cards = cardsOf(member(data, "cards"));
        else if (isOneOf(type, {"missingcards", "deckbuilderbuycards"})) {
            // Each entry is a pair of card and copies: [[7, 2], [9, 1]] grants 7, 7, 9.
            for (const cJson& missing : member(data, 0)) addCopies(mEffect.Cards, member(missing, 0), member(missing, 1));
        } else if (type == "challenge") ReadChallengeReward(identifier, data);
        else if (!isOneOf(type, {"energy", "ccreditpack", "pcreditpack", "prename"}))
            throw cGameError("Don't know how to accept store item of type " + type);
    }
    // The tutorial ends with a new record, so until then the server keeps the message.
    void ReadChallengeReward(const std::string& identifier, const cJson& data) {
        mEffect.IsConfirmed = mPlayer.IsTutorialSequenceCompleted("NewPlayerTutorial");
        // Cards go only with a confirmed message. One that the server keeps can come back at a
        // later login and would grant them again. The rewards are queued in both cases.
        if (mEffect.IsConfirmed && identifier == "challenge_corepack") mEffect.Cards = cardsOf(data);
        Then([message = mMessage](cPlayerDataMgr& player) { player.QueueZeraChallengeRewards(message); });
    }

    void ReadDailyReward(int kind, const cJson& value) {
        enum { COINS, GEMS, CARD };
        if (kind == CARD) mEffect.Cards = {cardId(value)};
        // Coins and gems are confirmed without a change here. Any other number, such as 3, is not
        // confirmed.
        mEffect.IsConfirmed = kind == COINS || kind == GEMS || kind == CARD;
    }
    // The second parameter depends on the kind: a card id for CARD, a pack id for PACKS, where the
    // cards themselves stand at position 2.
    void ReadPromoCode(const std::string& kind, const cJson& value) {
        if (kind == "CARD") mEffect.Cards = {cardId(value)};
        if (kind == "PACKS") {
            (void)cGlobals::GameData->GetPackDef(asInt(value));             // throws for an unknown pack
            add(mEffect.Cards, packsOf(member(mParameters, 2)));
        }
        mEffect.IsConfirmed = isOneOf(kind, {"GEMS", "COINS", "CARD", "PACKS"});
    }
    void ReadVipReward(const std::string& kind) {
        if (!isOneOf(kind, {"CARD", "GEMS"})) throw cGameError("Don't know how to process VIP reward type " + kind);
        if (kind == "CARD") mEffect.Cards = {cardId(member(mParameters, 2))};
        Then([message = mMessage](cPlayerDataMgr& player) { player.QueueVipLevelUpReward(message); });
    }
    void ReadLoginAward(const std::string& kind) {
        const int card = asInt(member(mParameters, 1)), amount = asInt(member(mParameters, 2));
        // For a card the amount is the number of copies and must lie between 0 and 10000; for
        // coins and gems it goes to the screen as it came.
        if (kind == "CARD") addCopies(mEffect.Cards, card, amount);
        if (isOneOf(kind, {"CARD", "COINS", "GEMS"}))
            Then([=](cPlayerDataMgr&) { playerScreen().QueueLoginAward(kind, card, amount); });
    }
    void ReadFriendsReward(int id) {
        const cFriendRewardDef* reward = cGlobals::GameData->GetFriendRewardDef(id);
        // An id without a definition gives null, which the && catches before ItemType is read; the
        // message then stays unconfirmed.
        mEffect.IsConfirmed = reward && isOneOf(reward->ItemType, {"COINS", "GEMS", "CARD"});
        // Captures the pointer and not a copy, so the definition has to stay in GameData until the
        // change has run.
        if (mEffect.IsConfirmed) Then([reward](cPlayerDataMgr&) { playerScreen().QueueFriendsReward(*reward); });
    }
    void ReadTutorialPack(const cJson& reward) {
        const int pack = cGlobals::GameData->GetPackDef(asInt(member(reward, "packDefId"))).DefId;
        mEffect.Cards = cardsOf(member(reward, "cards"));
        // The change has its own copy of the cards, because Read moves mEffect away before it
        // runs.
        Then([pack, cards = mEffect.Cards](cPlayerDataMgr&) { playerScreen().QueueTutorialReward(pack, cards); });
    }

    // Pairs each pack with the id at the same position. Ids [8, 9] and cards [[1, 2], [3]] queue
    // pack 8 with 1 and 2, and pack 9 with 3. The list of packs sets the count, so surplus ids are
    // ignored.
    void ReadOpenedPacks(const cJson& packDefIds, const cJson& cardsFromPacks) {
        const std::vector<cCards> packs = packsOf(cardsFromPacks);
        for (std::size_t i = 0; i < packs.size(); ++i) {
            const int pack = cGlobals::GameData->GetPackDef(asInt(member(packDefIds, i))).DefId;
            Then([pack, cards = packs[i]](cPlayerDataMgr&) { playerScreen().QueueOpenedPack(pack, cards); });
        }
        add(mEffect.Cards, packs);
    }
    void ReadSingleCards(const cJson& list) {
        const cCards cards = cardsOf(list);
        for (int card : cards) Then([card](cPlayerDataMgr&) { playerScreen().QueueSingleCard(card); });
        add(mEffect.Cards, cards);
    }
    void ReadWeeklyLadderAward(const cJson& reward) {
        // The reward has one of three forms, tried in this order: multipacks, packs, single cards.
        // The key "packs" only marks its form; the content is read from packDefIds and
        // cardsFromPacks.
        if (has(reward, "multipacks")) {
            for (const cJson& entry : member(reward, "multipacks")) {
                const std::vector<cCards> packs = packsOf(member(entry, "cardsFromPacks"));
                add(mEffect.Cards, packs);
                // The cards are already in the effect at this point, so an entry without a node
                // loses just its reveal.
                if (!has(entry, "multipackNode") || packs.empty()) continue;
                Then([reveal = cPackReveal{packs, cMultipackDef(member(entry, "multipackNode"))}](cPlayerDataMgr&) {
                    playerScreen().RevealPacks(reveal);
                });
            }
        } else if (has(reward, "packs")) ReadOpenedPacks(member(reward, "packDefIds"), member(reward, "cardsFromPacks"));
        else ReadSingleCards(member(reward, "singles"));
    }
    void ReadTournamentReward(const cJson& reward) {
        // A missing number becomes -1, which cannot be taken for first place below.
        const auto number = [&](std::string_view key) { return has(reward, key) ? asInt(member(reward, key)) : -1; };
        cTournamentReward result{number("tournamentDefId"), number("numPlayers"), number("playerRank"), reward, {}};
        const std::vector<cCards> packs = packsOf(member(reward, "cardsFromPacks"));
        add(mEffect.Cards, packs);
        // A definition is put together here for the reveal, with -1 as its id and the pack ids
        // taken from the reward. Without packs there is nothing to reveal and result.Packs keeps
        // its initial value.
        if (!packs.empty())
            result.Packs = cPackReveal{packs, cMultipackDef({{"DefId", -1},
                                                             {"Enabled", true},
                                                             {"Image", "multipack_coregold"},
                                                             {"PackDefIds", member(reward, "packDefIds")},
                                                             {"ExpansionId", -1},
                                                             {"Price1", -1},
                                                             {"Price2", -1},
                                                             {"UseFixedPrice", true},
                                                             {"IsBox", false}})};
        Then([result](cPlayerDataMgr& player) {
            if (result.PlayerRank == 1) player.AddPlayerStatistic(ePlayerStatistics::TOURNAMENT_FIRST_PLACE_VICTORIES, 1);
            playerScreen().QueueTournamentReward(result);
        });
    }

    const cMailboxMessageData& mMessage;
    const cJson& mParameters;
    const cPlayerDataMgr& mPlayer;
    cEffect mEffect;
};
}

// ------------------------------------------------------------------ the mailbox
void cMailboxData::SetMessages(const cJson& messages) {
    // mCurrentMessageId is left as it is, so a message sent again with an id already seen is not
    // applied twice.
    mMessages.clear();
    for (const cJson& message : messages) mMessages.emplace_back(message);
    // ProcessMessagesInMailbox depends on this order: with 7 before 5, the 5 would be passed over.
    // Of two messages with the same id the earlier in the list is applied and the other skipped.
    std::ranges::stable_sort(mMessages, {}, &cMailboxMessageData::Id);
}

// A message that cannot be applied is reported and stays with the server; those around it are none the worse for it.
void cMailboxData::ProcessMessagesInMailbox(cPlayerDataMgr& player, std::function<void()> done) {
    std::vector<int> processed;
    std::string firstFault;
    // Runs a step and turns an exception into a log entry, so that the loop goes on and the save
    // still takes place. Only the first fault is kept for the caller.
    const auto reporting = [&firstFault](const cJson& details, auto run) {
        try {
            run();
        } catch (const std::exception& fault) {
            if (firstFault.empty()) firstFault = fault.what();
            cGlobals::PlayerServices->LogError(std::string("Mailbox: ") + fault.what(), details);
        }
    };
    for (const cMailboxMessageData& message : mMessages) {
        if (message.Id <= mCurrentMessageId) continue;
        // Moved on before the message is read, so this mailbox does not try a faulty one again.
        // With ids 4, 5, 6 and a fault while reading 5, the next run starts above 6, and 5 is not
        // among the processed.
        mCurrentMessageId = message.Id;
        reporting({{"id", message.Id}, {"type", message.Type}, {"text", message.AsString()}}, [&] {
            const cEffect effect = cReader(message, player).Read();
            // Noted before the changes are made: should one of them throw halfway, a confirmed
            // message still goes out as processed, and cards already added are not granted anew.
            if (effect.IsConfirmed) processed.push_back(message.Id);
            if (!effect.Cards.empty()) player.AddCards(effect.Cards);
            for (const auto& change : effect.Then) change(player);
        });
    }
    // Runs once after all messages, with whatever they granted already in place. A fault in it is
    // logged and does not stop the save.
    reporting(nullptr, [&] { player.UnlockEarnedCards(); });

    player.SavePlayerData(
        [this, processed, firstFault, done = std::move(done)] { // the save keeps the player, and so this, alive
            // Unconfirmed messages stay in the list, where mCurrentMessageId keeps them from being
            // applied again.
            std::erase_if(mMessages,
                          [&](const auto& message) { return std::ranges::find(processed, message.Id) != processed.end(); });
            if (!done) return;
            if (!firstFault.empty()) throw cGameError("Mailbox: " + firstFault);        // whoever waits has not got everything
            done();
        },
        processed);
    playerScreen().ShowNextPopup();
}

// ------------------------------------------------------------------ for a developer's eyes
std::string cMailboxMessageData::AsString() const {
    const auto text = [&](std::size_t position) { return asText(member(Parameters, position)); };
    const auto card = [&] {
        const int id = asInt(member(Parameters, 0));
        // This text is made before the reader has checked the card, so an unknown id is shown as
        // it came instead of being passed to GetCardDef, which would throw.
        return cGlobals::GameData->CheckCardDefExists(id) ? cGlobals::GameData->GetCardDef(id).CardNameLocalized() : text(0);
    };
    const auto say = [&](const std::string& what) { return std::to_string(Id) + ": " + what; };
    switch (Type) {
    case MESSAGE_TYPE_GUILD_INVITE: return say("Guild Invite (Guild ID: " + text(0) + ")");
    case MESSAGE_TYPE_ADMIN_COIN_ITEM: return say("Admin Coin Gift x" + text(0));
    case MESSAGE_TYPE_ADMIN_PREMIUM_ITEM: return say("Admin Premium Currency Gift x" + text(0));
    case MESSAGE_TYPE_ADMIN_TC_ITEM: return say("Admin tournament credits gift x" + text(0));
    case MESSAGE_TYPE_ADMIN_CARD_ITEM: return say("Admin Card Gift: " + card() + ", Amount: " + text(1));
    case MESSAGE_TYPE_ADMIN_TAKE_CARD_ITEM: return say("Admin Take Away Card: " + card() + ", Amount: " + text(1));
    case MESSAGE_TYPE_ADMIN_REMOVE_PURCHASE_IDENTIFIER: return say("Admin Remove Purchase Identifier: " + text(0));
    case MESSAGE_TYPE_ADMIN_ADD_PURCHASE_IDENTIFIER: return say("Admin Add Purchase Identifier: " + text(0));
    case MESSAGE_TYPE_ADMIN_SET_CARD_FLAGS: {
        const int flags = asInt(member(Parameters, 1));
        const std::string foil = flags & cCardData::CARD_FLAG_IS_FOILED ? "FOIL" : "";
        const std::string limited = flags & cCardData::CARD_FLAG_IS_LIMITED_EDITION ? "LIMITED" : "";
        // The comma appears only with both flags, as in FOIL,LIMITED. With one flag just its word
        // follows, and with neither nothing does.
        return say("Admin Set Card Flags On Card: " + card() + ", Setting " + foil +
                   (foil.empty() || limited.empty() ? "" : ",") + limited);
    }
    case MESSAGE_TYPE_SMARTFOX_PROCESS_PACK_DROPS: return say("Smartfox Pack drops: " + member(Parameters, 1).dump());
    default: return "UNKNOWN";
    }
}
