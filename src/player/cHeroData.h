// The player's heroes outside of battles.
#pragma once
#include "cHeroStatistics.h"
#include "json.h"
#include <map>

class cHeroInstOutOfBattle {
public:
    static constexpr std::int64_t FOR_EVER = -1, LOCKED = 0;

    // Without a saved form, a locked hero who has done nothing. Accounts with special rights get heroes unlocked.
    cHeroInstOutOfBattle(const cJson& saved, int heroId, bool grantAll = false, bool isAdmin = false);
    cJson CreateSerializedObject() const;
    bool ShouldSave() const;                            // campaign opponents belong to nobody
    bool Unlocked() const;

    int HeroDefId;
    std::int64_t UnlockedExpireTime;                    // FOR_EVER, LOCKED, or the server time until which it is lent
    std::uint32_t PerkMask;                             // bit n - 1 for perk n
    cHeroStatistics Statistics;
    bool PurchasedForGems;
    std::uint32_t AchievementsMask = 0;                 // a bit for each star; the server keeps them
};

class cHeroData {
public:
    explicit cHeroData(const cJson& saved = nullptr, int accountFlags = 0);
    cJson CreateSerializedObject() const;

    const std::map<int, cHeroInstOutOfBattle>& Heroes() const { return mHeroes; }
    const cHeroInstOutOfBattle& GetHero(int id) const;  // throws "Missing hero inst"
    cHeroInstOutOfBattle& GetHero(int id) { return const_cast<cHeroInstOutOfBattle&>(std::as_const(*this).GetHero(id)); }

private:
    std::map<int, cHeroInstOutOfBattle> mHeroes;
    cJson mUnknown = cJson::array();                    // saved heroes without a definition: nobody loses them
};
