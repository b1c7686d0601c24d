// A player's record that keeps only statistics.
#pragma once
#include "iPlayerStats.h"
#include <map>
#include <string>

struct cStatistics : iPlayerStats {
    std::map<std::string, int, std::less<>> Hero, Player;
    int GetHeroStat(int, std::string_view name) const override { return Hero.contains(name) ? Hero.find(name)->second : 0; }
    void SetHeroStat(int, std::string_view name, int value) override { Hero[std::string(name)] = value; }
    void UpdateHeroStat(int, std::string_view name, int amount) override { Hero[std::string(name)] += amount; }
    int GetPlayerStatistic(std::string_view name) const override { return Player.contains(name) ? Player.find(name)->second : 0; }
    void SetPlayerStatistic(std::string_view name, int value) override { Player[std::string(name)] = value; }
    void AddPlayerStatistic(std::string_view name, int amount) override { Player[std::string(name)] += amount; }
    bool HasSeenGameTip(std::string_view) const override { return true; }
    void MarkGameTipAsSeen(std::string_view) override {}
    bool IsFoilCard(int) const override { return false; }
    bool IsLimitedEditionCard(int) const override { return false; }
};
