/*
 * Turns a saved record, an array of slots at fixed positions, into a cPlayerData and back. Reading
 * has a set order: migrated brings the array up to date, the constructor builds the card, hero,
 * deck and ladder parts, ReadSlots fills in the rest, and ReadAccount comes last because it works
 * on heroes and logins already read. Without a saved array, the defaults of a new player take the
 * place of ReadSlots. WriteSlots lays the values out again, and CreateSerializedObject puts back
 * what reading could not take in.
 */
#include "cPlayerData.h"
#include "cConstants.h"
#include "cDefDataMgr.h"
#include "cGameError.h"
#include "cGlobals.h"
#include "cTimeMgr.h"
#include "cUpdateScripts.h"
#include "json.h"
#include "texts.h"
#include <algorithm>
#include <chrono>
#include <numeric>

namespace {
// The positions are the saved format, so existing names must keep their places. WriteSlots makes
// its array long enough by assigning the last slot first; a slot added before SLOTS has to take
// over that part.
enum eSlot : std::size_t {
    PLAYER_NAME_INDEX, LAST_SEEN_NEWS_ITEM, PLAYER_ICON_DEF_ID, CARD_DATA_INDEX, HERO_DATA_INDEX, DECK_DATA_INDEX,
    VERSION_NUMBER_INDEX, FOG_OF_WAR_REGIONS_UNLOCKED_INDEX, GAME_TIPS_ARRAY_INDEX, FEATURE_FLAGS_INDEX,
    DAILY_LOGIN_TIMESTAMPS_INDEX, STATISTICS_INDEX, SINGLES_STORE_PURCHASE_LIST_INDEX, PURCHASED_ITEMS_INDEX,
    CARDS_UNLOCKED_INDEX, VIEWED_ITEMS_INDEX, BEGINNER_LADDER_DATA_INDEX, GUILD_WAR_DECK_OFFENSIVE_INDEX,
    GUILD_WAR_DECK_DEFENSIVE_INDEX, TUTORIAL_SEQUENCES_COMPLETE, SINGLES_STORE_REFRESH_TIMESTAMP_INDEX, SKIRMISH_DECK_INDEX,
    LAST_LOGIN_TIMESTAMP_INDEX, SLOTS
};

// ------------------------------------------------------------------ saved forms of single slots
std::vector<std::string> asTexts(const cJson& list) {
    std::vector<std::string> texts;
    for (const cJson& text : list) texts.push_back(asText(text));
    return texts;
}

// Each login after the newest one is saved as its distance from the one before it.
cJson serializeDailyLogins(const std::vector<std::int64_t>& times) {
    cJson saved = cJson::array();
    // The list runs from newest to oldest, so the distances are negative: 1000, 900, 700 is saved
    // as 1000, -100, -200.
    for (std::size_t i = 0; i < times.size(); ++i) saved.push_back(i == 0 ? times[0] : times[i] - times[i - 1]);
    return saved;
}
std::vector<std::int64_t> deserializeDailyLogins(const cJson& saved) {
    std::vector<std::int64_t> times;
    for (const cJson& entry : saved) times.push_back(asTime(entry));
    // The running sum undoes the distances in place: 1000, -100, -200 becomes 1000, 900, 700
    // again.
    std::partial_sum(times.begin(), times.end(), times.begin());
    return times;
}

// Used only for a player without a saved record; ReadSlots takes just the flags that the record
// holds and fills in none of these.
std::map<int, int> initialFeatureFlags() {
    namespace e = eFeatureFlags;
    return {{e::FIRST_BATTLE_INDEX, 1}, {e::LAST_ACTIVE_CAMPAIGN_INDEX, cConstants::INITIAL_CAMPAIGN_ID},
            {e::INITIAL_CAMPAIGN_ID, cConstants::INITIAL_CAMPAIGN_ID}, {e::OPTION_MUSIC, 1}, {e::OPTION_SOUND, 1},
            {e::OPTION_TOOLTIPS, 1}, {e::OPTION_EFFECTS, 1}, {e::OPTION_FOILS, 1}, {e::OPTION_SPEED, 2},
            {e::LAST_HERO_TO_EARN_STAR, -1}, {e::CAMPAIGN_DECK_INDEX, 0}, {e::VIEWED_HERO_UPGRADE_DESCRIPTION, 0},
            {e::BATTLE_CASTING_MODE, int(eBattleCastingModes::BEGINNER)}, {e::VIEWED_GUILD_HELP_POPUP, 0},
            {e::RATE_APP_POPUP_TRIGGER_AMOUNT, 5}, {e::SHOW_INTERSTITIAL_COUNT, 0}, {e::SHOW_INTERSTITIAL_RESET_TIME, 0},
            {e::IPAD_RESUBMITTED_GAME_CENTER_ACHIEVEMENTS, 1}};
}

cJson migrated(cJson slots) {
    // Anything but an array counts as no saved record; the null sends the constructor down its
    // path for a new player.
    if (!slots.is_array()) return nullptr;
    const int version = cUpdateScripts::VersionOf(slots);
    // The larger number is kept, so a record already beyond what UpdatePlayerData returns is not
    // marked as older.
    slots[VERSION_NUMBER_INDEX] = std::max(version, cUpdateScripts::UpdatePlayerData(slots, version));
    return slots;
}
}

