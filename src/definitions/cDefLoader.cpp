/*
 * Turns named data documents into the typed tables and settings of a cDefDataMgr while that object
 * is being constructed. The constructor hands itself and a document source to a loader, which
 * works through the topics in a fixed order. A document is fetched by name, decrypted and parsed;
 * single values then go straight into fields, and lists of records mostly into tables keyed by a
 * field of the record. Errors travel as exceptions, so the first one ends the whole load, and the
 * constructor calls CleanUp before passing it on.
 */
#include "cAdDef.h"
#include "cArenaQuestDef.h"
#include "cBeginnerLadderOpponent.h"
#include "cBundleDef.h"
#include "cCampaignDef.h"
#include "cCardStoreDef.h"
#include "cCraftingLevelDef.h"
#include "cDeckRules.h"
#include "cDefDataMgr.h"
#include "cDeploymentConfig.h"
#include "cDialogDef.h"
#include "cExpansionDef.h"
#include "cGameError.h"
#include "cGemStoreDef.h"
#include "cHeroStarDef.h"
#include "cHeroStoreDef.h"
#include "cMobDef.h"
#include "cPackDef.h"
#include "cPlayerIconDef.h"
#include "cRecordReader.h"
#include "cSocialDefs.h"
#include "cStarterPackDef.h"
#include "cStatGroupDef.h"
#include "cTournamentCreditStoreDef.h"
#include "cTournamentDef.h"
#include "cTutorialDef.h"
#include "cTutorialSequence.h"
#include "cUpgradeDef.h"
#include "cUtils.h"
#include "cVipLevelDef.h"
#include "cWorldMap.h"
#include "json.h"
#include "texts.h"

namespace {

// One document of the archive. Lists of records must be there; single values that are not keep their default.
class cDocument {
public:
    // The name is kept as a view, so the characters behind it must outlive the document; the
    // callers here pass string literals.
    cDocument(cJson content, std::string_view name) : mContent(std::move(content)), mName(name), Values(mContent, mName) {}
    // Deleting the copy also leaves the class without a move, so a document stays where it was
    // built. Read can still return one because its return statement constructs the result in
    // place.
    cDocument(const cDocument&) = delete;

    const cJson& Content() const { return mContent; }
    // Checks for the key before looking it up, so a missing one is reported with the document's
    // name.
    const cJson& Object(std::string_view key) const {
        EnsureObjectHasProperties(mContent, {key}, mName);
        return member(mContent, key);
    }
    // The result refers into this document's content. Keep the document in a local variable, or
    // use the list within the same full expression, as the one-line loaders do.
    const cJson& List(std::string_view key) const {
        ensureList(Object(key), key, mName);
        return Object(key);
    }

private:
    const cJson mContent;
    const std::string_view mName;

public:
    // Must stay declared after mContent and mName: members are initialised in declaration order,
    // and this reader is built from both.
    const cRecordReader Values;
};

// Fills a table with the records of a list, by a field of theirs. A later record takes the place of an earlier one,
// unless `repeated` says what is wrong with that.
template<class Def, class Key, class Field> void fill(std::map<Key, std::unique_ptr<Def>, std::less<>>& table, const cJson& list,
                                                      Field id, std::string (*repeated)(const Key&) = nullptr) {
    for (const cJson& object : list) {
        // Tables may hold pointers to const records, so the const is stripped to create the object
        // and comes back when the pointer is stored.
        auto record = std::make_unique<std::remove_const_t<Def>>(object);
        // The key is copied out first because the record is moved away when it is stored.
        const Key key = std::invoke(id, *record);
        // Checked before storing, so the earlier record is still in place when this throws.
        // Records already added from the same list stay in the table.
        if (repeated && table.contains(key)) throw cGameError(repeated(key));
        table.insert_or_assign(key, std::move(record));
    }
}

// Works on lists held by value and keeps the remaining records in their order.
template<class Def> void removeDisabled(std::vector<Def>& list) {
    std::erase_if(list, [](const Def& record) { return !record.Enabled; });
}

// Takes the id by const reference because fill expects a pointer to a function with exactly that
// parameter for an int key.
std::string repeatedPack(const int& id) { return "Multiple packs have the same def id " + std::to_string(id); }

} // namespace

