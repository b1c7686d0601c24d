/*
 * Answers look-ups in the game's definitions, which stand in maps by key or in lists searched by
 * one field. A request usually goes through find or findFirst, which give null for a miss; where
 * the caller needs a record, known or a throw of its own turns the null into a cGameError that
 * says what was asked for. Cards have a vector by id beside their map, and AddCardDef keeps the
 * two in step. Records are handed out as pointers and references and stay the manager's own. The
 * last methods change data already loaded: featured offers, dates and what an administrator sees.
 */
#include "cDefDataMgr.h"
#include "cAdDef.h"
#include "cArenaQuestDef.h"
#include "cBeginnerLadderOpponent.h"
#include "cBundleDef.h"
#include "cCampaignDef.h"
#include "cCardStoreDef.h"
#include "cConstants.h"
#include "cCraftingLevelDef.h"
#include "cDeckRules.h"
#include "cDialogDef.h"
#include "cExpansionDef.h"
#include "cFeaturedPackDef.h"
#include "cGameError.h"
#include "cGemStoreDef.h"
#include "cHeroStarDef.h"
#include "cHeroStoreDef.h"
#include "cMobDef.h"
#include "cPackDef.h"
#include "cPlayerIconDef.h"
#include "cSocialDefs.h"
#include "cStarterPackDef.h"
#include "cStatGroupDef.h"
#include "cTournamentCreditStoreDef.h"
#include "cTournamentDef.h"
#include "cTutorialDef.h"
#include "cTutorialSequence.h"
#include "cUpgradeDef.h"
#include "cVipLevelDef.h"
#include "cWorldMap.h"
#include "iPlayerFacts.h"
#include "json.h"
#include <algorithm>

namespace {

cGameError missing(std::string_view message, std::string_view operation, cJson asked) {
    // The values that were looked for come in as a copy, so the operation's name can be added to
    // them. The error is returned and not thrown, which leaves the throw visible at the caller.
    asked["functionName"] = "cDefDataMgr." + std::string(operation);
    return cGameError(std::string(message), std::move(asked));
}

template<class Def, class Key>
const Def& known(const Def* found, std::string_view message, std::string_view operation, const char* keyName, const Key& key) {
    // A failed look-up of hero 12 reports defId 12 and functionName cDefDataMgr.GetHeroDef beside
    // its message.
    if (!found) throw missing(message, operation, {{keyName, key}});
    return *found;
}

// The return type is taken from the table's own pointers, so one template serves both const and
// changeable records. Tables with text keys accept a string_view here without building a string,
// because cTable compares with std::less<>.
template<class Table, class Key> auto find(const Table& table, const Key& key) -> decltype(table.begin()->second.get()) {
    const auto found = table.find(key);
    return found == table.end() ? nullptr : found->second.get();
}

// The first record of a list whose field has the value.
template<class Def, class Field, class Value>
const Def* findFirst(const std::vector<Def>& list, Field field, const Value& value) {
    // The field is a pointer to a member and serves as the projection, so the value is compared
    // with that member of each record in turn. The cost grows with the length of the list.
    const auto found = std::ranges::find(list, value, field);
    return found == list.end() ? nullptr : &*found;
}

int elementAt(const std::vector<int>& list, int index) {
    // With four entries, the indexes 0 to 3 give the entry, while 4 or -1 gives 0. A list that is
    // too short therefore reads as zero and raises no error.
    return index >= 0 && std::size_t(index) < list.size() ? list[std::size_t(index)] : 0;
}

// A card names its set by text and not by id, so the match goes by name. Both sides are put in
// lower case, as the spelling may differ in that.
bool isOfSet(const cCardDef& card, const cExpansionDef& set) { return toLower(card.Expansion) == toLower(set.ExpansionName); }

} // namespace

// Both are defaulted here and not in the header, because the header only declares the record
// types, and code that destroys the tables needs their full definitions.
cDefDataMgr::cDefDataMgr() = default;
cDefDataMgr::~cDefDataMgr() = default;

