/*
 * Turns a saved collection into one entry per defined card and back again. Loading reads the saved
 * groups first, then walks the definitions to add the missing cards and raise the counts that the
 * account's flags grant. Saving groups the cards by their number of copies and puts back the
 * entries that had no definition. The other methods look up or change the entries in between.
 */
#include "cCardData.h"
#include "cDefDataMgr.h"
#include "cExpansionDef.h"
#include "cGameError.h"
#include "cGlobals.h"
#include "json.h"
#include "playerNames.h"
#include <algorithm>

namespace {
constexpr int COPIES_GRANTED = 20;

// The flag for all cards is tested first, so it wins over the beta flag, which counts only for
// expansions that are marked for it.
int copiesGranted(int cardId, int accountFlags) {
    if (accountFlags & ePlayerFlags::GRANT_ALL_CARDS) return COPIES_GRANTED;
    if (!(accountFlags & ePlayerFlags::BETA_FLAG)) return 0;
    const cExpansionDef* expansion = cGlobals::GameData->GetExpansionDefFromCardDef(cardId);
    return expansion && expansion->GrantToBetaPlayers ? COPIES_GRANTED : 0;
}
}

void cOwnedCard::RemoveFromDeck(int slot) {
    const auto found = std::ranges::find(DecksThisCardIsIn, slot);
    if (found == DecksThisCardIsIn.end())
        throw cGameError("Trying to remove a card from a deck that the card isn't in.",
                         {{"deckName", slot}, {"defId", DefId}, {"functionName", "cOwnedCard.RemoveFromDeck"}});
    // Erases a single entry, so further copies of the card in the same deck stay listed.
    DecksThisCardIsIn.erase(found);
}

// The saved form has one group for each number of copies: [number, [card, [card, flags], ...]].
cCardData::cCardData(const cJson& saved, int accountFlags) {
    for (const cJson& group : member(saved, 0))
        for (const cJson& entry : member(group, 1)) Read(entry, member(group, 0));

    // This has to follow the reading: try_emplace leaves a saved card as it is and adds only those
    // that are missing.
    for (const auto& [id, definition] : cGlobals::GameData->CardDefs()) {
        const auto [entry, isNew] = mCards.try_emplace(id, cOwnedCard{id, 0, false, false, {}});
        const bool isGranted = accountFlags & (ePlayerFlags::GRANT_ALL_CARDS | ePlayerFlags::BETA_FLAG);
        // A new entry depends on its expansion, while a saved card gets the 20 under either flag.
        const int granted = isNew ? copiesGranted(id, accountFlags) : isGranted ? COPIES_GRANTED : 0;
        // Grants never lower a count: 3 saved copies become 20, but 25 stay 25.
        entry->second.NumOwned = std::max(entry->second.NumOwned, granted);
    }
}

void cCardData::Read(const cJson& entry, const cJson& copies) {
    // An entry is a bare id, or a list of id and flags.
    const cJson& id = entry.is_array() ? member(entry, 0) : entry;
    const int flags = asInt(member(entry, 1));
    if (id.is_number() && cGlobals::GameData->CheckCardDefExists(asInt(id)))
        mCards[asInt(id)] = {
            asInt(id), asInt(copies), (flags & CARD_FLAG_IS_FOILED) != 0, (flags & CARD_FLAG_IS_LIMITED_EDITION) != 0, {}};
    else mUnknown.push_back(cJson::array({copies, cJson::array({entry})}));
}

cJson cCardData::CreateSerializedObject() const {
    std::map<int, cJson> groups;
    for (const auto& [id, card] : mCards) {
        // A card with no copies is worth saving only for its foil; the constructor gives the other
        // defined cards their entry again.
        if (card.NumOwned == 0 && !card.IsFoil) continue;
        const int flags = card.IsFoil * CARD_FLAG_IS_FOILED + card.IsLimitedEdition * CARD_FLAG_IS_LIMITED_EDITION;
        // With 3 copies each, a plain card 5 and a foil card 9 end up as [3, [5, [9, 1]]].
        groups[card.NumOwned].push_back(flags ? cJson::array({id, flags}) : cJson(id));
    }
    cJson saved = mUnknown;
    for (auto& [copies, cards] : groups) saved.push_back(cJson::array({copies, std::move(cards)}));
    return cJson::array({std::move(saved)});
}

const cOwnedCard& cCardData::GetOwnedCard(int id) const {
    const auto found = mCards.find(id);
    if (found == mCards.end())
        throw cGameError("Trying to get a cCardOwned that the player doesn't own.",
                         {{"defId", id}, {"functionName", "cCardData.GetOwnedCard"}});
    return found->second;
}
int cCardData::NumberOwned(int id) const {
    const auto found = mCards.find(id);
    return found == mCards.end() ? 0 : found->second.NumOwned;
}
// The entry stays in the map at 0 copies, so references to it remain valid and its foil mark is
// kept. An unknown id is ignored.
void cCardData::RemoveCard(int id, int copies) {
    const auto found = mCards.find(id);
    if (found != mCards.end()) found->second.NumOwned = std::max(0, found->second.NumOwned - copies);
}
