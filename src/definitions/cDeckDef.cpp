#include "cDeckDef.h"
#include "cDefDataMgr.h"
#include "cGameError.h"
#include "iPlayerFacts.h"
#include "json.h"
#include <algorithm>

namespace {

enum eSlot : std::size_t { DECK_NAME_INDEX, DECK_INDEX, HERO_ID_INDEX, SIDEBOARD_INDEX, LADDER_IN_INDEX, WEEKLY_ID, SLOTS };

std::vector<int> idsOf(const cJson& list) {
    std::vector<int> ids;
    for (const cJson& id : list) ids.push_back(asInt(id));
    return ids;
}

} // namespace

cDeckDef::cDeckDef(const cJson& slots) {
    if (!slots.is_array() || slots.size() < SLOTS) throw cGameError("A deck has six slots");
    DeckName = asText(slots[DECK_NAME_INDEX]);
    Deck = idsOf(slots[DECK_INDEX]);
    HeroId = asInt(slots[HERO_ID_INDEX]);
    Sideboard = idsOf(slots[SIDEBOARD_INDEX]);
    EnrolledLadderId = asInt(slots[LADDER_IN_INDEX]);
    WeeklyId = asInt(slots[WEEKLY_ID]);
}

cJson cDeckDef::CreateSerializedObject() const {
    return cJson::array({DeckName, Deck, HeroId, Sideboard, EnrolledLadderId, WeeklyId});
}

// A ladder has one deck of the player's, so the one that was there leaves it.
void cDeckDef::EnrollInLadder(int ladder) {
    if (ladder == -1) return;
    if (cDeckDef* former = cGlobals::PlayerFacts->GetLadderDeck(ladder)) former->EnrolledLadderId = former->WeeklyId = -1;
    EnrolledLadderId = ladder;
    WeeklyId = ladder == cDefDataMgr::WeeklyLadderIndex ? cGlobals::GameData->WeeklyLadderId : -1;
}

void cDeckDef::KeepAtMost(int copies, int card) {
    auto tooMany = std::ranges::count(Sideboard, card) + std::ranges::count(Deck, card) - copies;
    for (std::vector<int>* cards : {&Sideboard, &Deck}) std::erase_if(*cards, [&](int each) { return each == card && tooMany-- > 0; });
}