// ---------------------------------------------------------------- cards, heroes and sets

const cCardDef& cDefDataMgr::GetCardDef(int id) const {
    // The cast turns a negative id into a huge number, so this one comparison shuts out both ends.
    // An id inside the range can still have no card, and then the vector itself holds null.
    const cCardDef* const card = std::size_t(id) < mCardsById.size() ? mCardsById[std::size_t(id)] : nullptr;
    return known(card, "Missing card def", "GetCardDef", "defId", id);
}

const cHeroDef& cDefDataMgr::GetHeroDef(int id) const {
    return known(find(mHeroDefs, id), "Missing hero def", "GetHeroDef", "defId", id);
}

const cExpansionDef& cDefDataMgr::GetExpansionDef(int id) const {
    return known(find(mExpansionDefs, id), "Missing expansion def", "GetExpansionDef", "defId", id);
}

void cDefDataMgr::AddCardDef(std::unique_ptr<const cCardDef> card) {
    // The id becomes an index and so must not be negative. A first card with id 7 makes the vector
    // eight long; the places 0 to 6 stay null, which GetCardDef reports as missing.
    const auto id = std::size_t(card->DefId);
    if (id >= mCardsById.size()) mCardsById.resize(id + 1);
    // The plain pointer is taken while card still owns the object. The move below hands over
    // ownership but leaves the object at its address, so the pointer stays good. If the id was
    // already taken, the old card is deleted there, and this place no longer points to it.
    mCardsById[id] = card.get();
    mCardDefs.insert_or_assign(card->DefId, std::move(card));
}
// A second hero with the same id replaces and deletes the first, so references to the earlier one
// must not be kept across this call.
void cDefDataMgr::AddHeroDef(std::unique_ptr<cHeroDef> hero) { mHeroDefs.insert_or_assign(hero->DefId, std::move(hero)); }

std::vector<const cExpansionDef*> cDefDataMgr::GetReleasedExpansionDefsSortedByNewest() const {
    std::vector<const cExpansionDef*> released;
    // A launch date above 0 is required here as well as the normal state; GetLatestExpansionDef
    // asks for the state alone.
    for (const auto& [id, set] : mExpansionDefs)
        if (set->LaunchDateUtc > 0 && set->State() == cExpansionDef::STATE_NORMAL) released.push_back(set.get());
    // Sets with the same launch date keep the order of the map, which is that of rising ids, so
    // the result does not vary between calls.
    std::ranges::stable_sort(released, std::ranges::greater(), &cExpansionDef::LaunchDateUtc);
    return released;
}

const cExpansionDef* cDefDataMgr::GetExpansionDefFromCardDef(int cardId) const {
    const cCardDef& card = GetCardDef(cardId);
    // The map is walked by rising id, so if two sets shared a name the lower id would win. An
    // unknown card has already thrown above; a card whose set name matches nothing gives null.
    const auto found = std::ranges::find_if(mExpansionDefs, [&](const auto& entry) { return isOfSet(card, *entry.second); });
    return found == mExpansionDefs.end() ? nullptr : found->second.get();
}

int cDefDataMgr::GetTotalCardsFromExpansion(int expansionId) const {
    const cExpansionDef& set = GetExpansionDef(expansionId);
    // The card table is gone through in full on each call, with two names put in lower case for
    // each card that passes the first tests. Callers that need the number often should keep it.
    return int(std::ranges::count_if(mCardDefs, [&](const auto& entry) {
        const cCardDef& card = *entry.second;
        return card.Enabled && !card.Token && isOfSet(card, set);
    }));
}

const std::map<int, std::string>& cDefDataMgr::SetIconColouredImageNames() {
    // Built on the first call and shared from then on. The keys have gaps, such as 1 and 4, so a
    // caller must be ready to find no name. Keys 12 and 13 share one image.
    static const std::map<int, std::string> names{{0, "set_icon_core_colour"},    {2, "set_icon_eve_colour"},
                                                  {3, "set_icon_rise_colour"},    {5, "set_icon_arsenal_colour"},
                                                  {6, "set_icon_tribes_colour"},  {7, "set_icon_tribestwo_colour"},
                                                  {9, "set_icon_ascend_colour"},  {10, "set_icon_tournament_colour"},
                                                  {12, "set_icon_reborn_colour"}, {13, "set_icon_reborn_colour"}};
    return names;
}

