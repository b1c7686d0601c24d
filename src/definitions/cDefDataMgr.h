// Every definition of the game, decoded once from the data archive. After that only dates change, once the server's
// time zone is known, and what an administrator's login unhides.
//
// A look-up that returns a reference throws for an unknown id; one that returns a pointer gives null.
#pragma once
#include "cCardDef.h"
#include "cGlobals.h"
#include "cHeroDef.h"
#include "json.h"
#include <map>
#include <memory>

// Declarations are enough here, because the tables hold pointers and lists whose code is built in
// the source file. Code that looks inside a record must include that record's own header.
class cDeckRules;
class cDeploymentConfig;
class cWorldMap;
struct cAdDef;
struct cAdvancedTutorialDef;
struct cArenaQuestDef;
struct cArenaQuestDifficultyDef;
struct cArenaQuestSlotDef;
struct cBeginnerLadderOpponent;
struct cBundleDef;
struct cCampaignBattleDef;
struct cCampaignBattleNodeDef;
struct cCampaignDeckDef;
struct cCampaignDef;
struct cCampaignModeDef;
struct cCampaignStoryNodeDef;
struct cCardCostDef;
struct cCardStoreDef;
struct cCraftingLevelDef;
struct cDialogDef;
struct cEssenceDef;
struct cExpansionDef;
struct cFeaturedPackDef;
struct cFreeGiftDef;
struct cFriendRewardDef;
struct cFriendWallpostDef;
struct cGemStoreDef;
struct cHeroStarDef;
struct cHeroStarRewardDef;
struct cHeroStoreDef;
struct cLimitedSaleDef;
struct cMobDef;
struct cMultipackDef;
struct cPackDef;
struct cPackPriceDef;
struct cPlayerIconDef;
struct cSocialNotificationDef;
struct cStarterPackDef;
struct cStatGroupDef;
struct cStoneDef;
struct cStoreSpecialCardCost;
struct cTournamentCreditStoreDef;
struct cTournamentDef;
struct cTournamentPayoutDef;
struct cTutorialDef;
struct cTutorialSequence;
struct cUpgradeDef;
struct cVipLevelDef;
struct cWallpostRewardDef;

class cDefDataMgr {
public:
    // The text of a document as the archive holds it, by its name; empty or an error when there is none.
    using cDocuments = cGlobals::cDataFiles;
    // Records by id, or by the name that they are asked for; lists stand in the order of their document.
    template<class Def, class Key = int> using cTable = std::map<Key, std::unique_ptr<Def>, std::less<>>;
    // Here the records lie inside the vector itself. A list that grows or is reordered leaves
    // earlier pointers and references from the look-ups dangling, while a record in a cTable keeps
    // its address.
    template<class Def> using cList = std::vector<Def>;

    // A price look-up on such a manager ends in the error for a missing expansion before it gets
    // to the price records, which are null.
    cDefDataMgr();                                      // without definitions: tests add their own
    explicit cDefDataMgr(const cDocuments& documents);  // all of them, or an error
    // The records belong to the manager, so pointers and references to them must not outlive it.
    ~cDefDataMgr();
    static void CleanUp();                              // before another manager is built in this one's place

    // ---- cards, heroes and sets
    using cCardTable = cTable<const cCardDef>;
    using cHeroTable = cTable<cHeroDef>;
    // This is the live table and not a copy, so a card added later shows up in it. A walk through
    // it goes by rising id.
    const cCardTable& CardDefs() const { return mCardDefs; }
    // The table is const but its heroes are not: a unique_ptr does not pass on constness, so a
    // caller can change a hero's fields through this view.
    const cHeroTable& HeroDefs() const { return mHeroDefs; }
    const cTable<cExpansionDef>& ExpansionDefs() const { return mExpansionDefs; }
    // Asks about an id without the risk of an exception. It reads the map while GetCardDef reads
    // the vector, so the two agree only as long as both hold the same cards.
    bool CheckCardDefExists(int id) const { return mCardDefs.contains(id); }
    bool CheckHeroDefExists(int id) const { return mHeroDefs.contains(id); }
    bool CheckExpansionDefExists(int id) const { return mExpansionDefs.contains(id); }
    const cCardDef& GetCardDef(int id) const;
    const cHeroDef& GetHeroDef(int id) const;
    const cExpansionDef& GetExpansionDef(int id) const;
    // Takes ownership. The card must not be null, since its DefId is read at once to find its
    // place.
    void AddCardDef(std::unique_ptr<const cCardDef> card);
    void AddHeroDef(std::unique_ptr<cHeroDef> hero);
    // Meant for lists of sets that are already out: one without a launch date, or in another state
    // than the normal one, is left out.
    std::vector<const cExpansionDef*> GetReleasedExpansionDefsSortedByNewest() const;
    // Goes by the name of the set written on the card. Throws when the card is unknown, but gives
    // null when no set has that name.
    const cExpansionDef* GetExpansionDefFromCardDef(int cardId) const;
    int GetTotalCardsFromExpansion(int expansionId) const;      // as players count them, without tokens
    static const std::map<int, std::string>& SetIconColouredImageNames();