// Short-lived helper that owns nothing: it keeps references to the manager being filled and to the
// document source, and both must outlive the call to Load.
class cDefLoader {
public:
    cDefLoader(cDefDataMgr& data, const cDefDataMgr::cDocuments& documents) : mData(data), mDocuments(documents) {}

    // Later documents consult earlier ones.
    void Load() {
        LoadGlobalData();
        LoadNewPlayerData();
        LoadDeckRules();
        LoadGuildData();
        LoadCards();
        LoadStoreData();
        LoadPackData();
        // Has to follow LoadGuildData and LoadCards, since it counts the loaded cards per set and
        // asks about guild store cards.
        LoadExpansionData();
        LoadHeroStoreDefs();
        LoadHeroStarDefs();
        LoadEnergyData();
        LoadCardCostData();
        // Kept as plain JSON instead of being turned into records, as is the unlock data below.
        mData.AIWeights = Read("aiWeights").Content();
        LoadLadderData();
        LoadBeginnerLadderData();
        mData.mUnlockDefs = Read("unlockData").Content();
        mData.QuickBattleData = member(Read("quickBattleData").Content(), "QuickBattle");
        LoadPlayerIconData();
        LoadCampaignData();
        LoadDisplayStats();
        LoadDialogData();
        LoadTutorialData();
        LoadAdData();
        LoadTutorialSequences();
        LoadMobDefs();
        LoadWorldMaps();
        LoadCraftingData();
        LoadTournamentData();
        LoadSocialData();
        LoadArenaQuestData();
    }

private:
    // Fetches, decrypts and parses one document. The name goes on into the returned cDocument, so
    // it must not point to a temporary string.
    cDocument Read(std::string_view name) const {
        // Stands outside the try, so an error from the document source itself reaches the caller
        // unchanged.
        const std::string text = mDocuments(std::string(name));
        try {
            return {parseJson(decrypt(text)), name};
        } catch (const cGameError& fault) {
            // Adds the document's name to the reason, since a decrypting or parsing error alone
            // would not tell which document failed. Exceptions of other types pass through as they
            // are.
            throw cGameError("Data document " + std::string(name) + " cannot be read. " + fault.what());
        }
    }

    void LoadGlobalData() {
        const cDocument document = Read("globalData");
        document.Values.May("DataVersion", mData.DataVersion);
        cRecordReader(document.Object("LanguageInfo"), "LanguageInfo")
            .May("Languages", mData.Languages)
            .May("DefaultLanguage", mData.DefaultLanguage);
        // A language picked before login wins over the default from the data.
        if (!cGlobals::LanguageChangedBeforeLogin) cGlobals::Language = mData.DefaultLanguage;
        static std::unique_ptr<cDeploymentConfig> config; // screens read it even while the definitions are replaced
        // The new configuration is complete before the old one is released. If building it throws,
        // the previous object and the global pointer to it remain as they were.
        config = std::make_unique<cDeploymentConfig>(member(document.Content(), "DeploymentConfig"));
        cGlobals::DeploymentConfig = config.get();
    }

    void LoadNewPlayerData() {
        Read("newPlayerData").Values.May("InitialCards", mData.InitialCards).May("InitialDecks", mData.InitialDecks);
    }

    void LoadDeckRules() {
        const cDocument document = Read("deckRules");
        // A document that is not a list counts as having no deck rules and raises no error, unlike
        // the lists fetched through List.
        if (!document.Content().is_array()) return;
        // The plus sign turns the lambda into a plain function pointer; without it the compiler
        // could not deduce the template's key type from that argument.
        fill(
            mData.mDeckRules, document.Content(), &cDeckRules::DefId,
            +[](const int& id) { return "Deck rule with def id " + std::to_string(id) + " already exists!"; });
    }

