// The part of cPlayerDataMgr that keeps the decks.
#include "cConstants.h"
#include "cGameError.h"
#include "cPlayerDataMgr.h"
#include <algorithm>

void cPlayerDataMgr::SetActiveDeck(std::string_view name) {
    if (const int slot = GetDeckIndex(name); slot != -1) mPlayerData->DeckData.ActiveDeck = slot;
}

std::vector<std::string> cPlayerDataMgr::GetAllDeckNames() const {
    std::vector<std::string> names;
    for (const cDeck& deck : mPlayerData->DeckData.DeckList) names.push_back(deck->DeckName);
    return names;
}

void cPlayerDataMgr::SaveDeck(const cDeck& deck) {
    if (deck && deck->EnrolledLadderId == -1) mPlayerData->DeckData.SaveDeck(deck);
}
void cPlayerDataMgr::SaveDeckByIndex(int slot, const cDeck& deck) {
    if (deck && deck->EnrolledLadderId == -1) mPlayerData->DeckData.SaveDeckByIndex(slot, deck);
}

void cPlayerDataMgr::DeleteDeck(std::string_view name) {
    const int deleted = GetDeckIndex(name);
    if (deleted == -1) return;
    mPlayerData->DeckData.DeleteDeck(name);
    const auto follow = [deleted](int& slot, int none) { slot = slot == deleted ? none : slot - (slot > deleted); };
    int campaign = GetFeatureFlag(eFeatureFlags::CAMPAIGN_DECK_INDEX);
    follow(campaign, 0);
    SetFeatureFlag(eFeatureFlags::CAMPAIGN_DECK_INDEX, campaign);
    follow(mPlayerData->DeckData.ActiveDeck, 0);
    for (int* slot : {&mPlayerData->GuildWarDeckIndexOffensive, &mPlayerData->GuildWarDeckIndexDefensive, &mPlayerData->SkirmishDeckIndex})
        follow(*slot, -1);
    CountCardsInDecks();
}

eDeckType cPlayerDataMgr::GetDeckType(const cDeck& deck) const {
    if (deck->EnrolledLadderId != -1) return eDeckType::LADDER;
    if (deck == GetWarDeck(eWarDeckType::WAR_DECK_DEFENSIVE) || deck == GetWarDeck(eWarDeckType::WAR_DECK_OFFENSIVE))
        return eDeckType::GUILD_WAR;
    if (deck == GetSkirmishDeck()) return eDeckType::SKIRMISH;
    return deck == GetCampaignDeck() ? eDeckType::CAMPAIGN : eDeckType::GENERIC;
}

// ------------------------------------------------------------------ slots
// The first two are free, the next six come with hero stars, and the rest is bought.
bool cPlayerDataMgr::IsDeckUnlocked(int slot) const {
    if (slot < 2) return true;
    if (slot >= cConstants::MAX_FREE_DECKS) return slot < cConstants::MAX_FREE_DECKS + GetNumPurchasedDeckSlots();
    const cDeck deck = GetDeckByIndex(slot);
    return slot <= UnlockedFreeDeckSlots() || (deck && !deck->Deck.empty());
}

int cPlayerDataMgr::UnlockedFreeDeckSlots() const {
    const int stars = GetTotalStarsEarned();
    for (int slot = 0; slot < cConstants::MAX_FREE_DECKS; ++slot)
        if (stars < cGlobals::GameData->GetDeckSlotStarsRequired(slot)) return slot - 1;
    return cConstants::MAX_FREE_DECKS;
}

int cPlayerDataMgr::GetNumberOfAvailableDeckSlots() const {
    int unlocked = 0;
    for (int slot = 0; slot < cGlobals::GameData->MaxDeckSlots(); ++slot) unlocked += IsDeckUnlocked(slot);
    return unlocked;
}

int cPlayerDataMgr::GetNumPurchasedDeckSlots() const {
    return int(std::ranges::count_if(mPlayerData->PurchasedItems,
                                     [](const std::string& item) { return item.find("deckslotupgrade") != std::string::npos; }));
}

int cPlayerDataMgr::GetNumSavableDeckSlots() const {
    int savable = 0;
    for (int slot = 0; slot < cConstants::MAX_FREE_DECKS + GetNumPurchasedDeckSlots(); ++slot) {
        const cDeck deck = GetDeckByIndex(slot);
        savable += deck && IsDeckUnlocked(slot) && GetDeckType(deck) == eDeckType::GENERIC;
    }
    return savable;
}

