#include "opponentStats.h"

namespace {
class cStatsOfOpponent : public iPlayerStats {
public:
    explicit cStatsOfOpponent(std::shared_ptr<cPlayerData> record) : mRecord(std::move(record)) {}

private:
    int GetHeroStat(int hero, std::string_view name) const override {
        const auto known = mRecord->HeroData.Heroes().find(hero);
        return known == mRecord->HeroData.Heroes().end() ? 0 : known->second.Statistics.GetStat(name);
    }
    void SetHeroStat(int, std::string_view, int) override {}
    void UpdateHeroStat(int, std::string_view, int) override {}
    int GetPlayerStatistic(std::string_view name) const override { return mRecord->GetStatisticValue(name); }
    void SetPlayerStatistic(std::string_view, int) override {}
    void AddPlayerStatistic(std::string_view, int) override {}
    bool HasSeenGameTip(std::string_view) const override { return true; }
    void MarkGameTipAsSeen(std::string_view) override {}
    bool IsFoilCard(int card) const override { return mRecord->CardData.GetOwnedCard(card).IsFoil; }
    bool IsLimitedEditionCard(int card) const override { return mRecord->CardData.GetOwnedCard(card).IsLimitedEdition; }
    std::string PlayerName() const override { return mRecord->PlayerName; }
    int PlayerIconDefId() const override { return mRecord->PlayerIconDefId; }
    std::uint32_t GetHeroPerkMask(int hero) const override {
        const auto known = mRecord->HeroData.Heroes().find(hero);
        return known == mRecord->HeroData.Heroes().end() ? 0 : known->second.PerkMask;
    }
    const std::shared_ptr<cPlayerData> mRecord;
};
}

std::shared_ptr<const iPlayerStats> statsOfOpponent(std::shared_ptr<cPlayerData> record) {
    return std::make_shared<cStatsOfOpponent>(std::move(record));
}
