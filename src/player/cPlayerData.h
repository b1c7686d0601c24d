// One player's record: the list of 23 slots that the server stores whole, and what a login brings beside it.
//
// A record may come from a newer client, from before a card was withdrawn, or damaged. What makes no sense here is
// left alone and goes back as it came.
#pragma once
#include "cBeginnerLadderData.h"
#include "cCardData.h"
#include "cDeckData.h"
#include "cHeroData.h"
#include "cMailboxData.h"
#include "json.h"
#include "playerNames.h"

struct cAchievementInst {
    int AchievementId = -1;
};

class cPlayerData {
public:
    // What a login tells of the player's own account. Other players' records come without most of it.
    struct cAccount {
        std::int64_t LoginTime = 0;
        cJson Mailbox = nullptr;                        // messages
        int PlayerFlags = 0;
        cJson Achievements = nullptr;                   // ids
        cJson Purchases = nullptr;                      // identifier to the number of times it was bought
        cJson HeroStars = nullptr;                      // "hero_3" to that hero's mask of stars
        cJson RotatingHeroes = nullptr;                 // [expiry, hero id], two of which are lent
        cJson VipData = nullptr;                        // [, level, gems bought]
    };
    cPlayerData(std::string name, const cJson& saved, const cAccount& account);
    explicit cPlayerData(std::string name, const cJson& saved = nullptr) : cPlayerData(std::move(name), saved, cAccount()) {}
    static cPlayerData ConstructInitialPlayer(std::string name, const cAccount& account);
    static std::string DefaultDeckName(int slot);
    cJson CreateSerializedObject() const;

    // ---- the saved record
    std::string PlayerName;
    double LastSeenNewsItem = 0;                        // seconds since 1970, with a fraction
    int PlayerIconDefId = -1;
    cCardData CardData;
    cHeroData HeroData;
    cDeckData DeckData;
    int VersionNumber = 0;
    std::vector<int> FogOfWarRegionsUnlocked;
    std::vector<std::int32_t> GameTipsSeen;             // masks, see eGameTips
    std::map<int, int> FeatureFlags;
    std::vector<std::int64_t> DailyLoginTimestamps;     // newest first
    std::map<std::string, int, std::less<>> PlayerStatistics;
    std::vector<int> SinglesStorePurchaseList;
    std::vector<std::string> PurchasedItems;
    std::vector<int> CardsUnlocked;
    std::vector<std::vector<int>> ViewedItems;          // by eViewedItems
    cBeginnerLadderData BeginnerLadderData;
    int GuildWarDeckIndexOffensive = -1, GuildWarDeckIndexDefensive = -1;   // deck slots, -1 for none
    std::vector<std::string> TutorialSequencesComplete;
    std::int64_t SinglesStoreRefreshTimestamp = 0;
    int SkirmishDeckIndex = -1;
    std::int64_t LastLoginTimestamp = 0;

    // ---- what the servers keep themselves
    int PlayerFlags = 0;
    cMailboxData Mailbox;
    std::map<int, cAchievementInst> Achievements;
    std::map<std::string, int, std::less<>> Purchases;
    cJson RotatingHeroes, VipData;

    bool IsPlayerFlagSet(int flags) const { return (PlayerFlags & flags) == flags; }
    int GetStatisticValue(std::string_view key) const;  // 0 for one that was never set
    void SetStatisticValue(std::string_view key, int value);
    void AddStatisticValue(std::string_view key, int amount) { SetStatisticValue(key, GetStatisticValue(key) + amount); }
    bool LoggedInXDaysAgo(int days, std::int64_t reference = 0) const;      // from the reference, or else the newest login
    cDeckData::cDeck GetWarDeck(eWarDeckType role) const;                   // a fixed deck while the player has chosen none
    cDeckData::cDeck GetSkirmishDeck() const { return DeckData.GetDeckByIndex(SkirmishDeckIndex); }
    void InitializeRotatingHeroes();                    // lends them

private:
    cPlayerData(std::string name, const cAccount& account, const cJson& slots);
    void ReadSlots(const cJson& slots);
    void ReadAccount(const cAccount& account);
    void RememberLogin(std::int64_t time);
    cJson WriteSlots() const;

    cJson mUnknownStatistics = cJson::array();
    cJson mUnread;                                      // the slots of an unknown form, as they came; null for the others
    cJson mWritten;                                     // what was made of them: until that changes, the old ones are kept
};