// ------------------------------------------------------------------ reading
cPlayerData::cPlayerData(std::string name, const cJson& saved, const cAccount& account)
    : cPlayerData(std::move(name), account, migrated(saved)) {}

cPlayerData::cPlayerData(std::string name, const cAccount& account, const cJson& slots)
    : PlayerName(std::move(name)), CardData(member(slots, CARD_DATA_INDEX), account.PlayerFlags),
      HeroData(member(slots, HERO_DATA_INDEX), account.PlayerFlags), DeckData(member(slots, DECK_DATA_INDEX)),
      BeginnerLadderData(member(slots, BEGINNER_LADDER_DATA_INDEX)) {
    if (slots.is_array()) ReadSlots(slots);
    else {
        const std::chrono::duration<double> now = std::chrono::system_clock::now().time_since_epoch();
        LastSeenNewsItem = now.count();
        VersionNumber = cUpdateScripts::VERSION_NUMBER;
        FeatureFlags = initialFeatureFlags();
    }
    // Applies to saved and new records alike: there are at least four entries, and a longer list
    // is kept.
    GameTipsSeen.resize(std::max<std::size_t>(GameTipsSeen.size(), 4));
    ViewedItems.resize(std::size_t(eViewedItems::MAX_INDEX));
    ReadAccount(account);
}

void cPlayerData::ReadSlots(const cJson& slots) {
    const auto number = [&](eSlot slot) { return asInt(member(slots, slot)); };
    LastSeenNewsItem = asNumber(member(slots, LAST_SEEN_NEWS_ITEM));
    PlayerIconDefId = number(PLAYER_ICON_DEF_ID);
    VersionNumber = number(VERSION_NUMBER_INDEX);
    FogOfWarRegionsUnlocked = asInts(member(slots, FOG_OF_WAR_REGIONS_UNLOCKED_INDEX));
    GameTipsSeen = asInts(member(slots, GAME_TIPS_ARRAY_INDEX));
    for (const cJson& pair : member(slots, FEATURE_FLAGS_INDEX)) FeatureFlags[asInt(member(pair, 0))] = asInt(member(pair, 1));
    DailyLoginTimestamps = deserializeDailyLogins(member(slots, DAILY_LOGIN_TIMESTAMPS_INDEX));
    for (const cJson& pair : member(slots, STATISTICS_INDEX)) {
        // A negative number becomes a huge one in this cast, so the single comparison below
        // catches it too. Pairs beyond the table are kept as they came, and WriteSlots puts them
        // back behind the known ones.
        const auto statistic = std::size_t(asInt(member(pair, 0)));
        if (statistic < ePlayerStatistics::ALL_STATS.size())
            SetStatisticValue(ePlayerStatistics::ALL_STATS[statistic], asInt(member(pair, 1)));
        else mUnknownStatistics.push_back(pair);
    }
    SinglesStorePurchaseList = asInts(member(slots, SINGLES_STORE_PURCHASE_LIST_INDEX));
    PurchasedItems = asTexts(member(slots, PURCHASED_ITEMS_INDEX));
    CardsUnlocked = asInts(member(slots, CARDS_UNLOCKED_INDEX));
    for (const cJson& items : member(slots, VIEWED_ITEMS_INDEX)) ViewedItems.push_back(asInts(items));
    GuildWarDeckIndexOffensive = number(GUILD_WAR_DECK_OFFENSIVE_INDEX);
    GuildWarDeckIndexDefensive = number(GUILD_WAR_DECK_DEFENSIVE_INDEX);
    TutorialSequencesComplete = asTexts(member(slots, TUTORIAL_SEQUENCES_COMPLETE));
    SinglesStoreRefreshTimestamp = asTime(member(slots, SINGLES_STORE_REFRESH_TIMESTAMP_INDEX));
    SkirmishDeckIndex = number(SKIRMISH_DECK_INDEX);
    LastLoginTimestamp = asTime(member(slots, LAST_LOGIN_TIMESTAMP_INDEX));

    // The snapshot has to be taken here, after the last slot is read and before ReadAccount
    // changes anything, as it shows how untouched values would be written.
    mWritten = WriteSlots();
    mUnread = slots;
    // A saved slot that is an array where an array would be written, or neither, counts as
    // understood and is dropped from mUnread. One that differs in this stays, and so do slots from
    // SLOTS on.
    for (std::size_t i = 0; i < SLOTS && i < mUnread.size(); ++i)
        if (mUnread[i].is_array() == mWritten[i].is_array()) mUnread[i] = nullptr;
}

