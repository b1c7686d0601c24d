#include "battleHost.h"
#include "App.h"
#include "ai/cPlayerAI.h"
#include "cPlayerDataMgr.h"

namespace {

class cStatsOfPlayer : public iPlayerStats {
    static cPlayerDataMgr& Player() { return *cGlobals::PlayerDataMgr; }
    int GetHeroStat(int hero, std::string_view name) const override { return Player().GetHeroStat(hero, name); }
    void SetHeroStat(int hero, std::string_view name, int value) override { Player().SetHeroStat(hero, name, value); }
    void UpdateHeroStat(int hero, std::string_view name, int amount) override { Player().UpdateHeroStat(hero, name, amount); }
    int GetPlayerStatistic(std::string_view name) const override { return Player().GetPlayerStatistic(name); }
    void SetPlayerStatistic(std::string_view name, int value) override { Player().SetPlayerStatistic(name, value); }
    void AddPlayerStatistic(std::string_view name, int amount) override { Player().AddPlayerStatistic(name, amount); }
    bool HasSeenGameTip(std::string_view tip) const override { return Player().HasSeenGameTip(tip); }
    void MarkGameTipAsSeen(std::string_view tip) override { Player().MarkGameTipAsSeen(tip); }
    bool IsFoilCard(int card) const override { return Player().IsFoilCard(card); }
    bool IsLimitedEditionCard(int card) const override { return Player().IsLimitedEditionCard(card); }
};

} // namespace

cBattleHost playersBattleHost(iTutorial* lessons, iLiveBattle* live) {
    static cStatsOfPlayer stats;
    return {.Scheduler = &ui::App::Current().time, .Player = &stats, .Live = live, .Tutorial = lessons,
            .MakeAI = [](cCardBattle& battle, eTeam) { return std::make_unique<cPlayerAI>(battle); }};
}