    void LoadGuildData() {
        const cDocument document = Read("guildData");
        // The data gives minutes but the manager keeps seconds, so the value passes through this
        // local. Without WarDurationMinutes it stays 0 and the duration becomes 0 as well.
        int warMinutes = 0;
        cRecordReader(document.Object("Guilds"), "Guilds")
            .May("GuildCreationCostCoins", mData.GuildCreationCostCoins)
            .May("GuildCreationCostGems", mData.GuildCreationCostGems)
            .May("WarBattleWinRewardCoins", mData.GuildWarBattleWinRewardCoins)
            .May("WarDurationMinutes", warMinutes)
            .May("TotalWarBattlesPerPlayer", mData.GuildWarBattlesPerPlayer)
            .May("WarWinCoinsMultiplierPercent", mData.GuildWarWinCoinsMultiplierPercent)
            .May("TopGuildCoinsEarnBonusPercent", mData.TopGuildCoinsEarnBonusPercent)
            .May("ScoreWeightingsForPlayers", mData.GuildScoreWeightingsForPlayers);
        // For example, 90 minutes are stored as 5400 seconds.
        mData.GuildWarDurationSeconds = warMinutes * 60;
        cRecordReader(document.Object("Season"), "Season")
            .May("SeasonLengthInRounds", mData.GuildSeasonLengthInRounds)
            .May("MaxGuildsPerTier", mData.MaxGuildsPerTier)
            .May("WarBattleWinBonusGoldPerTier", mData.WarBattleWinBonusGoldPerTier)
            .May("TopGuildEndOfSeasonBonusGems", mData.TopGuildEndOfSeasonBonusGems);
        document.Values.Need("GuildStoreCards", mData.mGuildCardStoreDefs);
    }

    void LoadCards() {
        const cDocument document = Read("cardDefs");
        AddCards<cCreatureCardDef>(document.List("Creature"));
        AddCards<cGearCardDef>(document.List("Gear"));
        // Heroes go into a table of their own, so CountCardsBySet, which walks mCardDefs, does not
        // include them.
        fill(mData.mHeroDefs, document.List("Hero"), &cHeroDef::DefId);
        AddCards<cSpellCardDef>(document.List("Spell"));
        AddCards<cWorldCardDef>(document.List("World"));
    }
    // Creates each record as the given card type and hands ownership to the manager. AddCardDef,
    // not fill, decides what happens to a repeated id.
    template<class Def> void AddCards(const cJson& list) {
        for (const cJson& object : list) mData.AddCardDef(std::make_unique<const Def>(object));
    }

    void LoadStoreData() {
        const cDocument document = Read("storeData");
        document.Values.Need("TournamentCreditPacks", mData.mTournamentCreditStoreDefs)
            .Need("Bundles", mData.mBundleDefs)
            .Need("SpecialBundles", mData.mSpecialBundleDefs);
        // Keyed by rarity, so a second price for the same rarity replaces the first.
        fill(mData.mSpecialCardCosts, document.List("SpecialCardPrices"), &cStoreSpecialCardCost::Rarity);
        document.Values.Need("GemPacks", mData.mGemStoreDefs)
            .Need("Upgrades", mData.mUpgradeDefs)
            .May("PlayerRenameCostGems", mData.PlayerRenameCostGems)
            .Need("PromoCards", mData.mPromoCardStoreDefs)
            .Need("StarterPacks", mData.mStarterPackDefs)
            .Need("VipDefs", mData.mVipLevelDefs);
        // Only bundles and gem packs are filtered here; the other store lists, special bundles
        // among them, stay as they were read. This must come after both lists have been filled.
        removeDisabled(mData.mBundleDefs);
        removeDisabled(mData.mGemStoreDefs);
    }

    void LoadPackData() {
        const cDocument document = Read("packDefs");
        const cJson& prices = document.List("Prices");
        // Prices are told apart by position alone: the first entry is for the newest set, the
        // second for the others, and further entries are ignored. The check keeps the two index
        // accesses below within the list.
        if (prices.size() < 2) throw cGameError("Data document packDefs needs prices for the newest set and for the others");
        mData.mNewSetPackPriceDef = std::make_unique<cPackPriceDef>(prices[0]);
        mData.mOldSetPackPriceDef = std::make_unique<cPackPriceDef>(prices[1]);
        // Packs and multipacks have separate tables, so a repeated id is an error within one list,
        // while a pack and a multipack may share an id.
        fill(mData.mPackDefs, document.List("PackDefs"), &cPackDef::DefId, &repeatedPack);
        fill(mData.mMultipackDefs, document.List("MultipackDefs"), &cMultipackDef::DefId, &repeatedPack);
    }