// ---------------------------------------------------------------- packs

const cPackDef& cDefDataMgr::GetPackDef(int id) const {
    return known(find(mPackDefs, id), "Missing pack def", "GetPackDef", "defId", id);
}

const cMultipackDef& cDefDataMgr::GetMultipackDef(int id) const {
    return known(find(mMultipackDefs, id), "Missing multipack def", "GetMultipackDef", "defId", id);
}

const cPackDef& cDefDataMgr::GetPackByOldId(int expansionId, int packIndex) const {
    // Neither number is enough alone, so both must match. The table is walked by rising pack id
    // and the first match is taken.
    for (const auto& [id, pack] : mPackDefs)
        if (pack->ExpansionId == expansionId && pack->PackIndex == packIndex) return *pack;
    throw missing("Missing pack def old way", "GetPackByOldId", {{"expansionId", expansionId}, {"packIndex", packIndex}});
}

// Worked out anew each time: when a set launches, the packs of the one before become cheaper.
const cExpansionDef* cDefDataMgr::GetLatestExpansionDef() const {
    // Stays null when no set is in the normal state. The comparison is strict, so of two sets with
    // the same launch date the one with the lower id remains the latest.
    const cExpansionDef* latest = nullptr;
    for (const auto& [id, set] : mExpansionDefs)
        if (set->State() == cExpansionDef::STATE_NORMAL && (!latest || set->LaunchDateUtc > latest->LaunchDateUtc))
            latest = set.get();
    return latest;
}

const cPackPriceDef& cDefDataMgr::PriceDefOfSet(int expansionId) const {
    // Comparing addresses is enough, because both sides come from the same table and a set exists
    // there once. An unknown id throws before the comparison, and if there is no latest set the
    // old price applies.
    return &GetExpansionDef(expansionId) == GetLatestExpansionDef() ? *mNewSetPackPriceDef : *mOldSetPackPriceDef;
}

const cPackPriceDef& cDefDataMgr::GetPackPriceDef(const cPackDef& pack) const { return PriceDefOfSet(pack.ExpansionId); }
const cPackPriceDef& cDefDataMgr::GetMultiPackPriceDef(const cMultipackDef& multipack) const {
    return PriceDefOfSet(multipack.ExpansionId);
}

// ---------------------------------------------------------------- store offers

const cBundleDef& cDefDataMgr::GetBundleDef(std::string_view identifier) const {
    return known(findFirst(mBundleDefs, &cBundleDef::Identifier, identifier), "Missing bundle def", "GetBundleDef", "identifier",
                 identifier);
}

const cBundleDef& cDefDataMgr::GetSpecialBundleDef(std::string_view identifier) const {
    return known(findFirst(mSpecialBundleDefs, &cBundleDef::Identifier, identifier), "Missing special bundle def",
                 "GetSpecialBundleDef", "identifier", identifier);
}

const cStarterPackDef& cDefDataMgr::GetStarterPackFromIdentifier(std::string_view identifier) const {
    return known(findFirst(mStarterPackDefs, &cStarterPackDef::Identifier, identifier), "Missing starter pack def",
                 "GetStarterPackFromIdentifier", "identifier", identifier);
}

const cUpgradeDef& cDefDataMgr::GetUpgradeDef(std::string_view identifier) const {
    return known(findFirst(mUpgradeDefs, &cUpgradeDef::Identifier, identifier), "Missing upgrade def", "GetUpgradeDef",
                 "identifier", identifier);
}

const cHeroStoreDef& cDefDataMgr::GetHeroStoreDef(int heroId) const {
    return known(findFirst(mHeroStoreDefs, &cHeroStoreDef::HeroDefId, heroId), "Missing hero store def", "GetHeroStoreDef",
                 "heroDefId", heroId);
}

