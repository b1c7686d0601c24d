// What the server keeps of a player beside the record, which is the client's own and never looked into.
#pragma once
#include "cMailboxData.h"
#include "json.h"
#include <array>
#include <map>
#include <utility>

// How far the player is at a node of a world map. The client gets these three records just as they rest.
struct cNodeProgress {
    int Map = 0, Node = 0;
    int Progress = 0;                                   // wins; of a search, a bit for each reward found
    bool IsCompleted = false;
};

struct cNodeState {
    enum eType { COOLDOWN, MERCHANT, SURVIVAL, CHALLENGE };
    int Map = 0, Node = 0, Type = COOLDOWN;
    std::vector<int> Data{};                            // what each number means goes with the type
};

struct cCrafting {
    std::map<int, int> Stones{}, Essences{};            // how many of each
    int Level = 1, Xp = 0;                              // gained within the level
};

void to_json(cJson& json, const cNodeProgress& node);
void from_json(const cJson& json, cNodeProgress& node);
void to_json(cJson& json, const cNodeState& node);
void from_json(const cJson& json, cNodeState& node);
void to_json(cJson& json, const cCrafting& crafting);
void from_json(const cJson& json, cCrafting& crafting);

struct cAccount {
    static constexpr std::int64_t LONGEST_CHAT_BAN = 86'400;            // seconds, except for ever
    static constexpr int FIRST_COINS = 2500, FIRST_GEMS = 15, FIRST_ENERGY = 20, NO_BATTLE = -1;

    int Id = 0;
    std::string Name;                                   // 3 to 16 of A-Z a-z 0-9 _ -

    // These rest as one JSON object, see Fields.
    int Flags = 0;                                      // of ePlayerFlags
    std::int64_t ChatBanEnd = 0;                        // 0: a ban lasts until somebody ends it
    std::string Language = "eng";
    int Portrait = 1;                                   // player icon, as of the last login
    std::int64_t Registered = 0;
    int OnlineSeconds = 0;
    int Coins = FIRST_COINS, Gems = FIRST_GEMS, TournamentCredits = 0;
    int Energy = FIRST_ENERGY, EnergyMax = FIRST_ENERGY;
    std::int64_t EnergyTimestamp = 0;                   // when the running period began
    int LastMessage = 0;
    cJson Mailbox = cJson::array();                     // until the client confirms them: [id, type, parameters]
    std::vector<cNodeProgress> Progress{};              // of all nodes that the player may use
    std::vector<cNodeState> Nodes{};
    int MapItems = 0;                                   // a bit for each
    std::vector<std::array<int, 4>> Towers{};           // map, place, and the arena battles fought and won since it opened
    int LastBattle = 0;
    int BattleMap = NO_BATTLE, BattleNode = 0;          // where one is being fought
    cCrafting Crafting{};
    std::vector<int> Achievements{};
    std::map<std::string, std::uint32_t> HeroStars{};   // "hero_" and its id: a bit for each star
    int Honour = 0, LifetimeHonour = 0;                 // for guild cards; the second never falls
    int WarsWon = 0;                                    // in which he has attacked
    std::vector<std::string> BoughtOnce{};              // what is sold to a player one time only
    std::map<int, std::int64_t> SinglesBought{};        // card to the end of the offer to which it belonged
    std::int64_t SpecialCardBought = 0;                 // likewise, of the last one
    std::vector<std::string> Codes{};                   // redeemed ones, and their groups
    std::map<std::string, int> Purchases{};             // for real money: how often each thing
    int GemsBought = 0;                                 // likewise. They lead to VIP levels
    cJson LastPayment = nullptr;                        // see cPayments
    int Tutorial = -1, TutorialStep = 0;                // -1 for none
    std::vector<int> TutorialsDone{};
    std::vector<std::string> TutorialRewards{};         // what tutorials have given already
    std::vector<int> LessonsDone{};                     // of those that the player chooses himself
    std::int64_t LoginDay = 0, ChestDay = 0;            // the last ones, counted from 1970
    int LoginMonth = 0, MonthlyLogins = 0;
    int Tournament = -1;                                // in which he plays
    struct cTournamentFee { int Credits = 0, Coins = 0, Gems = 0; } TournamentFee{};        // what he has paid for that one

    bool IsBannedFromChat(std::int64_t now) const;
    // Bans end and energy comes by themselves. The client counts energy the same way between two replies.
    void CatchUp(std::int64_t now);
    cJson CurrencyData() const;
    int VipLevel() const;
    cJson VipData() const;

    void Send(cMailboxMessageData::eType type, cJson parameters);
    void Announce(cMailboxMessageData::eType type, cJson parameters);   // gives nothing: goes with the next reply only
    cJson TakeAnnouncements() { return std::exchange(mAnnouncements, cJson::array()); }
    void AnnounceAgain(const cJson& messages) { mAnnouncements.insert(mAnnouncements.end(), messages.begin(), messages.end()); }
    cJson Mail() const;                                 // for a reply
    void Confirm(const std::vector<int>& messages);

    cJson State() const;
    void SetState(const cJson& state);

private:
    cJson mAnnouncements = cJson::array();

    // The one list of what is stored. A store of an older server lacks some: those keep their first value.
    template<class Account, class Visitor> static void Fields(Account& account, Visitor&& visit);
};