    void LoadExpansionData() {
        fill(mData.mExpansionDefs, Read("expansionDefs").List("Expansions"), &cExpansionDef::DefId);
        // Counted once before the loop, so the cards are walked a single time however many
        // expansions there are.
        const auto counts = CountCardsBySet();
        for (const auto& [id, set] : mData.mExpansionDefs) {
            // Both sides are lowered, so cards marked "Core" and "core" add up under one key and
            // match an expansion named "CORE".
            const auto found = counts.find(toLower(set->ExpansionName));
            // An expansion without counted cards gets 0.
            set->NumCards = found == counts.end() ? 0 : found->second;
        }
    }
    // With tokens. Cards of the guild store count while it offers them.
    std::map<std::string, int> CountCardsBySet() const {
        std::map<std::string, int> counts;
        for (const auto& [id, card] : mData.mCardDefs) {
            const std::string set = toLower(card->Expansion);
            // The guild store is asked only about enabled cards of the guild set. With 10 such
            // cards, 7 of them enabled in the store, the set counts 7.
            if (card->Enabled && (set != "guild" || mData.GetGuildCard(id).Enabled)) ++counts[set];
        }
        return counts;
    }

    void LoadHeroStoreDefs() {
        const cDocument document = Read("heroStoreData");
        document.Values.Need("Prices", mData.mHeroStoreDefs);
        cRecordReader(document.Object("RotatingHeroes"), "RotatingHeroes")
            .May("RotateTimeHours", mData.RotatingHeroesRotateTimeHours);
    }

    void LoadHeroStarDefs() {
        const cDocument document = Read("heroStars");
        document.Values.Need("Rewards", mData.mHeroStarRewards);
        for (const cJson& entry : document.List("HeroStars")) {
            const int hero = asInt(member(entry, "HeroDefId"));
            // Creates the hero's entry before any star is added. A hero listed twice is therefore
            // caught even if its first entry had no stars.
            if (!mData.mHeroStarDefs.try_emplace(hero).second)
                throw cGameError("Multiple hero stars are defined for hero def id " + std::to_string(hero));
            for (const cJson& star : member(entry, "Stars")) mData.AddHeroStarDef(hero, std::make_unique<cHeroStarDef>(star));
        }
    }

    void LoadEnergyData() {
        const cDocument document = Read("energyData");
        cRecordReader(document.Object("Energy"), "Energy")
            .May("EarnRateAmount", mData.EnergyEarnRateAmount)
            .May("EarnRatePeriodMinutes", mData.EnergyEarnRatePeriodMinutes)
            .May("EnergyCost", mData.EnergyCost);
    }

    void LoadCardCostData() {
        const cDocument document = Read("cardCosts");
        // The position in RARITY_TEXTS is cast to the enum, so the texts must stay in the order of
        // the eRarities values. Costs must hold an entry for every text, or the load fails.
        for (std::size_t i = 0; i < RARITY_TEXTS.size(); ++i) {
            EnsureObjectHasProperties(document.Object("Costs"), {RARITY_TEXTS[i]}, "Costs");
            mData.mCardCostDefs[eRarities(i)] = std::make_unique<cCardCostDef>(member(document.Object("Costs"), RARITY_TEXTS[i]));
        }
    }

    void LoadLadderData() {
        const cDocument document = Read("ladderDefs");
        // The document is kept whole, and two of its values are also copied into typed fields.
        mData.LadderData = document.Content();
        document.Values.May("DeckRulesForSkirmish", mData.SkirmishDeckRules).May("DisplayArenas", mData.DisplayArenas);
    }

    void LoadBeginnerLadderData() { Read("beginnerLadderData").Values.Need("Opponents", mData.mBeginnerLadderOpponents); }
    void LoadPlayerIconData() {
        fill(mData.mPlayerIconDefs, Read("playerIconDefs").List("PlayerIconDefs"), &cPlayerIconDef::DefId);
    }