    // ---- packs
    const cTable<const cPackDef>& PackDefs() const { return mPackDefs; }
    const cTable<const cMultipackDef>& MultipackDefs() const { return mMultipackDefs; }
    const cPackDef& GetPackDef(int id) const;
    const cMultipackDef& GetMultipackDef(int id) const;
    // For callers that know a pack by its set and its index instead of its own id. Throws if no
    // pack has that pair.
    const cPackDef& GetPackByOldId(int expansionId, int packIndex) const;
    // There are just two price records, one for the newest set and one for the others. The answer
    // for a pack can change when another set becomes the newest, so ask again and don't store it.
    const cPackPriceDef& GetPackPriceDef(const cPackDef& pack) const;
    const cPackPriceDef& GetMultiPackPriceDef(const cMultipackDef& multipack) const;

    // ---- store offers
    const cList<cBundleDef>& BundleDefs() const { return mBundleDefs; }                 // enabled ones
    const cList<cBundleDef>& SpecialBundleDefs() const { return mSpecialBundleDefs; }   // all
    const cList<cStarterPackDef>& StarterPacks() const { return mStarterPackDefs; }
    const cList<cUpgradeDef>& UpgradeDefs() const { return mUpgradeDefs; }
    const cList<cGemStoreDef>& GemStoreDefs() const { return mGemStoreDefs; }           // enabled ones
    const cList<cTournamentCreditStoreDef>& TournamentCreditStoreDefs() const { return mTournamentCreditStoreDefs; }
    const cList<cHeroStoreDef>& HeroStoreDefs() const { return mHeroStoreDefs; }
    const cList<cCardStoreDef>& GuildCardStoreDefs() const { return mGuildCardStoreDefs; }
    const cList<cCardStoreDef>& PromoCardStoreDefs() const { return mPromoCardStoreDefs; }
    const cList<cVipLevelDef>& VipLevelDefs() const { return mVipLevelDefs; }
    // Searches the ordinary bundles alone. An identifier that stands only among the special ones
    // throws here, and the other way round in the next method.
    const cBundleDef& GetBundleDef(std::string_view identifier) const;
    const cBundleDef& GetSpecialBundleDef(std::string_view identifier) const;
    const cStarterPackDef& GetStarterPackFromIdentifier(std::string_view identifier) const;
    const cUpgradeDef& GetUpgradeDef(std::string_view identifier) const;
    // Takes the id of the hero on sale, not that of a store entry.
    const cHeroStoreDef& GetHeroStoreDef(int heroId) const;
    // Guild cards and promo cards are separate lists of the same type, so a card offered in one is
    // not found through the other.
    const cCardStoreDef& GetGuildCard(int cardId) const;
    const cCardStoreDef& GetPromoCard(int cardId) const;
    const cVipLevelDef& GetVipLevelDef(int level) const;
    const cStoreSpecialCardCost& GetSpecialCardCost(eRarities rarity) const;
    // This cost and the foil cost are two fields of the same record, so a rarity either has both
    // or throws for both.
    int GetCardPurchaseCostForRarity(eRarities rarity) const;   // gems
    int GetCardFoilCostForRarity(eRarities rarity) const;       // gems
    bool AreAnyGemsOnSale() const;

    // ---- hero stars
    using cStarTable = cTable<const cHeroStarDef>;
    const cList<cHeroStarRewardDef>& HeroStarRewards() const { return mHeroStarRewards; }
    const cStarTable& GetHeroStarsForHero(int heroId) const;    // empty for a campaign opponent
    // Gives 0 for a campaign opponent, but a playable hero without a star table throws here as
    // well.
    int GetTotalStarsForHero(int heroId) const { return int(GetHeroStarsForHero(heroId).size()); }
    const cHeroStarDef& GetHeroStarForHero(int heroId, int starId) const;
    // Star ids need to be unique only within a hero. Star 1 may exist for heroes 3 and 4, but a
    // second star 1 for hero 3 throws and the first one stays.
    void AddHeroStarDef(int heroId, std::unique_ptr<const cHeroStarDef> star);

