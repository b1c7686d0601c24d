// Everything that the game reads and changes of the signed-in player goes through here.
//
// Changes are made in memory. Only operations that say so save, and a save always sends the whole record. The same
// class, made over another player's record alone, answers questions about that player.
#pragma once
#include "cCampaignBattleProgress.h"
#include "cCurrencyData.h"
#include "cEvent.h"
#include "cPlayerData.h"
#include "iPlayerFacts.h"
#include "iPlayerScreen.h"
#include "iPlayerServices.h"
#include "json.h"
#include <deque>

struct cCardStoreDef;

struct cDropsFromPack {                                 // what one opened pack held for crafting
    int StoneDefId = 0, StoneAmount = 0, EssenceDefId = 0, EssenceAmount = 0;
};

class cPlayerDataMgr : public iPlayerFacts, public std::enable_shared_from_this<cPlayerDataMgr> {
public:
    using cDeck = cDeckData::cDeck;
    using cDone = std::function<void()>;

    explicit cPlayerDataMgr(std::shared_ptr<cPlayerData> record);           // of another player

    struct cLogin {
        std::shared_ptr<cPlayerData> Record;
        std::optional<cCurrencyData> Currency = std::nullopt;
        std::map<int, int> LadderRatings{};
        bool SaveNow = false;
        cDone SavedCB = nullptr;                        // after that save
        bool ListenToClock = false;
        bool ProcessMailbox = true;                     // before that save
    };
    // Takes the former player's place in cGlobals. A save that is still under way keeps that one alive.
    static void SignIn(cLogin login);
    void CleanUp() { mSecondPassed = nullptr; }

    // ---- saving
    void SavePlayerData(cDone done = {}, std::optional<std::vector<int>> processedMail = {});
    const cPlayerData& PlayerData() const { return *mPlayerData; }
    std::shared_ptr<cPlayerData> GetPlayerDataCopy() const;

    // ---- currencies and energy
    void UpdateCurrencyData(const cJson& currency);     // whenever a server's reply carries one
    const std::optional<cCurrencyData>& CurrencyData() const { return mCurrencyData; }
    int CurrencyOne() const { return mCurrencyData ? mCurrencyData->CurrencyOne : 0; }      // coins
    int CurrencyTwo() const { return mCurrencyData ? mCurrencyData->CurrencyTwo : 0; }      // gems
    int TournamentCredits() const { return mCurrencyData ? mCurrencyData->TournamentCredits : 0; }
    int Energy() const { return mCurrencyData ? mCurrencyData->EnergyCurrent : 0; }
    int MaxEnergy() const { return mCurrencyData ? mCurrencyData->EnergyMax : 0; }
    int Honor = 0;                                      // guild honour, as the game server last told it
    std::int64_t TimeLeftInEnergyIntervalS(std::int64_t now) const;         // not above 0 once energy is due
    void GrantEnergyClientOnly(std::int64_t now);
    int GetEnergyCostForCampaignBattle(const cCampaignBattleProgress& progress, std::size_t mode) const;

    // ---- messages with which the servers grant things
    void ProcessMailboxData(cDone done = {}) { mPlayerData->Mailbox.ProcessMessagesInMailbox(*this, std::move(done)); }
    void ProcessMailbox(const cJson& messages, cDone done);
    void ProcessMailboxAfterTutorial(cDone done) { ProcessMailboxData(std::move(done)); }
    void QueueDropsFromPacks(const cMailboxMessageData& message);
    std::optional<cDropsFromPack> GetNextPackDrops();
    void QueueZeraChallengeRewards(const cMailboxMessageData& message) { mZeraChallengeRewards.push_back(message); }
    std::optional<cMailboxMessageData> GetNextZeraChallengeReward();
    void QueueVipLevelUpReward(const cMailboxMessageData& message) { mVipLevelUpRewards.push_back(message); }
    std::vector<cMailboxMessageData> GetAndClearQueuedVipRewards() { return std::exchange(mVipLevelUpRewards, {}); }
    cJson SmartfoxMailbox = cJson::array();             // the game server's notices, [id, type, parameters]: another mailbox

