// A stone and essences become a card; cards that nobody needs become stones and essences.
#include "cCardData.h"
#include "cCraftingLevelDef.h"
#include "cDefDataMgr.h"
#include "cStore.h"
#include "commands.h"
#include "rewards.h"
#include <algorithm>

namespace {
using enum cServerErrors::eError;
constexpr const char *STONE = "a", *ESSENCES = "b", *OPTIONS = "c", *CARD = "d", *COPIES = "e", *CRAFTING = "f", *XP_GAINED = "j",
    *PREVIOUS_LEVEL = "k", *MAILBOX = "l", *SCRAPPED = "m";

constexpr int MOST_OF_ONE = 1000;                       // whatever a request says, its sums stay within an int

struct cOption {
    const cCardDef* Card;
    double Chance;
};

struct cRecipe {
    int Stone;
    std::map<int, int> Essences;

    cRecipe(const cAccount& account, const cSfsObject& parameters) : Stone(parameters.GetInt(STONE)) {
        for (const cJson& pair : parseJson(parameters.GetText(ESSENCES))) {
            const int amount = asInt(member(pair, 1));
            if (amount <= 0 || amount > MOST_OF_ONE) throw cRefused{ERROR_NOT_ENOUGH_ESSENCE};
            Essences[asInt(member(pair, 0))] += amount;
        }
        const auto holds = [](const std::map<int, int>& held, int id, int amount) {
            const auto found = held.find(id);
            return found != held.end() && found->second >= amount;
        };
        if (!holds(account.Crafting.Stones, Stone, 1)) throw cRefused{ERROR_NOT_ENOUGH_STONES};
        for (const auto& [essence, amount] : Essences)
            if (!holds(account.Crafting.Essences, essence, amount)) throw cRefused{ERROR_NOT_ENOUGH_ESSENCE};
        const cCraftingLevelDef* level = cGlobals::GameData->GetCraftingLevelDef(account.Crafting.Level);
        if (level && Total() > level->MaxEssence) throw cRefused{ERROR_USING_TOO_MUCH_ESSENCE_FOR_LEVEL};
        if (Total() < cGlobals::GameData->GetEssenceRarityAmount(eRarities::COMMON))
            throw cRefused{ERROR_NOT_ENOUGH_ESSENCE_FOR_BASE_ITEM};
    }

    int Total() const {
        int total = 0;
        for (const auto& [essence, amount] : Essences) total += amount;
        return total;
    }