const cCardStoreDef& cDefDataMgr::GetGuildCard(int cardId) const {
    return known(findFirst(mGuildCardStoreDefs, &cCardStoreDef::CardDefId, cardId), "Missing guild card def", "GetGuildCard",
                 "defId", cardId);
}

const cCardStoreDef& cDefDataMgr::GetPromoCard(int cardId) const {
    return known(findFirst(mPromoCardStoreDefs, &cCardStoreDef::CardDefId, cardId), "Missing promo card def", "GetPromoCard",
                 "defId", cardId);
}

const cVipLevelDef& cDefDataMgr::GetVipLevelDef(int level) const {
    if (const cVipLevelDef* found = findFirst(mVipLevelDefs, &cVipLevelDef::Level, level)) return *found;
    throw cGameError("Missing vip def for level " + std::to_string(level));
}

// The table is asked with the rarity itself, but the error gets its text, so that a report shows a
// name and not a number.
const cStoreSpecialCardCost& cDefDataMgr::GetSpecialCardCost(eRarities rarity) const {
    return known(find(mSpecialCardCosts, rarity), "Missing special card price def", "GetSpecialCardCost", "rarity",
                 textOf(rarity));
}

// Both cost methods below go through here, so a rarity without a record throws for them too and
// cannot pass as a cost of 0.
const cCardCostDef& cDefDataMgr::GetCardCostForRarity(eRarities rarity) const {
    return known(find(mCardCostDefs, rarity), "Missing rarity", "GetCardCostForRarity", "rarity", textOf(rarity));
}

int cDefDataMgr::GetCardPurchaseCostForRarity(eRarities rarity) const { return GetCardCostForRarity(rarity).PurchasePremium; }
int cDefDataMgr::GetCardFoilCostForRarity(eRarities rarity) const { return GetCardCostForRarity(rarity).FoilCost; }
bool cDefDataMgr::AreAnyGemsOnSale() const { return std::ranges::any_of(mGemStoreDefs, &cGemStoreDef::IsOnSale); }

// ---------------------------------------------------------------- hero stars

const cDefDataMgr::cStarTable& cDefDataMgr::GetHeroStarsForHero(int heroId) const {
    // The function returns a reference, so the empty table must outlive the call; one static table
    // serves all campaign opponents.
    static const cStarTable none;
    // This comes before the star table is searched: an unknown hero throws as a missing hero, and
    // a campaign opponent needs no stars of its own.
    if (GetHeroDef(heroId).IsMob) return none;
    const auto found = mHeroStarDefs.find(heroId);
    if (found == mHeroStarDefs.end()) throw cGameError("Missing hero stars for hero " + std::to_string(heroId));
    return found->second;
}

const cHeroStarDef& cDefDataMgr::GetHeroStarForHero(int heroId, int starId) const {
    // For a campaign opponent the table is empty, so any star id ends in the error below.
    if (const cHeroStarDef* star = find(GetHeroStarsForHero(heroId), starId)) return *star;
    throw cGameError("Missing hero star def id " + std::to_string(starId) + " for hero " + std::to_string(heroId));
}

void cDefDataMgr::AddHeroStarDef(int heroId, std::unique_ptr<const cHeroStarDef> star) {
    // The id is read first because the next statement moves star away, and the error text still
    // needs it.
    const int id = star->DefId;
    // The hero's table is created on the first star. Unlike insert_or_assign for cards and heroes,
    // emplace keeps the record that is already there, so a duplicate is reported and does not
    // replace it.
    if (!mHeroStarDefs[heroId].emplace(id, std::move(star)).second)
        throw cGameError("Hero star def id " + std::to_string(id) + " is alread defined for hero " + std::to_string(heroId));
}

// ---------------------------------------------------------------- campaigns and world maps