    // ---- decks
    cDeck GetDeck(std::string_view name) const { return mPlayerData->DeckData.GetDeck(name); }
    int GetDeckIndex(std::string_view name) const { return mPlayerData->DeckData.GetDeckIndex(name); }
    cDeck GetDeckByIndex(int slot) const { return mPlayerData->DeckData.GetDeckByIndex(slot); }
    cDeck GetActiveDeck() const { return GetDeckByIndex(mPlayerData->DeckData.ActiveDeck); }
    void SetActiveDeck(std::string_view name);
    std::vector<std::string> GetAllDeckNames() const;
    void SaveDeck(const cDeck& deck);                   // neither of these changes a deck that is enrolled in a ladder
    void SaveDeckByIndex(int slot, const cDeck& deck);
    void DeleteDeck(std::string_view name);             // the decks behind it move up, and all that names their slots with them
    eDeckType GetDeckType(const cDeck& deck) const;
    cDeck GetCampaignDeck() const { return GetDeckByIndex(GetFeatureFlag(eFeatureFlags::CAMPAIGN_DECK_INDEX)); }
    static int GetTutorialCampaignDeckIndex() { return cGlobals::AuthPlayerId % 2 == 0 ? 0 : 1; }
    static int GetTutorialArenaDeckIndex() { return 1 - GetTutorialCampaignDeckIndex(); }
    int TutorialDeckIndex = -1;                         // the slot that a tutorial works on, -1 for none
    bool IsDeckUnlocked(int slot) const;
    int GetNumberOfAvailableDeckSlots() const;
    int GetNumPurchasedDeckSlots() const;
    int GetNumSavableDeckSlots() const;                 // that an imported deck may replace

    // ---- decks of ladders, guild wars and skirmishes; whatever changes them saves
    cDeckDef* GetLadderDeck(int ladder) override { return mPlayerData->DeckData.GetLadderDeck(ladder).get(); }
    cDeck GetLadderDeckForBattle(int ladder) const { return mPlayerData->DeckData.GetLadderDeckForBattle(ladder); }
    void AddDeckToLadder(std::string_view name, int ladder);
    void SetLadderDeck(cDeckDef& deck, int ladder);
    void RemoveDeckFromLadder(cDeckDef& deck);
    void SaveLadderDeck(const cDeckDef& deck);
    void RemoveWeeklyLadderDeck();
    void CheckWeeklyLadderDeck(int currentWeeklyId);    // a deck of another week leaves the ladder
    cDeck GetWarDeck(eWarDeckType role) const { return mPlayerData->GetWarDeck(role); }
    int WarOffensiveDeckIndex() const { return mPlayerData->GuildWarDeckIndexOffensive; }
    int WarDefensiveDeckIndex() const { return mPlayerData->GuildWarDeckIndexDefensive; }
    bool AreWarDecksSet() const { return WarOffensiveDeckIndex() != -1 || WarDefensiveDeckIndex() != -1; }
    void SetGuildWarDeck(std::string_view deckName, eWarDeckType role);
    void UnsetGuildWarOffensiveDeck() { UnsetDecks({&mPlayerData->GuildWarDeckIndexOffensive}); }
    void UnsetGuildWarDefensiveDeck() { UnsetDecks({&mPlayerData->GuildWarDeckIndexDefensive}); }
    void UnsetGuildWarDecks() {
        UnsetDecks({&mPlayerData->GuildWarDeckIndexOffensive, &mPlayerData->GuildWarDeckIndexDefensive});
    }
    cDeck GetSkirmishDeck() const { return mPlayerData->GetSkirmishDeck(); }
    bool IsSkirmishDeckSet() const { return mPlayerData->SkirmishDeckIndex != -1; }
    void SetSkirmishDeck(int slot);
    void UnsetSkirmishDeck() { UnsetDecks({&mPlayerData->SkirmishDeckIndex}); }

    // ---- cards
    int NumberOfCardOwned(int card) const { return mPlayerData->CardData.NumberOwned(card); }
    // Copies that this deck does not hold yet, below 0 when it holds too many. `pool` stands in for the collection.
    int NumberOfCardOwnedUnused(int card, const cDeckDef& deck, const cCardData* pool = nullptr) const;
    int NumberOfCardOwnedUnusedMin(int card) const;     // what could go without any deck losing one
    const std::vector<int>& GetDecksCardIsIn(int card) const {
        return mPlayerData->CardData.GetOwnedCard(card).DecksThisCardIsIn;
    }
    // These keep count only: the deck's own list is the caller's business.
    void AddCardToDeck(int card, const cDeck& deck);
    void RemoveCardFromDeck(int card, const cDeck& deck);
    void CountCardsOfDeck(const cDeckDef& deck);        // all of them, in place of what its slot held before
    int GetUniqueCardsOwned() const;
    int GetTotalCardsOwned() const;
    int NumberOfUniqueCardsOwned() const;               // as players count them: no tokens
    int NumberOfUniqueCardsOwnedFromExpansion(int expansionId) const;
    void UpdateCardsCollectedStat(int expansionId);
    void GrantCard(int card) { GrantCardArray({card}); }
    void GrantCardArray(const std::vector<int>& cards); // a copy for each entry; may unlock others, and then saves
    void GrantMissingCards(const std::vector<std::pair<int, int>>& cards);              // card, copies
    void RemoveCard(int card, int copies);              // out of decks, too, where it must be
    bool IsFoilCard(int card) const { return mPlayerData->CardData.GetOwnedCard(card).IsFoil; }
    bool IsLimitedEditionCard(int card) const { return mPlayerData->CardData.GetOwnedCard(card).IsLimitedEdition; }
    void ConvertToFoil(int card);
    void ConvertToLimitedEdition(int card) { mPlayerData->CardData.GetOwnedCard(card).IsLimitedEdition = true; }
    void SetCardFlags(int card, int flags);             // adds them
    int GetNumberOfFoilCards() const;
    int GetNumberOfLimitedEditionCards() const;