    // ---- campaigns and world maps
    const cList<cCampaignModeDef>& CampaignModeDefs() const { return mCampaignModeDefs; }
    const cList<cCampaignDef>& CampaignDefs() const { return mCampaignDefs; }
    const cTable<const cCampaignDeckDef>& CampaignDeckDefs() const { return mCampaignDeckDefs; }
    const cTable<const cCampaignBattleDef>& CampaignBattleDefs() const { return mCampaignBattleDefs; }
    const std::map<int, cList<cCampaignBattleNodeDef>>& CampaignBattleNodeDefs() const { return mCampaignBattleNodeDefs; }
    // The maps themselves can be changed through this const table, just as through GetWorldMap.
    const cTable<cWorldMap>& GetWorldMaps() const { return mWorldMaps; }
    const cCampaignDef& GetCampaignDef(int id) const;
    int GetPreviousCampaignId(int id) const;            // -1 for none
    const cCampaignDeckDef* GetCampaignDeckDef(int id) const;
    const cCampaignBattleDef& GetCampaignBattleDef(int id) const;
    // Null means that the campaign has no entry at all, so test the result before walking the
    // list.
    const cList<cCampaignBattleNodeDef>* GetCampaignBattleNodeDefs(int campaignId) const;
    const cList<cCampaignStoryNodeDef>* GetCampaignStoryNodeDefs(int campaignId) const;
    cWorldMap* GetWorldMap(int id) const;
    const cTable<const cMobDef>& MobDefs() const { return mMobDefs; }
    const cMobDef* GetMobDef(int id) const;
    std::string GetWorldMapBattleBackground(int battleNameId) const;    // an image, "" for none
    // Gives 0 outside the list, which a caller cannot tell from a stored 0.
    int GetSurvivalNodeMobHealthOffset(int index) const;
    std::vector<int> DefaultDefeatText;
    std::string DefaultDefeatTextImageName;

    // ---- tutorials, dialogs, advertisements and how players are shown
    const cTable<const cDialogDef>& DialogDefs() const { return mDialogDefs; }
    const cTable<const cTutorialDef>& TutorialDefs() const { return mTutorialDefs; }
    const cTable<const cAdvancedTutorialDef>& AdvancedTutorialDefs() const { return mAdvancedTutorialDefs; }
    const cTable<const cAdDef>& Ads() const { return mAdDefs; }
    const cTable<const cPlayerIconDef>& PlayerIconDefs() const { return mPlayerIconDefs; }
    const cTable<const cStatGroupDef>& PlayerStatGroupDefs() const { return mPlayerStatGroupDefs; }
    const cTable<const cStatGroupDef>& HeroStatGroupDefs() const { return mHeroStatGroupDefs; }
    const cDialogDef* GetDialogDef(int id) const;
    const cTutorialDef* GetTutorialDef(int id) const;
    const cAdvancedTutorialDef* GetAdvancedTutorialDef(int id) const;
    // Throws for an unknown name, unlike the other look-ups of tutorials and dialogs in this
    // group.
    const cTutorialSequence& GetTutorialSequence(std::string_view name) const;
    const cAdDef* GetAdDef(int id) const;
    const cPlayerIconDef* GetPlayerIconDef(int id) const;       // icon 0 in place of an unknown one
    const cStatGroupDef* GetPlayerStatGroupDef(int id) const;
    const cStatGroupDef* GetHeroStatGroupDef(int id) const;
    std::vector<int> VisibleAds() const;                // at this moment, in the order of rotation
    // Pass the list kept from an earlier VisibleAds. True means that the list is out of date and
    // should be fetched again; ids outside AdRotateOrder are not looked at.
    bool HasAdVisibilityChanged(const std::vector<int>& shown) const;
    // An ad has to stand in AdRotateOrder to be shown, since both methods above walk that list and
    // not the table of ads. An id listed twice comes out of VisibleAds twice.
    std::vector<int> AdvancedTutorialsDisplayOrder, AdRotateOrder;
    int AdRotateTime = 0;                               // seconds
    cJson StoreAds;