// ------------------------------------------------------------------ ladders
void cPlayerDataMgr::AddDeckToLadder(std::string_view name, int ladder) {
    if (const cDeck deck = GetDeck(name)) return SetLadderDeck(*deck, ladder);
    SavePlayerData();
}

void cPlayerDataMgr::SetLadderDeck(cDeckDef& deck, int ladder) {
    deck.EnrollInLadder(ladder);
    mPlayerData->DeckData.SaveLadderDeckCopy(deck);
    SavePlayerData();
}

// The copy that fought there stays, until another deck takes its place.
void cPlayerDataMgr::RemoveDeckFromLadder(cDeckDef& deck) {
    if (deck.EnrolledLadderId == -1) return;
    deck.EnrolledLadderId = deck.WeeklyId = -1;
    SavePlayerData();
}

void cPlayerDataMgr::SaveLadderDeck(const cDeckDef& deck) {
    mPlayerData->DeckData.SaveLadderDeck(deck);
    CountCardsInDecks();                                // or crafting could scrap what the deck has gained
    SavePlayerData();
}

void cPlayerDataMgr::RemoveWeeklyLadderDeck() {
    if (cDeckDef* deck = GetLadderDeck(cDefDataMgr::WeeklyLadderIndex)) RemoveDeckFromLadder(*deck);
}
void cPlayerDataMgr::CheckWeeklyLadderDeck(int currentWeeklyId) {
    const cDeckDef* deck = GetLadderDeck(cDefDataMgr::WeeklyLadderIndex);
    if (deck && deck->WeeklyId != currentWeeklyId) RemoveWeeklyLadderDeck();
}

// ------------------------------------------------------------------ guild wars and skirmishes
void cPlayerDataMgr::SetGuildWarDeck(std::string_view deckName, eWarDeckType role) {
    if (role != eWarDeckType::WAR_DECK_OFFENSIVE && role != eWarDeckType::WAR_DECK_DEFENSIVE)
        throw cGameError("Invalid War Deck Type");
    const bool isOffensive = role == eWarDeckType::WAR_DECK_OFFENSIVE;
    (isOffensive ? mPlayerData->GuildWarDeckIndexOffensive : mPlayerData->GuildWarDeckIndexDefensive) = GetDeckIndex(deckName);
    SavePlayerData();
}

void cPlayerDataMgr::SetSkirmishDeck(int slot) {
    mPlayerData->SkirmishDeckIndex = slot;
    SavePlayerData();
}

void cPlayerDataMgr::UnsetDecks(std::initializer_list<int*> slots) {
    const bool wasSet = std::ranges::any_of(slots, [](const int* slot) { return *slot != -1; });
    for (int* slot : slots) *slot = -1;
    if (wasSet) SavePlayerData();
}

// ------------------------------------------------------------------ fresh starts
void cPlayerDataMgr::Debug_ResetDeckByIndex(int slot) {
    const cDeck deck = GetDeckByIndex(slot);
    if (!deck) return;
    for (auto& [id, card] : mPlayerData->CardData.OwnedCards()) std::erase(card.DecksThisCardIsIn, slot);
    deck->Deck.clear();
    deck->Sideboard.clear();
}

void cPlayerDataMgr::Debug_CreateEndTutorialPlayerData(bool save) {
    static const std::vector<int> finishedCards{6, 23, 23, 25, 25, 13, 44, 22, 26, 110, 98, 160, 72, 29, 68};
    mPlayerData->DeckData = cDeckData();
    for (int slot = 0; slot < cGlobals::GameData->MaxDeckSlots(); ++slot)
        mPlayerData->DeckData.DeckList.push_back(std::make_shared<cDeckDef>(cPlayerData::DefaultDeckName(slot)));
    for (auto& [id, card] : mPlayerData->CardData.OwnedCards()) card.NumOwned = 0;
    mPlayerData->DeckData.DeckList.at(0)->Deck = finishedCards;
    CountCardsInDecks();
    GrantCardArray(finishedCards);
    SetFeatureFlag(eFeatureFlags::CAMPAIGN_DECK_INDEX, 0);
    if (save) SavePlayerData();
}