    // The essences' factions lead to the card, and the stone's adds a quarter of them all. Their number decides the best
    // rarity, which comes two times out of three; the rest is of the one below.
    std::vector<cOption> Options() const {
        int best = int(eRarities::COMMON);
        while (best < int(eRarities::LEGENDARY) && Total() >= cGlobals::GameData->GetEssenceRarityAmount(eRarities(best + 1))) ++best;
        std::map<eQuorvans, double> factions;
        for (const auto& [essence, amount] : Essences) factions[QuorvanOf(essence)] += amount;
        factions[QuorvanOf(Stone)] += Total() / 4.0;

        std::vector<cOption> options;
        double sum = 0;
        for (const auto& [quorvan, weight] : factions)
            for (const int rarity : {best, best - 1}) {
                const auto cards = cardsOnSale([rarity, faction = quorvan](const cCardDef& card) {
                    return int(card.Rarity) == rarity && card.Quorvan == faction;
                });
                const double share = weight * (rarity == best ? 2 : 1) / double(std::max<std::size_t>(cards.size(), 1));
                for (const cCardDef* card : cards) {
                    options.push_back({card, share});
                    sum += share;
                }
            }
        if (options.empty()) throw cRefused{ERROR_NO_CRAFTING_OPTIONS};
        for (cOption& option : options) option.Chance /= sum;
        return options;
    }

private:
    static eQuorvans QuorvanOf(int id) {                // a stone has the faction of the essence with its number
        const cEssenceDef* essence = cGlobals::GameData->GetEssenceDef(id);
        return essence ? essence->Quorvan : NO_QUORVAN;
    }
};

cSfsObject showOptions(cAccount& account, const cSfsObject& parameters) {
    cJson options = cJson::array();
    for (const cOption& option : cRecipe(account, parameters).Options())
        options.push_back(cJson::array({option.Card->DefId, option.Chance}));
    return cSfsObject().PutText(OPTIONS, options.dump());
}

void gainExperience(cCrafting& crafting, int xp) {
    crafting.Xp += xp;
    while (cGlobals::GameData->GetCraftingLevelDef(crafting.Level + 1)) {
        const int needed = cGlobals::GameData->GetCraftingLevelDef(crafting.Level)->XPNeededToLevelUp;
        if (crafting.Xp < needed) return;
        crafting.Xp -= needed;
        ++crafting.Level;
    }
}

cSfsObject craft(cAccount& account, const cSfsObject& parameters) {
    const cRecipe recipe(account, parameters);
    const std::vector<cOption> options = recipe.Options();
    double drawn = randomBetween(0, 999'999) / 1e6;
    const auto found = std::ranges::find_if(options, [&](const cOption& option) { return (drawn -= option.Chance) < 0; });
    const cCardDef& card = *(found == options.end() ? options.back() : *found).Card;

    --account.Crafting.Stones[recipe.Stone];
    for (const auto& [essence, amount] : recipe.Essences) account.Crafting.Essences[essence] -= amount;
    const int level = account.Crafting.Level, xp = cGlobals::GameData->GetExperienceGrantedPerRarityCrafted(card.Rarity);
    gainExperience(account.Crafting, xp);
    account.Send(cMailboxMessageData::MESSAGE_TYPE_PURCHASE, cJson::array({0, 0, "craftcard_" + std::to_string(card.DefId), nullptr}));
    return cSfsObject().PutInt(CARD, card.DefId).PutInt(XP_GAINED, xp).PutInt(PREVIOUS_LEVEL, level)
        .PutText(CRAFTING, cJson(account.Crafting).dump()).PutText(MAILBOX, account.Mail().dump());
}

// Copies that the player has, less those that messages on their way will take.
int copiesOwned(const cAccount& account, const cJson& record, int card) {
    int copies = cCardData(member(record, 3), account.Flags).NumberOwned(card);
    for (const cJson& message : account.Mailbox) {
        const cMailboxMessageData read(message);
        if (read.Type == cMailboxMessageData::MESSAGE_TYPE_REMOVE_SCRAPPED_CARD && asInt(member(read.Parameters, 0)) == card)
            copies -= asInt(member(read.Parameters, 1));
    }
    return copies;
}

cSfsObject scrap(cStore& store, cAccount& account, const cSfsObject& parameters) {
    const int id = parameters.GetInt(CARD), copies = parameters.GetInt(COPIES);
    if (!cGlobals::GameData->CheckCardDefExists(id)) throw cRefused{ERROR_CARD_NOT_FOUND};
    if (copies < 1 || copies > cGlobals::GameData->MaxScrapAmount || copies > copiesOwned(account, store.Record(account.Id), id))
        throw cRefused{ERROR_INVALID_AMOUNT};

    const cCardDef& card = cGlobals::GameData->GetCardDef(id);
    const auto& essences = cGlobals::GameData->EssenceDefs();
    const auto found = std::ranges::find_if(essences, [&](const auto& def) { return def.second->Quorvan == card.Quorvan; });
    const int essence = found == essences.end() ? -1 : found->first;
    cJson rows = cJson::array();
    for (int i = 0; i < copies; ++i) {                  // a fifth of what such a card takes, and rarer cards leave a stone more often
        const int amount = cGlobals::GameData->GetEssenceRarityAmount(card.Rarity) / 5;
        const bool hasStone = randomBetween(1, 100) <= 10 * (int(card.Rarity) + 1);
        rows.push_back(cJson::array({hasStone ? essence : -1, int(hasStone), essence, amount}));
        if (essence < 0) continue;
        account.Crafting.Essences[essence] += amount;
        account.Crafting.Stones[essence] += hasStone;
    }
    account.Send(cMailboxMessageData::MESSAGE_TYPE_REMOVE_SCRAPPED_CARD, cJson::array({id, copies}));
    return cSfsObject().PutText(CRAFTING, cJson(account.Crafting).dump()).PutText(MAILBOX, account.Mail().dump())
        .PutText(SCRAPPED, rows.dump());
}
}

void offerCrafting(cCommands& commands, cStore& store) {
    commands["G.a"] = showOptions;
    commands["G.b"] = craft;
    commands["G.c"] = [&store](cAccount& account, const cSfsObject& parameters) { return scrap(store, account, parameters); };
    commands["G.d"] = [](cAccount& account, const cSfsObject&) {
        return cSfsObject().PutText(CRAFTING, cJson(account.Crafting).dump());
    };
}