void cPlayerData::ReadAccount(const cAccount& account) {
    PlayerFlags = account.PlayerFlags;
    Mailbox = cMailboxData(account.Mailbox);
    for (int id : asInts(account.Achievements)) Achievements[id] = {id};
    for (const auto& [key, stars] : account.HeroStars.items()) {
        // The hero id is the second part of the key, so one ending in "_12" with no other
        // underscore gives 12. A key without an underscore gives -1, and ids not among Heroes are
        // skipped.
        const std::vector<std::string> parts = split(key, '_');
        const int hero = parts.size() > 1 ? parseInt(parts[1]) : -1;
        if (HeroData.Heroes().contains(hero)) HeroData.GetHero(hero).AchievementsMask = std::uint32_t(asInt(stars));
    }
    RotatingHeroes = account.RotatingHeroes;
    RememberLogin(account.LoginTime);
    if (account.Purchases.is_object())
        for (const auto& [identifier, count] : account.Purchases.items()) Purchases[identifier] = asInt(count);
    VipData = account.VipData;
}

void cPlayerData::RememberLogin(std::int64_t time) {
    // A time of 0 has to leave here, for LoggedInXDaysAgo would take it as its cue to measure from
    // the newest login.
    if (time == 0) return;
    LastLoginTimestamp = time;
    // The latest time is already noted, but the list gets a new entry only if none in it lies less
    // than a day away. New entries go to the front, and the oldest falls off the end.
    if (LoggedInXDaysAgo(0, time)) return;
    DailyLoginTimestamps.insert(DailyLoginTimestamps.begin(), time);
    if (DailyLoginTimestamps.size() > cConstants::MAX_LOGIN_TIMESTAMPS_TO_KEEP) DailyLoginTimestamps.pop_back();
}

cPlayerData cPlayerData::ConstructInitialPlayer(std::string name, const cAccount& account) {
    cPlayerData player(std::move(name), nullptr, account);
    for (int slot = 0; slot < cGlobals::GameData->MaxDeckSlots(); ++slot) {
        auto deck = std::make_shared<cDeckDef>(DefaultDeckName(slot));
        if (slot == 0) {
            deck->DeckName = L("tutorial_deck_name");
            deck->Deck.assign(cConstants::TUTORIAL_STARTING_CARDS.begin(), cConstants::TUTORIAL_STARTING_CARDS.end());
        }
        deck->HeroId = cConstants::INITIAL_HERO;
        player.DeckData.DeckList.push_back(std::move(deck));
    }
    // A card listed twice is granted twice, so the player owns just the copies that the tutorial
    // deck uses.
    for (int card : cConstants::TUTORIAL_STARTING_CARDS) player.CardData.GrantCard(card);
    player.HeroData.GetHero(cConstants::INITIAL_HERO).UnlockedExpireTime = cHeroInstOutOfBattle::FOR_EVER;
    return player;
}

std::string cPlayerData::DefaultDeckName(int slot) {
    // Slots count from 0 but are shown from 1, so slot 0 gets the number 1.
    return replaceFirst(L("default_deck_name"), "[index]", std::to_string(slot + 1));
}