    // ---- heroes
    bool IsHeroUnlocked(int hero) const;
    std::int64_t GetHeroUnlockedExpireTime(int hero) const { return mPlayerData->HeroData.GetHero(hero).UnlockedExpireTime; }
    void HeroUnlock(int hero, std::int64_t expiry) { mPlayerData->HeroData.GetHero(hero).UnlockedExpireTime = expiry; }
    const cHeroStatistics& GetHeroStatistics(int hero) const { return mPlayerData->HeroData.GetHero(hero).Statistics; }
    int GetHeroStat(int hero, std::string_view name) const { return GetHeroStatistics(hero).GetStat(name); }
    void UpdateHeroStat(int hero, std::string_view name, int amount);
    void SetHeroStat(int hero, std::string_view name, int value);
    std::uint32_t GetHeroPerkMask(int hero) const { return mPlayerData->HeroData.GetHero(hero).PerkMask; }
    void UpgradePerk(int hero);
    void FullyUpgradeHero(int) {}                       // heroes have one level
    int GetUpgradeLevelForAbility(int, int) const override { return 1; }
    bool IsHeroInUse(int hero) const;
    bool IsHeroAchievementUnlocked(int hero, int star) const;
    void AddHeroAchievement(int hero, int star);
    int GetTotalNumAchievementsEarned(int hero) const;  // stars of one hero, 0 while it is locked
    int GetTotalStarsEarned() const;                    // of all, locked ones too

    // ---- heroes that are lent for a while
    const cJson& RotatingHeroes() const { return mPlayerData->RotatingHeroes; }
    cEvent<> RotatingHeroesChanged;

    // ---- cards that must be unlocked before the store sells them
    bool IsCardDefIdUnlocked(int card) const;
    bool HasCardUnlocked(const cCardStoreDef& offer) const;
    void CheckAllCardUnlocks();                         // saves when there is a new one
    void UnlockCards(const std::vector<int>& cards);    // likewise

    // ---- statistics and ladders
    int GetPlayerStatistic(std::string_view key) const { return mPlayerData->GetStatisticValue(key); }
    bool HasPlayerStatistic(std::string_view key) const { return mPlayerData->PlayerStatistics.contains(key); }
    void SetPlayerStatistic(std::string_view key, int value);
    void AddPlayerStatistic(std::string_view key, int amount) { SetPlayerStatistic(key, GetPlayerStatistic(key) + amount); }
    int GetLadderRating(int ladder) const;
    int SetLadderRating(int ladder, int rating);
    void WonBeginnerBattle(int opponent, int amount);
    int CurrentBeginnerLadderOpponent() const { return mPlayerData->BeginnerLadderData.TotalWins; }
    int GetBeginnerOpponentRating(int opponent) const;
    bool IsFinishedBeginnerLadder() const { return true; }                  // the ladder is closed
    bool HasSeenBeginnerLadderIntro() const { return true; }
    void MarkBeginnerLadderIntroAsSeen() { mPlayerData->BeginnerLadderData.SeenIntro = true; }

    // ---- the account
    const std::string& PlayerName() const { return mPlayerData->PlayerName; }
    void PlayerName(std::string name) { mPlayerData->PlayerName = std::move(name); }
    int PlayerIconDefId() const;
    void PlayerIconDefId(int icon) { mPlayerData->PlayerIconDefId = icon; }
    int PlayerFlags() const { return mPlayerData->PlayerFlags; }
    void UpdatePlayerFlags(int flags) { mPlayerData->PlayerFlags = flags; }    // as a server's reply tells them
    bool IsPlayerFlagSet(int flags) const { return mPlayerData->IsPlayerFlagSet(flags); }
    bool IsAdmin() const override { return IsPlayerFlagSet(ePlayerFlags::ADMIN); }
    cJson GetPlayerServerInfo() const;                  // the player's own summary, as the game server sends those of others
    void UpdateVipData(cJson data) { mPlayerData->VipData = std::move(data); }
    int VipLevel() const { return asInt(member(mPlayerData->VipData, 1)); }
    int VipTotalGems() const { return asInt(member(mPlayerData->VipData, 2)); }
    bool IsUnderAge() const { return false; }
    std::int64_t LastLoginTimestamp() const { return mPlayerData->LastLoginTimestamp; }
    std::int64_t AccumulatedOnlineTime = 0;             // seconds before this login
    std::int64_t TotalOnlineTime() const;
    ePlayerAccountHealth AccountHealth() const;
    int GetActivityOverLastXDays(int days) const;       // days with a login
    void ChangeLanguage(std::string code, cDone done);
    std::size_t CheckPlayerDataSize() const;            // of the record on its way to the server, in bytes
    void Debug_GenerateTutorialCampaignProgress(int node) const;
    double LastNewsItemSeen() const { return mPlayerData->LastSeenNewsItem; }       // seconds since 1970
    void LastNewsItemSeen(double time) { mPlayerData->LastSeenNewsItem = time; }