    void LoadCampaignData() {
        const cDocument document = Read("campaigns");
        document.Values.Need("CampaignModeDefs", mData.mCampaignModeDefs).Need("CampaignDefs", mData.mCampaignDefs);
        fill(mData.mCampaignDeckDefs, document.List("CampaignDeckDefs"), &cCampaignDeckDef::DefId);
        fill(mData.mCampaignBattleDefs, document.List("CampaignBattleDefs"), &cCampaignBattleDef::DefId);
        AddNodes(mData.mCampaignBattleNodeDefs, document.List("CampaignBattleNodeDefs"));
        AddNodes(mData.mCampaignStoryNodeDefs, document.List("CampaignStoryNodeDefs"));
    }
    // Groups nodes by campaign and keeps list order within each group. Nodes of campaigns 1, 2, 1
    // give two nodes under 1 and one under 2. Whether the campaign exists is not checked here.
    template<class Def> static void AddNodes(std::map<int, std::vector<Def>>& byCampaign, const cJson& list) {
        for (const cJson& object : list) {
            Def node(object);
            byCampaign[node.CampaignId].push_back(std::move(node));
        }
    }

    void LoadDisplayStats() {
        const cDocument document = Read("displayStats");
        // Players and heroes use the same record type but separate tables, so an id may occur in
        // both.
        fill(mData.mPlayerStatGroupDefs, document.List("PlayerStatGroupDefs"), &cStatGroupDef::DefId);
        fill(mData.mHeroStatGroupDefs, document.List("HeroStatGroupDefs"), &cStatGroupDef::DefId);
    }

    void LoadDialogData() { fill(mData.mDialogDefs, Read("dialogDefs").List("DialogDefs"), &cDialogDef::DefId); }

    void LoadTutorialData() {
        const cDocument document = Read("tutorialDefs");
        fill(mData.mTutorialDefs, document.List("TutorialDefs"), &cTutorialDef::DefId);
        fill(mData.mAdvancedTutorialDefs, document.List("AdvancedTutorialDefs"), &cAdvancedTutorialDef::DefId);
        document.Values.May("AdvancedTutorialsDisplayOrder", mData.AdvancedTutorialsDisplayOrder);
    }

    void LoadAdData() {
        const cDocument document = Read("ads");
        // Read directly with parseInt, not through the document's reader like the two values at
        // the end.
        mData.AdRotateTime = parseInt(member(document.Content(), "RotateTime"));
        fill(mData.mAdDefs, document.List("Ads"), &cAdDef::DefId);
        document.Values.May("RotateOrder", mData.AdRotateOrder).May("StoreAds", mData.StoreAds);
    }

    void LoadTutorialSequences() {
        fill(mData.mTutorialSequences, Read("tutorialSequences").List("Tutorials"), &cTutorialSequence::SequenceName);
    }

    // The temporary document lives until the end of this statement, so the list can be read while
    // the table is filled.
    void LoadMobDefs() { fill(mData.mMobDefs, member(Read("mobDefs").Content(), "Mobs"), &cMobDef::DefId); }

    void LoadWorldMaps() {
        const cDocument document = Read("worldMap");
        document.Values.May("DefaultDefeatText", mData.DefaultDefeatText)
            .May("DefaultDefeatTextImageName", mData.DefaultDefeatTextImageName)
            .May("SurvivalNodeMobHealthOffsets", mData.mSurvivalNodeMobHealthOffsets);
        fill(mData.mWorldMaps, member(document.Content(), "Maps"), &cWorldMap::DefId);
        for (const cJson& entry : member(document.Content(), "BattleBackgrounds")) {
            const int battle = asInt(member(entry, "BattleNameId"));
            // A battle seen before is refused, not overwritten: emplace leaves the first image in
            // place and the load stops with an error.
            if (!mData.mWorldMapBattleBackgrounds.emplace(battle, asText(member(entry, "ImageName"))).second)
                throw cGameError("You can only define one battle background per battle name id!");
        }
    }

    void LoadCraftingData() {
        const cDocument document = Read("craftingData");
        fill(mData.mStoneDefs, document.List("StoneDefs"), &cStoneDef::DefId);
        fill(mData.mEssenceDefs, document.List("EssenceDefs"), &cEssenceDef::DefId);
        // Keyed by the level itself, so there is one record per level and a later one replaces an
        // earlier one.
        fill(mData.mCraftingLevelDefs, document.List("CraftingLevels"), &cCraftingLevelDef::Level);
        document.Values.May("EssenceRarityAmounts", mData.EssenceRarityAmounts)
            .May("ExperienceGrantedPerRarityCrafted", mData.ExperienceGrantedPerRarityCrafted)
            .May("MaxScrapAmount", mData.MaxScrapAmount);
    }