    // ---- decks, ladders and arenas
    const cTable<const cDeckRules>& DeckRules() const { return mDeckRules; }
    const cList<cBeginnerLadderOpponent>& BeginnerLadderOpponents() const { return mBeginnerLadderOpponents; }
    const cDeckRules& GetDeckRule(int id) const;
    const cBeginnerLadderOpponent& GetBeginnerLadderOpponent(int id) const;
    static constexpr int WeeklyLadderIndex = -1;        // no ladder is the weekly one
    // Worked out from LadderData on each call, so it follows if that document is replaced.
    int WeeklyArenaRotateTime() const;                  // seconds
    // Slots count from 0, and a slot outside the stored list throws instead of giving 0.
    int GetDeckSlotStarsRequired(int slot) const;
    int DeckSlotGemCost() const;
    int MaxPurchasableDeckSlots() const;
    int MaxDeckSlots() const;                           // with the free ones
    std::vector<int> SkirmishDeckRules, DisplayArenas, InitialCards;
    cJson InitialDecks, QuickBattleData;
    // Kept as JSON and not decoded into records. WeeklyArenaRotateTime also depends on it, through
    // WeeklyData and its RotateTimeInHours.
    cJson LadderData;                                   // "Ladders", read by cLadderRules
    cJson AIWeights;                                    // "Weights": name of a statistic to its weight

    // ---- arena quests
    const cTable<const cArenaQuestDef>& ArenaQuestDefs() const { return mArenaQuestDefs; }
    const cTable<const cArenaQuestSlotDef>& ArenaQuestSlotDefs() const { return mArenaQuestSlotDefs; }
    const cList<cArenaQuestDifficultyDef>& ArenaQuestDifficultyDefs() const { return mArenaQuestDifficultyDefs; }
    const cArenaQuestDef* GetArenaQuestDef(int questId) const;
    const cArenaQuestSlotDef* GetArenaQuestSlotDef(int slotId) const;
    // The index is a place in the list above, not an id; outside the list the result is null.
    const cArenaQuestDifficultyDef* GetArenaQuestDifficultyDef(int index) const;
    int ArenaQuestExpireHours = 0, ArenaQuestValueMultiplierPercent = 0, ArenaQuestCoinsMultiplierPercent = 0;
    int ArenaQuestDrawMasteryMinValue = 0, ArenaQuestManaMasteryMinValue = 0;

    // ---- guilds
    int GuildCreationCostCoins = 0, GuildCreationCostGems = 0;
    int GuildWarBattleWinRewardCoins = 0, GuildWarDurationSeconds = 0, GuildWarBattlesPerPlayer = 0;
    int GuildWarWinCoinsMultiplierPercent = 0;          // the winners' coins, of the losers'
    int GuildSeasonLengthInRounds = 0;
    std::vector<double> GuildScoreWeightingsForPlayers; // percentages, by place among a guild's fighters
    std::vector<int> MaxGuildsPerTier, WarBattleWinBonusGoldPerTier;            // epic, gold, silver, bronze
    // Rank 1 therefore stands at index 0, and a rank has to be lowered by one before it is used as
    // an index.
    std::vector<int> TopGuildCoinsEarnBonusPercent, TopGuildEndOfSeasonBonusGems;   // by rank, the first one first

    // ---- crafting
    const cTable<const cStoneDef>& StoneDefs() const { return mStoneDefs; }
    const cTable<const cEssenceDef>& EssenceDefs() const { return mEssenceDefs; }
    const cTable<const cCraftingLevelDef>& CraftingLevelDefs() const { return mCraftingLevelDefs; }
    const cStoneDef* GetStoneDef(int id) const;
    const cEssenceDef* GetEssenceDef(int id) const;
    const cCraftingLevelDef* GetCraftingLevelDef(int level) const;
    // Reads the list below with the rarity as index, and gives 0 where the list is too short.
    int GetEssenceRarityAmount(eRarities rarity) const;
    int GetExperienceGrantedPerRarityCrafted(eRarities rarity) const;
    // The order must agree with the numbers of eRarities, as the two methods above use them as
    // indexes. Read the lists through those methods: indexing them directly skips the check of the
    // range.
    std::vector<int> EssenceRarityAmounts, ExperienceGrantedPerRarityCrafted;   // common to legendary
    int MaxScrapAmount = 0;

