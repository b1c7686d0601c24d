/*
 * Loads the player's heroes from their saved arrays, applies the account's rights to the unlocking
 * and writes them back. The collection reads the saved entries first and then adds the unlockable
 * heroes that are missing. Entries whose hero has no definition are set aside and saved again as
 * they came.
 */
#include "cHeroData.h"
#include "cConstants.h"
#include "cDefDataMgr.h"
#include "cGameError.h"
#include "cTimeMgr.h"
#include "json.h"
#include "playerNames.h"

namespace {
// Places in a hero's saved array. Saving writes a 0 at UNUSED, which keeps the last value at
// position 5.
enum ePosition : std::size_t { HERO_ID_INDEX, UNLOCK_EXPIRE_TIME, PERK_MASK_INDEX, STATISTICS_INDEX, UNUSED, PURCHASED_FOR_GEMS };
}

// Statistics is built from HeroDefId, so HeroDefId must stay declared before it in the class. The
// heroId argument counts only without a saved form.
cHeroInstOutOfBattle::cHeroInstOutOfBattle(const cJson& saved, int heroId, bool grantAll, bool isAdmin)
    : HeroDefId(saved.is_null() ? heroId : asInt(member(saved, HERO_ID_INDEX))),
      UnlockedExpireTime(asTime(member(saved, UNLOCK_EXPIRE_TIME))),
      PerkMask(std::uint32_t(asInt(member(saved, PERK_MASK_INDEX)))),
      Statistics(HeroDefId, member(saved, STATISTICS_INDEX)),
      PurchasedForGems(asFlag(member(saved, PURCHASED_FOR_GEMS))) {
    const cHeroDef& definition = cGlobals::GameData->GetHeroDef(HeroDefId);
    // This overrides the saved time in both directions: a disabled hero is locked even if it was
    // unlocked before. Saving then writes the new value.
    if (grantAll) UnlockedExpireTime = definition.Enabled ? FOR_EVER : LOCKED;
    // Comes after the general grant, so that an administrator gets mobs even when they are
    // disabled.
    if (isAdmin && definition.IsMob) UnlockedExpireTime = FOR_EVER;
}

cJson cHeroInstOutOfBattle::CreateSerializedObject() const {
    return cJson::array({HeroDefId, UnlockedExpireTime, PerkMask, Statistics.Serialize(), 0, PurchasedForGems});
}
bool cHeroInstOutOfBattle::ShouldSave() const { return !cGlobals::GameData->GetHeroDef(HeroDefId).IsMob; }
bool cHeroInstOutOfBattle::Unlocked() const {
    // FOR_EVER is -1 and would look long expired, so it needs its own test; LOCKED is 0 and fails
    // the comparison at any time from 0 on.
    return UnlockedExpireTime == FOR_EVER || cGlobals::TimeMgr->CurrentTime() < UnlockedExpireTime;
}

cHeroData::cHeroData(const cJson& saved, int accountFlags) {
    const bool grantAll = accountFlags & (ePlayerFlags::GRANT_ALL_CARDS | ePlayerFlags::BETA_FLAG);
    const bool isAdmin = accountFlags & ePlayerFlags::ADMIN;
    for (const cJson& entry : member(saved, 0)) {
        const cJson& id = member(entry, HERO_ID_INDEX);
        if (id.is_number() && cGlobals::GameData->CheckHeroDefExists(asInt(id)))
            mHeroes.insert_or_assign(asInt(id), cHeroInstOutOfBattle(entry, 0, grantAll, isAdmin));
        else mUnknown.push_back(entry);
    }
    // Runs after the reading, so it fills gaps only and leaves saved heroes alone.
    for (int id = 0; id < cConstants::NUM_UNLOCKABLE_HEROES; ++id)
        if (!mHeroes.contains(id)) mHeroes.emplace(id, cHeroInstOutOfBattle(nullptr, id, grantAll, isAdmin));
}

cJson cHeroData::CreateSerializedObject() const {
    cJson heroes = cJson::array();
    for (const auto& [id, hero] : mHeroes)
        if (hero.ShouldSave()) heroes.push_back(hero.CreateSerializedObject());
    // Unknown entries go behind the known heroes, whatever their former place.
    for (const cJson& entry : mUnknown) heroes.push_back(entry);
    return cJson::array({std::move(heroes)});
}

const cHeroInstOutOfBattle& cHeroData::GetHero(int id) const {
    const auto hero = mHeroes.find(id);
    if (hero == mHeroes.end()) throw cGameError("Missing hero inst", {{"defId", id}, {"functionName", "cHeroData.GetHero"}});
    return hero->second;
}