    // ---- flags, options and what the player has seen
    int GetFeatureFlag(int index) const;                // 0 for one that was never set
    void SetFeatureFlag(int index, int value) { mPlayerData->FeatureFlags[index] = value; }
    int GetOptionValue(std::string_view option) const;
    void ToggleOptionValue(std::string_view option);
    bool HasSeenGameTip(std::string_view tip) const;
    void MarkGameTipAsSeen(std::string_view tip);       // throws for what is no tip
    bool HasViewedItem(eViewedItems kind, int item) const;
    void AddViewedItem(eViewedItems kind, int item);
    bool IsFogOfWarRegionUnlocked(int region) const;
    void UnlockFogOfWarRegion(int region);
    void ResetFogOfWarRegions() { mPlayerData->FogOfWarRegionsUnlocked.clear(); }
    bool IsTutorialSequenceCompleted(std::string_view name) const;
    void MarkTutorialSequenceCompleted(std::string_view name);
    std::optional<std::vector<int>> AdvancedTutorialsCompleted;             // none until the game server has told

    // ---- achievements and purchases
    const std::map<int, cAchievementInst>& Achievements() const { return mPlayerData->Achievements; }
    const cAchievementInst* GetAchievement(int id) const;
    const cAchievementInst& AddAchievement(int id) { return mPlayerData->Achievements[id] = {id}; }
    int GetTotalAchievementsEarned() const { return int(Achievements().size()); }
    int GetNumberOfPurchases(std::string_view text) const;                  // of all identifiers that contain it
    int GetNumberOfGemPurchases() const override { return GetNumberOfPurchases("gempack"); }
    void UpdatePurchases(std::string_view identifier) { ++mPlayerData->Purchases[std::string(identifier)]; }
    void AddPurchaseItem(std::string_view identifier);
    bool HasPurchasedItem(std::string_view identifier) const override;
    void RemovePurchaseItem(std::string_view identifier);
    const std::vector<int>& SinglesStorePurchaseList() const { return mPlayerData->SinglesStorePurchaseList; }
    void AddToSinglesStorePurchaseList(int card) { mPlayerData->SinglesStorePurchaseList.push_back(card); }
    void RemoveFromSinglesStorePurchaseList(int card);
    void ResetSinglesStorePurchaseList(std::int64_t refreshTime);
    std::int64_t SinglesStoreRefeshTimestamp() const { return mPlayerData->SinglesStoreRefreshTimestamp; }

    // ---- fresh starts, for the tutorial and for imported decks
    void Debug_ResetDeckByIndex(int slot);              // empties it
    void Debug_CreateEndTutorialPlayerData(bool save = true);               // a collection and a deck, as if it were finished

private:
    friend class cMailboxData;
    static constexpr int INITIAL_RATING = 1500;

    explicit cPlayerDataMgr(const cLogin& login);
    void Start(const cLogin& login);
    void CountCardsInDecks();
    void PruneDecks();
    void ResetInterstitials();
    void ScheduleEnergyReminder(std::int64_t now);

    void UnsetDecks(std::initializer_list<int*> slots);
    int UnlockedFreeDeckSlots() const;
    void AddCards(const std::vector<int>& cards);       // without a look at what they unlock
    void SubmitCardTotals() const;
    template<class F> int CountCards(F counts) const;

    bool UnlockEarnedCards();                           // whether there were any
    void CheckRotatingHeroes();
    bool TakeHeroOutOfDecks(int hero);                  // whether he led one
    void RefreshRotatingHeroes();
    void AnnounceRotatedOutHeroes();

    std::shared_ptr<cPlayerData> mPlayerData;
    std::optional<cCurrencyData> mCurrencyData;
    std::map<int, int> mLadderRatings;
    cListener mSecondPassed;
    std::int64_t mNextRotationCheck = 0;                // server time
    std::vector<int> mRotatedOutHeroes;                 // from the player's decks, not yet announced
    std::deque<cDropsFromPack> mDropsFromPacks;
    std::deque<cMailboxMessageData> mZeraChallengeRewards;
    std::vector<cMailboxMessageData> mVipLevelUpRewards;
};
