// What a battle asks of a player's record. It writes only to the local player's, and only from the original battle.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

class iPlayerStats {
public:
    virtual ~iPlayerStats() = default;
    virtual int GetHeroStat(int heroId, std::string_view name) const = 0;
    virtual void SetHeroStat(int heroId, std::string_view name, int value) = 0;
    virtual void UpdateHeroStat(int heroId, std::string_view name, int amount) = 0;     // adds
    virtual int GetPlayerStatistic(std::string_view name) const = 0;
    virtual void SetPlayerStatistic(std::string_view name, int value) = 0;
    virtual void AddPlayerStatistic(std::string_view name, int amount) = 0;
    virtual bool HasSeenGameTip(std::string_view key) const = 0;
    virtual void MarkGameTipAsSeen(std::string_view key) = 0;
    virtual bool IsFoilCard(int cardId) const = 0;
    virtual bool IsLimitedEditionCard(int cardId) const = 0;

    virtual std::string PlayerName() const { return {}; }       // these are read only of an opponent
    virtual int PlayerIconDefId() const { return 1; }
    virtual std::uint32_t GetHeroPerkMask(int /*heroId*/) const { return 0; }
};