const cCampaignDef& cDefDataMgr::GetCampaignDef(int id) const {
    return known(findFirst(mCampaignDefs, &cCampaignDef::DefId, id), "Missing campaign def", "GetCampaignDef", "defId", id);
}

int cDefDataMgr::GetPreviousCampaignId(int id) const {
    // The link is stored only in the forward direction, so this looks for the campaign that
    // unlocks the given one. If campaign 3 has UnlocksCampaign 4, asking for 4 gives 3.
    const cCampaignDef* previous = findFirst(mCampaignDefs, &cCampaignDef::UnlocksCampaign, id);
    return previous ? previous->DefId : -1;
}

const cCampaignBattleDef& cDefDataMgr::GetCampaignBattleDef(int id) const {
    return known(find(mCampaignBattleDefs, id), "Missing campaign battle def", "GetCampaignBattleDef", "defId", id);
}

const std::vector<cCampaignBattleNodeDef>* cDefDataMgr::GetCampaignBattleNodeDefs(int campaignId) const {
    // A plain find is used, since operator[] would add an empty list for an unknown campaign and
    // could not be called on a const map.
    const auto found = mCampaignBattleNodeDefs.find(campaignId);
    return found == mCampaignBattleNodeDefs.end() ? nullptr : &found->second;
}

const std::vector<cCampaignStoryNodeDef>* cDefDataMgr::GetCampaignStoryNodeDefs(int campaignId) const {
    const auto found = mCampaignStoryNodeDefs.find(campaignId);
    return found == mCampaignStoryNodeDefs.end() ? nullptr : &found->second;
}

std::string cDefDataMgr::GetWorldMapBattleBackground(int battleNameId) const {
    // The text is returned as a copy, since there is no stored string to refer to when the id is
    // unknown.
    const auto found = mWorldMapBattleBackgrounds.find(battleNameId);
    return found == mWorldMapBattleBackgrounds.end() ? std::string() : found->second;
}

int cDefDataMgr::GetSurvivalNodeMobHealthOffset(int index) const { return elementAt(mSurvivalNodeMobHealthOffsets, index); }
const cCampaignDeckDef* cDefDataMgr::GetCampaignDeckDef(int id) const { return find(mCampaignDeckDefs, id); }
cWorldMap* cDefDataMgr::GetWorldMap(int id) const { return find(mWorldMaps, id); }
const cMobDef* cDefDataMgr::GetMobDef(int id) const { return find(mMobDefs, id); }

// ---------------------------------------------------------------- tutorials, dialogs, advertisements and how players are shown

const cDialogDef* cDefDataMgr::GetDialogDef(int id) const { return find(mDialogDefs, id); }
const cTutorialDef* cDefDataMgr::GetTutorialDef(int id) const { return find(mTutorialDefs, id); }
const cAdvancedTutorialDef* cDefDataMgr::GetAdvancedTutorialDef(int id) const { return find(mAdvancedTutorialDefs, id); }
const cAdDef* cDefDataMgr::GetAdDef(int id) const { return find(mAdDefs, id); }
const cStatGroupDef* cDefDataMgr::GetPlayerStatGroupDef(int id) const { return find(mPlayerStatGroupDefs, id); }
const cStatGroupDef* cDefDataMgr::GetHeroStatGroupDef(int id) const { return find(mHeroStatGroupDefs, id); }

const cTutorialSequence& cDefDataMgr::GetTutorialSequence(std::string_view name) const {
    // The name arrives as a string_view and is turned into a string only for the error.
    if (const cTutorialSequence* sequence = find(mTutorialSequences, name)) return *sequence;
    throw cGameError("Invalid tutorial sequence requested: " + std::string(name));
}

const cPlayerIconDef* cDefDataMgr::GetPlayerIconDef(int id) const {
    const cPlayerIconDef* icon = find(mPlayerIconDefs, id);
    // The second look-up can fail too: if the table has no icon 0, the result is null.
    return icon ? icon : find(mPlayerIconDefs, 0);
}