    void LoadTournamentData() {
        const cDocument document = Read("tournaments");
        document.Values.May("FreeTournamentTcThreshold", mData.FreeTournamentTcThreshold);
        // The three lists share one table. A draft tournament with id 5 would replace a
        // constructed one with id 5, because it is loaded later.
        AddTournaments(document.List("ConstructedTournaments"), eTournamentType::CONSTRUCTED);
        AddTournaments(document.List("SealedTournaments"), eTournamentType::SEALED);
        AddTournaments(document.List("DraftTournaments"), eTournamentType::DRAFT);
        fill(mData.mTournamentPayoutDefs, document.List("PayoutDefs"), &cTournamentPayoutDef::DefId);
    }
    // The type comes from the list a record stands in and is passed to its constructor together
    // with the JSON.
    void AddTournaments(const cJson& list, eTournamentType type) {
        for (const cJson& object : list) {
            auto tournament = std::make_unique<const cTournamentDef>(type, object);
            // The key is read from the record being handed over. Moving the pointer does not move
            // the record, so the id remains readable during the call.
            mData.mTournamentDefs.insert_or_assign(tournament->DefId, std::move(tournament));
        }
    }

    void LoadSocialData() {
        const cDocument document = Read("socialData");
        fill(mData.mWallpostRewardDefs, document.List("WallpostRewardDefs"), &cWallpostRewardDef::WallpostType);
        fill(mData.mFriendWallpostDefs, document.List("FriendWallpostDefs"), &cFriendWallpostDef::WallpostType);
        for (const cJson& object : document.List("SocialNotificationDefs")) {
            auto notification = std::make_unique<const cSocialNotificationDef>(object);
            // Copied because the error below needs it: emplace may already have consumed the
            // notification, even when it refuses the key.
            const std::string type = notification->Type;
            if (!mData.mSocialNotificationDefs.emplace(type, std::move(notification)).second)
                throw cGameError("Social notifications must have unique types!", {{"duplicateType", type}});
        }
        fill(mData.mFriendRewardDefs, document.List("FriendRewardDefs"), &cFriendRewardDef::DefId);
        document.Values.Need("FreeGiftDefs", mData.mFreeGiftDefs)
            .May("LightEssenceTypes", mData.GiftLightEssenceTypes)
            .May("DarkEssenceTypes", mData.GiftDarkEssenceTypes);
    }

    void LoadArenaQuestData() {
        const cDocument document = Read("ladderQuests");
        fill(mData.mArenaQuestDefs, document.List("Quests"), &cArenaQuestDef::QuestId);
        fill(mData.mArenaQuestSlotDefs, document.List("QuestSlots"), &cArenaQuestSlotDef::SlotId);
        document.Values.Need("Difficulties", mData.mArenaQuestDifficultyDefs)
            .May("QuestExpireHours", mData.ArenaQuestExpireHours)
            .May("ValueMultiplierPercent", mData.ArenaQuestValueMultiplierPercent)
            .May("CoinsMultiplierPercent", mData.ArenaQuestCoinsMultiplierPercent)
            .May("DrawMasteryMinValue", mData.ArenaQuestDrawMasteryMinValue)
            .May("ManaMasteryMinValue", mData.ArenaQuestManaMasteryMinValue);
    }

    cDefDataMgr& mData;
    // A reference, not a copy. It stays valid because the loader is used up within the constructor
    // that received the source.
    const cDefDataMgr::cDocuments& mDocuments;
};

// Delegates to the default constructor first, so the members are ready before loading starts.
// Since that constructor has then finished, an exception leaving this body also runs the
// destructor.
cDefDataMgr::cDefDataMgr(const cDocuments& documents) : cDefDataMgr() {
    try {
        cDefLoader(*this, documents).Load();
    } catch (...) {
        CleanUp(); // the next attempt lists the same offers again
        throw;
    }
}

// Resets state kept by cZevuItemDef; the tables of this object are not touched.
void cDefDataMgr::CleanUp() { cZevuItemDef::CleanUp(); }
