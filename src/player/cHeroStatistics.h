// What the player has achieved with one hero: 63 numbers that battles count, and sums of them.
#pragma once
#include "eHeroStatistics.h"
#include "json.h"

class cHeroStatistics {
public:
    explicit cHeroStatistics(int heroId, const cJson& saved = nullptr) : mHeroId(heroId) {
        for (std::size_t i = 0; i < mValues.size(); ++i) mValues[i] = asInt(member(saved, i));
    }
    cJson Serialize() const;                            // an empty list while all is 0

    // Names of sums, and unknown names, are ignored here.
    void UpdateStat(std::string_view name, int amount);
    void SetStat(std::string_view name, int value);

    static bool StatExists(std::string_view name);
    int GetStat(std::string_view name) const;           // throws when there is none of that name
    int GetStatProgress(std::string_view name) const;   // what a hero's star compares: of a mask, the number of its bits

private:
    int mHeroId;
    std::array<std::int32_t, eHeroStatistics::ALL_RECORDED_STATS.size()> mValues{};      // in that order
};