    // ---- tournaments
    const cTable<const cTournamentDef>& TournamentDefs() const { return mTournamentDefs; }
    const cTable<const cTournamentPayoutDef>& TournamentPayoutDefs() const { return mTournamentPayoutDefs; }
    const cTournamentDef* GetTournamentDef(int id) const;
    const cTournamentPayoutDef* GetTournamentPayoutDef(int id) const;
    int FreeTournamentTcThreshold = 0;

    // ---- friends
    const cTable<const cFriendRewardDef>& FriendRewardDefs() const { return mFriendRewardDefs; }
    const cList<cFreeGiftDef>& FreeGiftDefs() const { return mFreeGiftDefs; }
    const cFriendRewardDef* GetFriendRewardDef(int id) const;
    // An unknown type throws here, while the next two methods give null for it.
    const cWallpostRewardDef& GetWallpostRewardByType(std::string_view type) const;
    const cFriendWallpostDef* GetFriendWallpostDefByType(std::string_view type) const;
    const cSocialNotificationDef* GetSocialNotificationDefByType(std::string_view type) const;
    std::vector<int> GiftLightEssenceTypes, GiftDarkEssenceTypes;

    // ---- the archive's own values
    int DataVersion = -1;                               // goes with every login to the game server
    std::vector<std::string> Languages;
    std::string DefaultLanguage;
    int EnergyEarnRateAmount = 0, EnergyEarnRatePeriodMinutes = 0;
    double EnergyCost = 0;                              // gems for each energy point refilled
    int PlayerRenameCostGems = 0;
    int RotatingHeroesRotateTimeHours = 0;

    // ---- what the servers say while the game runs
    int WeeklyLadderId = -1;
    bool WeeklyLadderRolledOver = false;
    std::string NewsString;                             // the latest posts, one after another
    int NewItemsOfNews = 0;                             // not yet seen by the player
    // Frees the old offers, so pointers from FeaturedPackDef and LimitedSaleDef have to be fetched
    // again after each call.
    void FeaturedData(const cJson& data);               // replaces the featured offers
    // Stays 0 until offers have been set, which lies before any real date.
    std::int64_t FeaturedExpiryTime() const { return mFeaturedExpiryTime; }
    // Null as long as no offers have been set, so test it before use. The manager keeps ownership,
    // and the same holds for the next method.
    const cFeaturedPackDef* FeaturedPackDef() const { return mFeaturedPackDef.get(); }
    const cLimitedSaleDef* LimitedSaleDef() const { return mLimitedSaleDef.get(); }
    int SpecialCard() const { return mSpecialCard; }    // a card id, 0 for none

    // Reaches sets, both lists of bundles and the entries of the hero store. Answers that rest on
    // launch dates, such as the order of the released sets, can differ afterwards and should be
    // asked for again.
    void RecalculateTimes();                            // once the server's time zone is known
    // Call it when the login is known, because it asks whether the local player is an
    // administrator and does nothing if not.
    void LoadAdminDefs();                               // shows an administrator all sets and heroes

private:
    // The loader can write to the private members directly. It then has to keep the rules that the
    // Add methods keep, above all that a card stands in both the map and the vector.
    friend class cDefLoader;                            // fills the tables from the documents
    // Null if no set is in the normal state, so the result must not be dereferenced untested.
    const cExpansionDef* GetLatestExpansionDef() const;
    // Serves single packs and multipacks alike, which is why it takes the id of the set and not a
    // pack.
    const cPackPriceDef& PriceDefOfSet(int expansionId) const;
    const cCardCostDef& GetCardCostForRarity(eRarities rarity) const;

    cCardTable mCardDefs;
    // The index is the DefId, and the pointers own nothing; mCardDefs does. A look-up is one
    // comparison and one access, in place of a walk down the tree. Ids without a card take up a
    // null entry, so very large ids would waste memory.
    std::vector<const cCardDef*> mCardsById;            // the same; battles ask for cards all the time
    cHeroTable mHeroDefs;
    // The sets are not const, because RecalculateTimes and LoadAdminDefs change them in place.
    cTable<cExpansionDef> mExpansionDefs;
    cTable<const cPackDef> mPackDefs;
    cTable<const cMultipackDef> mMultipackDefs;
    // Both must be filled once there are sets, since PriceDefOfSet returns a reference to one or
    // the other.
    std::unique_ptr<const cPackPriceDef> mNewSetPackPriceDef, mOldSetPackPriceDef;

