#include "cAccount.h"
#include "cCurrencyData.h"
#include "cDefDataMgr.h"
#include "cVipLevelDef.h"
#include "playerNames.h"
#include <algorithm>

void to_json(cJson& json, const cNodeProgress& node) {
    json = cJson::array({node.Map, node.Node, node.Progress, node.IsCompleted});
}
void from_json(const cJson& json, cNodeProgress& node) {
    node = {json.at(0), json.at(1), json.at(2), json.at(3)};
}
void to_json(cJson& json, const cNodeState& node) { json = cJson::array({node.Map, node.Node, node.Type, node.Data}); }
void from_json(const cJson& json, cNodeState& node) { node = {json.at(0), json.at(1), json.at(2), json.at(3)}; }
void to_json(cJson& json, const cCrafting& crafting) {
    json = cJson::array({crafting.Stones, crafting.Essences, crafting.Level, crafting.Xp});
}
void from_json(const cJson& json, cCrafting& crafting) {
    crafting = {json.at(0), json.at(1), json.at(2), json.at(3)};
}

template<class Account, class Visitor> void cAccount::Fields(Account& account, Visitor&& visit) {
    visit("flags", account.Flags);
    visit("chatBanEnd", account.ChatBanEnd);
    visit("language", account.Language);
    visit("portrait", account.Portrait);
    visit("registered", account.Registered);
    visit("onlineSeconds", account.OnlineSeconds);
    visit("coins", account.Coins);
    visit("gems", account.Gems);
    visit("tournamentCredits", account.TournamentCredits);
    visit("energy", account.Energy);
    visit("energyMax", account.EnergyMax);
    visit("energyTimestamp", account.EnergyTimestamp);
    visit("lastMessage", account.LastMessage);
    visit("mailbox", account.Mailbox);
    visit("progress", account.Progress);
    visit("nodes", account.Nodes);
    visit("mapItems", account.MapItems);
    visit("towers", account.Towers);
    visit("lastBattle", account.LastBattle);
    visit("battleMap", account.BattleMap);
    visit("battleNode", account.BattleNode);
    visit("crafting", account.Crafting);
    visit("achievements", account.Achievements);
    visit("heroStars", account.HeroStars);
    visit("honour", account.Honour);
    visit("lifetimeHonour", account.LifetimeHonour);
    visit("warsWon", account.WarsWon);
    visit("boughtOnce", account.BoughtOnce);
    visit("singlesBought", account.SinglesBought);
    visit("specialCardBought", account.SpecialCardBought);
    visit("codes", account.Codes);
    visit("purchases", account.Purchases);
    visit("gemsBought", account.GemsBought);
    visit("lastPayment", account.LastPayment);
    visit("tutorial", account.Tutorial);
    visit("tutorialStep", account.TutorialStep);
    visit("tutorialsDone", account.TutorialsDone);
    visit("tutorialRewards", account.TutorialRewards);
    visit("lessonsDone", account.LessonsDone);
    visit("loginDay", account.LoginDay);
    visit("chestDay", account.ChestDay);
    visit("loginMonth", account.LoginMonth);
    visit("monthlyLogins", account.MonthlyLogins);
    visit("tournament", account.Tournament);
    visit("tournamentFeeCredits", account.TournamentFee.Credits);
    visit("tournamentFeeCoins", account.TournamentFee.Coins);
    visit("tournamentFeeGems", account.TournamentFee.Gems);
}

cJson cAccount::State() const {
    cJson state = cJson::object();
    Fields(*this, [&state](const char* name, const auto& value) { state[name] = value; });
    return state;
}
void cAccount::SetState(const cJson& state) {
    Fields(*this, [&state](const char* name, auto& value) {
        if (const auto stored = state.find(name); stored != state.end()) stored->get_to(value);
    });
}

bool cAccount::IsBannedFromChat(std::int64_t now) const {
    return Flags & ePlayerFlags::CHAT_BAN && (ChatBanEnd == 0 || now < ChatBanEnd);
}

void cAccount::CatchUp(std::int64_t now) {
    ChatBanEnd = std::min(ChatBanEnd, now + LONGEST_CHAT_BAN);          // the clock was ahead once
    if (!IsBannedFromChat(now)) {
        Flags &= ~ePlayerFlags::CHAT_BAN;
        ChatBanEnd = 0;
    }
    const std::int64_t period = cGlobals::GameData->EnergyEarnRatePeriodMinutes * 60;
    EnergyTimestamp = std::min(EnergyTimestamp, now);   // likewise
    const std::int64_t periods = period > 0 ? (now - EnergyTimestamp) / period : 0;
    const std::int64_t earned = Energy + periods * cGlobals::GameData->EnergyEarnRateAmount;
    Energy = int(std::min<std::int64_t>(earned, EnergyMax));
    EnergyTimestamp += periods * period;
}

cJson cAccount::CurrencyData() const {
    return {Coins, Gems, {Energy, EnergyMax, EnergyTimestamp}, cCurrencyData::EXPECTED_VERSION, TournamentCredits};
}

int cAccount::VipLevel() const {
    int level = 0;
    for (const cVipLevelDef& step : cGlobals::GameData->VipLevelDefs())
        if (step.GemAmount <= GemsBought) level = std::max(level, step.Level);
    return level;
}
cJson cAccount::VipData() const { return {0, VipLevel(), GemsBought}; }

void cAccount::Send(cMailboxMessageData::eType type, cJson parameters) {
    Mailbox.push_back(cJson::array({++LastMessage, int(type), std::move(parameters)}));
}
void cAccount::Announce(cMailboxMessageData::eType type, cJson parameters) {
    mAnnouncements.push_back(cJson::array({++LastMessage, int(type), std::move(parameters)}));
}
cJson cAccount::Mail() const {
    cJson mail = Mailbox;
    mail.insert(mail.end(), mAnnouncements.begin(), mAnnouncements.end());
    return mail;
}

void cAccount::Confirm(const std::vector<int>& messages) {
    cJson left = cJson::array();
    for (cJson& message : Mailbox)
        if (std::ranges::count(messages, asInt(member(message, 0))) == 0) left.push_back(std::move(message));
    Mailbox = std::move(left);
}