std::vector<int> cDefDataMgr::VisibleAds() const {
    std::vector<int> visible;
    // An id in the rotation that has no definition is skipped. Visibility is asked anew on each
    // call, so the list is a snapshot.
    for (const int id : AdRotateOrder)
        if (const cAdDef* ad = GetAdDef(id); ad && ad->IsVisible()) visible.push_back(id);
    return visible;
}

bool cDefDataMgr::HasAdVisibilityChanged(const std::vector<int>& shown) const {
    // Each ad's present visibility is compared with its place in the old list. With the rotation
    // 4, 7, 9 and 4, 9 shown, the answer is true as soon as 7 becomes visible or 4 or 9 stops
    // being so. A mere change of order does not count.
    return std::ranges::any_of(AdRotateOrder, [&](int id) {
        const cAdDef* ad = GetAdDef(id);
        return ad && ad->IsVisible() != (std::ranges::count(shown, id) > 0);
    });
}

// ---------------------------------------------------------------- decks, ladders and arenas

const cDeckRules& cDefDataMgr::GetDeckRule(int id) const {
    if (const cDeckRules* rules = find(mDeckRules, id)) return *rules;
    throw cGameError("Deck rule " + std::to_string(id) + " does not exist");
}

const cBeginnerLadderOpponent& cDefDataMgr::GetBeginnerLadderOpponent(int id) const {
    if (const auto* opponent = findFirst(mBeginnerLadderOpponents, &cBeginnerLadderOpponent::Id, id)) return *opponent;
    throw cGameError("Beginner Ladder opponent with id '" + std::to_string(id) + "' does not exist!");
}

int cDefDataMgr::WeeklyArenaRotateTime() const {
    // The data holds hours; the factor turns them into the seconds that callers work with.
    return asInt(member(member(LadderData, "WeeklyData"), "RotateTimeInHours")) * cConstants::SECONDS_IN_HOUR;
}

int cDefDataMgr::GetDeckSlotStarsRequired(int slot) const {
    // The data is checked when it is used, so a missing or misshapen list shows up at the first
    // question about a slot.
    const cJson& stars = member(mUnlockDefs, "DeckSlotStarRequirement");
    if (!stars.is_array()) throw cGameError("Unlock Definitions doesn't have 'DeckSlotStarRequirements' as a property.");
    // The sign is tested on its own before the cast to an unsigned type. With three entries the
    // slots 0 to 2 are valid, and 3 throws with both the slot and the length in the error.
    if (slot < 0 || std::size_t(slot) >= stars.size())
        throw cGameError("Trying to access invalid deck slot index for unlock data",
                         {{"DeckSlot", slot}, {"dataLength", stars.size()}});
    return asInt(stars[std::size_t(slot)]);
}

int cDefDataMgr::DeckSlotGemCost() const { return asInt(member(mUnlockDefs, "DeckSlotGemCost")); }
int cDefDataMgr::MaxPurchasableDeckSlots() const { return asInt(member(mUnlockDefs, "MaxPurchasableDeckSlots")); }
// The free decks are a constant of the program and only the purchasable ones come from the data,
// so a change to either moves the total.
int cDefDataMgr::MaxDeckSlots() const { return cConstants::MAX_FREE_DECKS + MaxPurchasableDeckSlots(); }

// ---------------------------------------------------------------- quests, crafting, tournaments and friends

const cArenaQuestDef* cDefDataMgr::GetArenaQuestDef(int questId) const { return find(mArenaQuestDefs, questId); }
const cArenaQuestSlotDef* cDefDataMgr::GetArenaQuestSlotDef(int slotId) const { return find(mArenaQuestSlotDefs, slotId); }
const cArenaQuestDifficultyDef* cDefDataMgr::GetArenaQuestDifficultyDef(int index) const {
    // The address of the list's own element is returned, so it is valid only while that list keeps
    // its size.
    return index >= 0 && std::size_t(index) < mArenaQuestDifficultyDefs.size() ? &mArenaQuestDifficultyDefs[std::size_t(index)]
                                                                               : nullptr;
}