    // The records are changeable for the sake of RecalculateTimes, which updates both lists.
    cList<cBundleDef> mBundleDefs, mSpecialBundleDefs;
    cList<cStarterPackDef> mStarterPackDefs;
    cList<cUpgradeDef> mUpgradeDefs;
    cList<cGemStoreDef> mGemStoreDefs;
    cList<cTournamentCreditStoreDef> mTournamentCreditStoreDefs;
    cList<cHeroStoreDef> mHeroStoreDefs;
    cList<cCardStoreDef> mGuildCardStoreDefs, mPromoCardStoreDefs;
    cList<cVipLevelDef> mVipLevelDefs;
    // A map by rarity, so a rarity may be absent, and its look-up then throws.
    cTable<const cStoreSpecialCardCost, eRarities> mSpecialCardCosts;
    cTable<const cCardCostDef, eRarities> mCardCostDefs;
    std::int64_t mFeaturedExpiryTime = 0;               // server time
    std::unique_ptr<const cFeaturedPackDef> mFeaturedPackDef;
    std::unique_ptr<const cLimitedSaleDef> mLimitedSaleDef;
    int mSpecialCard = 0;

    cList<cHeroStarRewardDef> mHeroStarRewards;
    // The outer key is the hero and the inner one the star. A playable hero without an entry
    // counts as an error in the data, so each one needs at least a table here.
    std::map<int, cStarTable> mHeroStarDefs;            // by hero

    cList<cCampaignModeDef> mCampaignModeDefs;
    cList<cCampaignDef> mCampaignDefs;
    cTable<const cCampaignDeckDef> mCampaignDeckDefs;
    cTable<const cCampaignBattleDef> mCampaignBattleDefs;
    // Entries of a map do not move when others are added, so a pointer from
    // GetCampaignBattleNodeDefs outlasts the arrival of further campaigns, though not a change to
    // its own list.
    std::map<int, cList<cCampaignBattleNodeDef>> mCampaignBattleNodeDefs;       // by campaign
    std::map<int, cList<cCampaignStoryNodeDef>> mCampaignStoryNodeDefs;
    cTable<cWorldMap> mWorldMaps;
    cTable<const cMobDef> mMobDefs;
    // The key is the id of a battle's name, not that of the battle.
    std::map<int, std::string> mWorldMapBattleBackgrounds;
    std::vector<int> mSurvivalNodeMobHealthOffsets;

    cTable<const cDialogDef> mDialogDefs;
    cTable<const cTutorialDef> mTutorialDefs;
    cTable<const cAdvancedTutorialDef> mAdvancedTutorialDefs;
    cTable<const cTutorialSequence, std::string> mTutorialSequences;
    cTable<const cAdDef> mAdDefs;
    // Entry 0 is what GetPlayerIconDef falls back on, so the data should hold one.
    cTable<const cPlayerIconDef> mPlayerIconDefs;
    cTable<const cStatGroupDef> mPlayerStatGroupDefs, mHeroStatGroupDefs;

    cTable<const cDeckRules> mDeckRules;
    cList<cBeginnerLadderOpponent> mBeginnerLadderOpponents;
    // Left as JSON and read anew on each call. DeckSlotStarRequirement must be an array with one
    // number for each slot, and the cost and the limit of purchasable slots stand beside it.
    cJson mUnlockDefs;

    cTable<const cArenaQuestDef> mArenaQuestDefs;
    cTable<const cArenaQuestSlotDef> mArenaQuestSlotDefs;
    // The order carries meaning, since callers ask by position.
    cList<cArenaQuestDifficultyDef> mArenaQuestDifficultyDefs;
    cTable<const cStoneDef> mStoneDefs;
    cTable<const cEssenceDef> mEssenceDefs;
    cTable<const cCraftingLevelDef> mCraftingLevelDefs;
    cTable<const cTournamentDef> mTournamentDefs;
    cTable<const cTournamentPayoutDef> mTournamentPayoutDefs;
    cTable<const cFriendRewardDef> mFriendRewardDefs;
    cList<cFreeGiftDef> mFreeGiftDefs;
    // This table and the next two go by the name of a type. The keys are strings of their own, so
    // the text that a caller asks with need not stay alive.
    cTable<const cWallpostRewardDef, std::string> mWallpostRewardDefs;
    cTable<const cFriendWallpostDef, std::string> mFriendWallpostDefs;
    cTable<const cSocialNotificationDef, std::string> mSocialNotificationDefs;
};
