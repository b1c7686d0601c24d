/*
 * Signs a player in and holds the record, currencies and queued rewards that the rest of the game
 * asks about. SignIn puts a new manager in cGlobals and then runs Start, which counts energy,
 * saves if the login asks for it, lends heroes and prunes decks, in that order. A save sends the
 * whole serialized record, and currency in the reply leads to a new energy count and reminder.
 * Pack drops and challenge rewards wait in queues and are taken one at a time, oldest first.
 */
#include "cPlayerDataMgr.h"
#include "cCampaignDef.h"
#include "cConstants.h"
#include "cGameError.h"
#include "cTimeMgr.h"
#include "json.h"
#include "outside.h"

// ------------------------------------------------------------------ signing in
cPlayerDataMgr::cPlayerDataMgr(std::shared_ptr<cPlayerData> record) : mPlayerData(std::move(record)) {
    // Lent heroes have to be in place before PruneDecks asks who is unlocked, or a deck led by one
    // would fall back to INITIAL_HERO.
    mPlayerData->InitializeRotatingHeroes();
    PruneDecks();
}

void cPlayerDataMgr::SignIn(cLogin login) {
    // The former manager may outlive this call through a save under way, so its clock listener is
    // dropped here and not left to its destructor.
    if (cGlobals::PlayerDataMgr) cGlobals::PlayerDataMgr->CleanUp();
    // Start is kept out of the constructor because a save calls shared_from_this, which needs a
    // shared_ptr to own the object already.
    cGlobals::PlayerDataMgr = std::shared_ptr<cPlayerDataMgr>(new cPlayerDataMgr(login));
    cGlobals::PlayerFacts = cGlobals::PlayerDataMgr.get();
    cGlobals::PlayerDataMgr->Start(login);
}

cPlayerDataMgr::cPlayerDataMgr(const cLogin& login)
    : mPlayerData(login.Record), mCurrencyData(login.Currency), mLadderRatings(login.LadderRatings) {}

// The first save goes out before decks lose what the player cannot use: a hero may come back with the next rotation.
void cPlayerDataMgr::Start(const cLogin& login) {
    GrantEnergyClientOnly(cGlobals::TimeMgr->CurrentTime());
    CountCardsInDecks();
    if (login.SaveNow && login.ProcessMailbox) ProcessMailboxData(login.SavedCB);
    else if (login.SaveNow) SavePlayerData(login.SavedCB);
    mPlayerData->InitializeRotatingHeroes();
    if (login.ListenToClock && !cGlobals::IsNewPlayerTutorial)
        mSecondPassed = cGlobals::TimeMgr->SecondPassed.Listen([this] { CheckRotatingHeroes(); });
    PruneDecks();
    ResetInterstitials();
}

void cPlayerDataMgr::CountCardsInDecks() {
    auto& cards = mPlayerData->CardData.OwnedCards();
    // Clearing first makes this a full recount that can be repeated. Cards without an owned entry
    // are skipped, and ladder decks are not counted.
    for (auto& [id, card] : cards) card.DecksThisCardIsIn.clear();
    const auto& decks = mPlayerData->DeckData.DeckList;
    for (std::size_t slot = 0; slot < decks.size(); ++slot)
        for (int id : decks[slot]->Deck)
            if (const auto card = cards.find(id); card != cards.end()) card->second.AddToDeck(int(slot));
}

// Decks lose cards that are no longer the player's, and heroes who are.
void cPlayerDataMgr::PruneDecks() {
    for (const auto* decks : {&mPlayerData->DeckData.DeckList, &mPlayerData->DeckData.LadderDeckList})
        for (const cDeck& deck : *decks) {
            // The braces copy both lists, so KeepAtMost can shorten the deck without upsetting the
            // loop over it.
            for (const std::vector<int>& cards : {deck->Deck, deck->Sideboard})
                for (const int card : cards) deck->KeepAtMost(NumberOfCardOwned(card), card);
            if (!IsHeroUnlocked(deck->HeroId)) deck->HeroId = cConstants::INITIAL_HERO;
        }
    CountCardsInDecks();
}

void cPlayerDataMgr::ResetInterstitials() {
    const std::int64_t now = cGlobals::TimeMgr->CurrentTime();
    // With a stored time of 1000 nothing happens up to 1000; at 1001 the count returns to 0 and
    // the stored time becomes 1001 plus SECONDS_IN_DAY.
    if (GetFeatureFlag(eFeatureFlags::SHOW_INTERSTITIAL_RESET_TIME) >= now) return;
    SetFeatureFlag(eFeatureFlags::SHOW_INTERSTITIAL_COUNT, 0);
    SetFeatureFlag(eFeatureFlags::SHOW_INTERSTITIAL_RESET_TIME, int(now + cConstants::SECONDS_IN_DAY));
}

// ------------------------------------------------------------------ saving
std::size_t cPlayerDataMgr::CheckPlayerDataSize() const { return cGlobals::PlayerServices->BytesToSend(mPlayerData->CreateSerializedObject()); }
void cPlayerDataMgr::Debug_GenerateTutorialCampaignProgress(int node) const { cGlobals::PlayerServices->SetNodeProgress(0, node + 1, 0); }