const cStoneDef* cDefDataMgr::GetStoneDef(int id) const { return find(mStoneDefs, id); }
const cEssenceDef* cDefDataMgr::GetEssenceDef(int id) const { return find(mEssenceDefs, id); }
const cCraftingLevelDef* cDefDataMgr::GetCraftingLevelDef(int level) const { return find(mCraftingLevelDefs, level); }
// The number behind the rarity is used as the index, so the list must follow the order of the
// enumeration. A rarity beyond the list gives 0.
int cDefDataMgr::GetEssenceRarityAmount(eRarities rarity) const { return elementAt(EssenceRarityAmounts, int(rarity)); }
int cDefDataMgr::GetExperienceGrantedPerRarityCrafted(eRarities rarity) const {
    return elementAt(ExperienceGrantedPerRarityCrafted, int(rarity));
}

const cTournamentDef* cDefDataMgr::GetTournamentDef(int id) const { return find(mTournamentDefs, id); }
const cTournamentPayoutDef* cDefDataMgr::GetTournamentPayoutDef(int id) const { return find(mTournamentPayoutDefs, id); }

const cFriendRewardDef* cDefDataMgr::GetFriendRewardDef(int id) const { return find(mFriendRewardDefs, id); }
const cFriendWallpostDef* cDefDataMgr::GetFriendWallpostDefByType(std::string_view type) const {
    return find(mFriendWallpostDefs, type);
}
const cSocialNotificationDef* cDefDataMgr::GetSocialNotificationDefByType(std::string_view type) const {
    return find(mSocialNotificationDefs, type);
}
const cWallpostRewardDef& cDefDataMgr::GetWallpostRewardByType(std::string_view type) const {
    // A reward that cannot be found is an error here, while the wall post and notification
    // look-ups above leave a miss to the caller.
    if (const cWallpostRewardDef* reward = find(mWallpostRewardDefs, type)) return *reward;
    throw cGameError("Undefined wallpost reward for type " + std::string(type));
}

// ---------------------------------------------------------------- what changes while the game runs

void cDefDataMgr::FeaturedData(const cJson& data) {
    // Both records are built before any member changes. If the data makes one of them throw, the
    // offers from before stay whole.
    auto cards = std::make_unique<const cLimitedSaleDef>(member(data, "FeaturedCards"));
    auto pack = std::make_unique<const cFeaturedPackDef>(member(data, "FeaturedPack"));
    // The date arrives as text and is read as a decimal number of 64 bits. Text that does not
    // begin with a number gives 0.
    mFeaturedExpiryTime = std::strtoll(asText(member(data, "ExpiryDateUtc")).c_str(), nullptr, 10);
    // These two assignments delete the previous offers, so a pointer to one of them must not be
    // used after this.
    mLimitedSaleDef = std::move(cards);
    mFeaturedPackDef = std::move(pack);
    mSpecialCard = asInt(member(data, "SpecialCard"));
}

void cDefDataMgr::RecalculateTimes() {
    // Each record works out its own times. The loops take in just the kinds listed here, so a new
    // kind of record with dates has to be added to them.
    for (const auto& [id, set] : mExpansionDefs) set->RecalculateTimes();
    // Ordinary and special bundles are separate lists of the same type, so one loop over their
    // addresses serves both.
    for (auto* bundles : {&mBundleDefs, &mSpecialBundleDefs})
        for (cBundleDef& bundle : *bundles) bundle.RecalculateTimes();
    for (cHeroStoreDef& entry : mHeroStoreDefs) entry.RecalculateTimes();
}

void cDefDataMgr::LoadAdminDefs() {
    // For other players the flags keep the values they have; this method does not hide anything
    // again.
    if (!isLocalPlayerAdmin()) return;
    // Both places where sets are shown have a flag of their own, and both are needed to make a set
    // visible everywhere they apply.
    for (const auto& [id, set] : mExpansionDefs) set->ShowInCollection = set->ShowInDeckManager = true;
    for (const auto& [id, hero] : mHeroDefs) hero->Enabled = true;
}