// ------------------------------------------------------------------ writing
cJson cPlayerData::WriteSlots() const {
    cJson slots = cJson::array();
    slots[LAST_LOGIN_TIMESTAMP_INDEX] = LastLoginTimestamp;     // makes room for all
    slots[PLAYER_NAME_INDEX] = PlayerName;
    slots[LAST_SEEN_NEWS_ITEM] = LastSeenNewsItem;
    slots[PLAYER_ICON_DEF_ID] = PlayerIconDefId;
    slots[CARD_DATA_INDEX] = CardData.CreateSerializedObject();
    slots[HERO_DATA_INDEX] = HeroData.CreateSerializedObject();
    slots[DECK_DATA_INDEX] = DeckData.CreateSerializedObject();
    slots[VERSION_NUMBER_INDEX] = VersionNumber;
    slots[FOG_OF_WAR_REGIONS_UNLOCKED_INDEX] = FogOfWarRegionsUnlocked;
    slots[GAME_TIPS_ARRAY_INDEX] = GameTipsSeen;
    cJson& flags = slots[FEATURE_FLAGS_INDEX] = cJson::array();
    for (const auto& [flag, value] : FeatureFlags) flags.push_back(cJson::array({flag, value}));
    slots[DAILY_LOGIN_TIMESTAMPS_INDEX] = serializeDailyLogins(DailyLoginTimestamps);
    cJson& statistics = slots[STATISTICS_INDEX] = cJson::array();
    // A statistic is saved under its position in ALL_STATS, so the entries there must keep their
    // places. Those without a value are left out.
    for (std::size_t i = 0; i < ePlayerStatistics::ALL_STATS.size(); ++i)
        if (const auto value = PlayerStatistics.find(ePlayerStatistics::ALL_STATS[i]); value != PlayerStatistics.end())
            statistics.push_back(cJson::array({i, value->second}));
    for (const cJson& pair : mUnknownStatistics) statistics.push_back(pair);
    slots[SINGLES_STORE_PURCHASE_LIST_INDEX] = SinglesStorePurchaseList;
    slots[PURCHASED_ITEMS_INDEX] = PurchasedItems;
    slots[CARDS_UNLOCKED_INDEX] = CardsUnlocked;
    slots[VIEWED_ITEMS_INDEX] = ViewedItems;
    slots[BEGINNER_LADDER_DATA_INDEX] = BeginnerLadderData.CreateSerializedObject();
    slots[GUILD_WAR_DECK_OFFENSIVE_INDEX] = GuildWarDeckIndexOffensive;
    slots[GUILD_WAR_DECK_DEFENSIVE_INDEX] = GuildWarDeckIndexDefensive;
    slots[TUTORIAL_SEQUENCES_COMPLETE] = TutorialSequencesComplete;
    slots[SINGLES_STORE_REFRESH_TIMESTAMP_INDEX] = SinglesStoreRefreshTimestamp;
    slots[SKIRMISH_DECK_INDEX] = SkirmishDeckIndex;
    return slots;
}

// Slots from SLOTS on are appended in their old order. A slot kept in mUnread goes back as it was
// saved, unless its value has changed since the snapshot in mWritten; then the new value wins.
cJson cPlayerData::CreateSerializedObject() const {
    cJson slots = WriteSlots();
    for (std::size_t i = 0; i < mUnread.size(); ++i) {
        if (i >= SLOTS) slots.push_back(mUnread[i]);
        else if (!mUnread[i].is_null() && slots[i] == mWritten[i]) slots[i] = mUnread[i];
    }
    return slots;
}

// ------------------------------------------------------------------ questions
int cPlayerData::GetStatisticValue(std::string_view key) const {
    // Asking for an absent statistic gives 0 and adds no entry.
    const auto value = PlayerStatistics.find(key);
    return value == PlayerStatistics.end() ? 0 : value->second;
}
void cPlayerData::SetStatisticValue(std::string_view key, int value) {
    PlayerStatistics.insert_or_assign(std::string(key), value);
}

bool cPlayerData::LoggedInXDaysAgo(int days, std::int64_t reference) const {
    // A reference of 0 asks for the distance from the newest login. With an empty list the answer
    // is false whatever the reference.
    if (reference == 0 && !DailyLoginTimestamps.empty()) reference = DailyLoginTimestamps[0];
    // Whole days, rounded towards zero: 47 hours count as 1 day, and 23 hours to either side as 0.
    return std::ranges::any_of(DailyLoginTimestamps,
                               [&](std::int64_t time) { return (reference - time) / cConstants::SECONDS_IN_DAY == days; });
}

cDeckData::cDeck cPlayerData::GetWarDeck(eWarDeckType role) const {
    if (role != eWarDeckType::WAR_DECK_OFFENSIVE && role != eWarDeckType::WAR_DECK_DEFENSIVE)
        throw cGameError("Invalid war deck type");
    const int slot = role == eWarDeckType::WAR_DECK_OFFENSIVE ? GuildWarDeckIndexOffensive : GuildWarDeckIndexDefensive;
    // -1 means that no slot is set. The deck built below is new with each call and is not put into
    // DeckData, so changes to it are not saved.
    if (slot != -1) return DeckData.GetDeckByIndex(slot);
    auto deck = std::make_shared<cDeckDef>(std::string("TempWarDeck"));
    deck->Deck.assign(cConstants::WAR_DECK_CARDS.begin(), cConstants::WAR_DECK_CARDS.end());
    deck->HeroId = cConstants::WAR_DECK_HERO;
    return deck;
}

void cPlayerData::InitializeRotatingHeroes() {
    if (!RotatingHeroes.is_array() || RotatingHeroes.size() < 2) return;
    // Each entry is a pair of expiry time and hero id. A hero unlocked for ever is left alone,
    // since the time would put an end to that; any other known hero gets the new time.
    for (std::size_t i = 0; i < 2; ++i) {
        const int id = asInt(member(RotatingHeroes[i], 1));
        if (!HeroData.Heroes().contains(id)) continue;
        cHeroInstOutOfBattle& hero = HeroData.GetHero(id);
        if (hero.UnlockedExpireTime != cHeroInstOutOfBattle::FOR_EVER)
            hero.UnlockedExpireTime = asTime(member(RotatingHeroes[i], 0));
    }
}