void cPlayerDataMgr::SavePlayerData(cDone done, std::optional<std::vector<int>> processedMail) {
    cGlobals::PlayerServices->SetPlayerData(
        mPlayerData->CreateSerializedObject(), std::move(processedMail),
        [self = shared_from_this(), done = std::move(done)](const cServiceResult& answer) {
            // A failed save throws, so done runs after a successful one alone, and by then any
            // currency in the reply is in place.
            if (answer.result != cServiceResult::OK) throw cGameError("Couldn't write player data");
            if (has(answer.data, "currencyData")) self->UpdateCurrencyData(member(answer.data, "currencyData"));
            if (done) done();
        });
}

std::shared_ptr<cPlayerData> cPlayerDataMgr::GetPlayerDataCopy() const {
    return std::make_shared<cPlayerData>(mPlayerData->PlayerName, mPlayerData->CreateSerializedObject());
}

// ------------------------------------------------------------------ currencies and energy
void cPlayerDataMgr::UpdateCurrencyData(const cJson& currency) {
    mCurrencyData = cCurrencyData(currency);
    GrantEnergyClientOnly(cGlobals::TimeMgr->CurrentTime());
    playerScreen().RefreshHeader();
}

std::int64_t cPlayerDataMgr::TimeLeftInEnergyIntervalS(std::int64_t now) const {
    if (!cGlobals::GameData || !mCurrencyData) return 0;
    return mCurrencyData->EnergyTimestamp + cGlobals::GameData->EnergyEarnRatePeriodMinutes * 60 - now;
}

// The server counts in the same way, so nothing of this is ever sent.
void cPlayerDataMgr::GrantEnergyClientOnly(std::int64_t now) {
    if (!cGlobals::GameData || !mCurrencyData) return;
    const std::int64_t period = cGlobals::GameData->EnergyEarnRatePeriodMinutes * 60;
    const std::int64_t passed = now - mCurrencyData->EnergyTimestamp;
    // Only whole periods count, and a clock behind the timestamp or a period of 0 gives none. With
    // a period of 600 seconds and 1500 passed, 2 periods are paid and the timestamp moves on by
    // 1200, so the other 300 count toward the next one.
    const std::int64_t periods = period > 0 && passed > 0 ? passed / period : 0;
    const std::int64_t gained = periods * cGlobals::GameData->EnergyEarnRateAmount;
    playerScreen().EnergyRegenerated(int(gained));
    mCurrencyData->EnergyCurrent = int(std::min<std::int64_t>(mCurrencyData->EnergyCurrent + gained, mCurrencyData->EnergyMax));
    mCurrencyData->EnergyTimestamp += periods * period;
    ScheduleEnergyReminder(now);
}

void cPlayerDataMgr::ScheduleEnergyReminder(std::int64_t now) {
    const int missing = MaxEnergy() - Energy(), amount = cGlobals::GameData->EnergyEarnRateAmount;
    if (missing <= 0 || amount <= 0) return playerScreen().RemindOfFullEnergy(std::nullopt);
    // The periods after the one now running. With 7 missing and 3 per period it is 6 / 3 = 2,
    // three periods in all; with 6 missing it is 5 / 3 = 1, two in all.
    const int furtherPeriods = (missing - 1) / amount;
    playerScreen().RemindOfFullEnergy(now + TimeLeftInEnergyIntervalS(now) +
                                      furtherPeriods * cGlobals::GameData->EnergyEarnRatePeriodMinutes * 60);
}

int cPlayerDataMgr::GetEnergyCostForCampaignBattle(const cCampaignBattleProgress& progress, std::size_t mode) const {
    if (!progress.IsComplete()) return 0;
    const int ownCost = cGlobals::GameData->GetCampaignBattleDef(progress.BattleId).ReplayEnergyCostOverride;
    return ownCost > 0 ? ownCost : cGlobals::GameData->CampaignModeDefs().at(mode).DefaultReplayEnergyCost;
}

// ------------------------------------------------------------------ the mailbox and what it leaves for others
namespace {
template<class T> std::optional<T> takeFirst(std::deque<T>& queue) {
    if (queue.empty()) return std::nullopt;
    std::optional<T> first(std::move(queue.front()));
    queue.pop_front();
    return first;
}
}

void cPlayerDataMgr::ProcessMailbox(const cJson& messages, cDone done) {
    if (messages.empty()) {
        if (done) done();
        return;
    }
    mPlayerData->Mailbox.SetMessages(messages);
    ProcessMailboxData(std::move(done));
}

void cPlayerDataMgr::QueueDropsFromPacks(const cMailboxMessageData& message) {
    for (const cJson& pack : member(message.Parameters, 1)) {
        std::vector<int> drops = asInts(pack);
        // Short packs are filled up with zeros and longer ones cut, so the four reads below stay
        // in range: [5, 2] becomes stone 5, amount 2 and no essence.
        drops.resize(4);
        mDropsFromPacks.push_back({drops[0], drops[1], drops[2], drops[3]});
    }
}
std::optional<cDropsFromPack> cPlayerDataMgr::GetNextPackDrops() { return takeFirst(mDropsFromPacks); }
std::optional<cMailboxMessageData> cPlayerDataMgr::GetNextZeraChallengeReward() { return takeFirst(mZeraChallengeRewards); }
