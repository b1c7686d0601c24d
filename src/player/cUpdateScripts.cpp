/*
 * Brings a saved record, still in its raw JSON form, up to VERSION_NUMBER by running one change
 * for each version it is behind. UpdatePlayerData walks through the versions and RunStep looks up
 * the change in the table that steps() builds; the changes are plain functions or closures made by
 * small factories, and they edit the record by position. Order matters, because later steps rely
 * on the slots and shapes that earlier ones left. A step that throws is logged and skipped without
 * leaving half of its work behind. GrantSerializedCard adds a card to such a record and also
 * serves one of the steps.
 */
#include "cUpdateScripts.h"
#include "cBeginnerLadderData.h"
#include "cBeginnerLadderOpponent.h"
#include "cCampaignDef.h"
#include "cConstants.h"
#include "cDefDataMgr.h"
#include "cGameError.h"
#include "json.h"
#include "iPlayerServices.h"
#include "playerNames.h"
#include <algorithm>
#include <functional>

namespace {
using cChange = std::function<void(cJson& record)>;
namespace e = eFeatureFlags;

// ------------------------------------------------------------------ the parts of a record
// Written without regard to versions: a position that is not there yet comes into being.
constexpr int TIPS = 8, FLAGS = 9, SINGLES = 12, PURCHASES = 13, TUTORIALS = 19;
// Positions within one deck entry. Before them come the name, the list of cards and the hero, as
// addDecks writes them.
enum eDeckSlot : std::size_t { SIDEBOARD = 3, LADDER = 4, WEEKLY_LADDER = 5 };
enum eHeroSlot : std::size_t { HERO_ID, EXPIRY, PERKS, STATISTICS, RESERVED, BOUGHT_WITH_GEMS };
cJson& campaigns(cJson& record) { return record[7][0]; }
cJson& cardGroups(cJson& record) { return record[3][0]; }
cJson& heroes(cJson& record) { return record[4][0]; }
cJson& decks(cJson& record) { return record[5][0]; }
cJson& ladderCopies(cJson& record) { return record[5][2]; }

// The value is captured by copy, so the test can outlive the call. withValue(6, LADDER) accepts a
// deck whose position 4 holds 6; without a position the first element is compared, which is the
// key of a flag pair or the count of a card group.
template<class T> auto withValue(T value, std::size_t position = 0) {
    return [=](const cJson& entry) { return member(entry, position) == value; };
}

// Appends without looking for an earlier pair, so a flag can stand in the list twice. firstFlag
// and lastFlagValue then give different answers.
void appendFlag(cJson& record, int flag, int value) { record[FLAGS].push_back(cJson::array({flag, value})); }
// The pointer leads into the record itself, so callers can write through it; it must not be kept
// once the list of flags grows.
cJson* firstFlag(cJson& record, int flag) {
    cJson& flags = record[FLAGS];
    const auto pair = std::ranges::find_if(flags, withValue(flag));
    return pair == flags.end() ? nullptr : &*pair;
}
// Reads to the end so that the latest pair wins: for a flag with the pairs [f, 1] and [f, 5] this
// gives 5, while firstFlag finds the one with 1.
int lastFlagValue(const cJson& record, int flag) {      // 0 when it is absent
    int value = 0;
    for (const cJson& pair : member(record, FLAGS))
        if (withValue(flag)(pair)) value = asInt(member(pair, 1));
    return value;
}
// The last argument is the campaign id to look up when the record has no such flag.
const cCampaignDef& initialCampaign(cJson& record, int missing) {
    const cJson* flag = firstFlag(record, e::INITIAL_CAMPAIGN_ID);
    return cGlobals::GameData->GetCampaignDef(flag ? asInt(member(*flag, 1)) : missing);
}
void addOnce(cJson& list, const char* text) {
    if (std::ranges::find(list, text) == list.end()) list.push_back(text);
}

// ------------------------------------------------------------------ changes that return
cChange appendFlags(std::vector<std::pair<int, int>> flags) {
    // Captured by value, here and in the factories below, because the closures stay in the static
    // table long after the arguments are gone.
    return [=](cJson& record) {
        for (const auto& [flag, value] : flags) appendFlag(record, flag, value);
    };
}
cChange setSlot(std::size_t slot, cJson value) {
    return [=](cJson& record) { record[slot] = value; };
}
cChange setInDecks(std::size_t position, cJson value) {
    return [=](cJson& record) {
        for (cJson& deck : decks(record)) deck[position] = value;
    };
}
cChange setInCopies(std::size_t position, cJson value) {
    return [=](cJson& record) {
        for (cJson& deck : ladderCopies(record)) deck[position] = value;
    };
}
// Marks decks on this ladder as enrolled in none. With dropCopies the separate ladder copies of
// such decks go as well; otherwise those stay untouched.
cChange leaveLadder(int ladder, bool dropCopies) {
    return [=](cJson& record) {
        for (cJson& deck : decks(record))
            if (withValue(ladder, LADDER)(deck)) deck[LADDER] = -1;
        if (!dropCopies) return;
        cJson left = cJson::array();
        std::ranges::remove_copy_if(ladderCopies(record), std::back_inserter(left), withValue(ladder, LADDER));
        ladderCopies(record) = left;
    };
}
void addDecks(cJson& record, int first, int last, int hero, bool hasWeeklyLadder = false) {
    for (int number = first; number <= last; ++number) {
        // Position 3 gets 0 here and becomes a list when version 51 is updated. The weekly ladder
        // position is added just for decks made after version 31, whose step gives it to the decks
        // that exist by then.
        cJson deck{"Deck" + std::to_string(number), cJson::array(), hero, 0, -1};
        if (hasWeeklyLadder) deck.push_back(-1);
        decks(record).push_back(deck);
    }
}
cChange addTutorial(const char* name) {
    return [=](cJson& record) { addOnce(record[TUTORIALS], name); };
}
cChange inTurn(cChange first, cChange second) {
    return [=](cJson& record) {
        first(record);
        second(record);
    };
}

// ------------------------------------------------------------------ changes of their own
// A campaign's progress was the next battle; from here on it is a mask of battles for each difficulty.
void useCampaignMasks(cJson& record) {
    for (cJson& entry : campaigns(record)) {
        // The limit of 31 keeps the shifts below within 32 bits.
        const int next = std::clamp(asInt(member(entry, 1)), 0, 31);
        const bool isNextDone = isAboveZero(member(member(entry, 2), 1));
        // Battles before the next one are won, and the next one too if its own entry says so. With
        // next = 3 the mask is 7, or 15 when battle 3 is done as well.
        const std::uint32_t mask = ((std::uint32_t{1} << next) - 1) | (std::uint32_t{isNextDone} << next);
        // Stored as a signed number, so a mask with bit 31 set appears negative: all 32 battles
        // won is -1.
        cJson masks = cJson::array({std::int32_t(mask)});
        for (const cJson& value : member(entry, 3)) masks.push_back(value);
        masks.push_back(0);
        // From here on an entry is [campaign id, [mask for each difficulty]], the shape that
        // reopenGemBattles and unlockCampaignHeroes read.
        entry = cJson::array({cGlobals::GameData->GetCampaignDef(asInt(member(entry, 0))).DefId, masks});
    }
}

void reopenGemBattles(cJson& record) {
    for (cJson& entry : campaigns(record)) {
        const cCampaignDef& campaign = cGlobals::GameData->GetCampaignDef(asInt(member(entry, 0)));
        for (std::size_t mode = 0; mode < std::min<std::size_t>(3, campaign.Battles.size()); ++mode) {
            auto mask = std::uint32_t(asInt(member(member(entry, 1), mode)));
            for (std::size_t i = 0; i < std::min<std::size_t>(32, campaign.Battles[mode].size()); ++i) {
                const std::uint32_t bit = std::uint32_t{1} << i;
                // Clearing the bit makes a won battle count as not won again. If the second of
                // three won battles pays gems, the mask goes from 7 to 5.
                if (mask & bit && cGlobals::GameData->GetCampaignBattleDef(campaign.Battles[mode][i]).RewardCurrencyTwo > 0)
                    mask &= ~bit;
            }
            entry[1][mode] = std::int32_t(mask);
        }
    }
}

// Everyone who had already won one of the first heroes gets the cards that now come with them.
void grantStarterCards(cJson& record) {
    static const std::map<int, std::array<int, 8>> starterCards{
        {16, {14, 14, 17, 15, 16, 102, 103, 40}}, {15, {6, 6, 8, 7, 9, 34, 92, 95}}, {17, {18, 19, 20, 20, 21, 43, 104, 106}},
        {19, {10, 10, 11, 12, 13, 99, 98, 38}}, {20, {14, 14, 15, 24, 5, 91, 87, 45}}, {18, {1, 1, 4, 2, 3, 86, 111, 29}}};
    const int startingHero = initialCampaign(record, -1).HeroId;
    for (const cJson& hero : heroes(record)) {
        const int id = asInt(member(hero, HERO_ID));
        const auto cards = starterCards.find(id);
        // The hero of the player's initial campaign gets nothing here, nor do heroes outside the
        // table or of another tier.
        if (id == startingHero || cards == starterCards.end() || cGlobals::GameData->GetHeroDef(id).HeroTier != 1) continue;
        // A card that the table lists twice is granted twice, which moves it up by two copies.
        for (int card : cards->second) cUpdateScripts::GrantSerializedCard(cGlobals::GameData->GetCardDef(card).DefId, record);
    }
}

void listPurchases(cJson& record) {
    record[PURCHASES] = cJson::array();
    const cJson bought = cJson::array({e::BOUGHT_BUNDLE_STARTER_PACK, 1});
    // The whole pair is compared, so the flag counts only when it is stored with exactly the value
    // 1.
    if (std::ranges::find(record[FLAGS], bought) != record[FLAGS].end()) record[PURCHASES].push_back("bundle_starter_pack");
}

// Lands at the end of the record, wherever that is. The step for version 7 has filled slot 14, so
// on a record that ends there the lists take slot 15.
void appendViewedItems(cJson& record) { record.push_back(cJson::array({cJson::array(), cJson::array(), cJson::array()})); }
// Acts only where slot 15 is an empty list. The lists are appended and then copied to slot 15, so
// one more set stays at the end; if that is slot 16, finishBeginnerLadder overwrites it later.
void mendViewedItems(cJson& record) {
    if (record[15] != cJson::array()) return;
    appendViewedItems(record);
    record[15] = record.back();
}

void chooseCampaignDeck(cJson& record) {
    const cHeroDef& hero = cGlobals::GameData->GetHeroDef(initialCampaign(record, 0).HeroId);
    appendFlag(record, e::CAMPAIGN_DECK_INDEX, contains(GOOD_ALLIANCE, hero.Quorvan) ? 0 : 1);
}

void unlockCampaignHeroes(cJson& record) {
    const auto append = [&](int hero) { heroes(record).push_back(cJson::array({hero, 0, 0, cJson::array(), cJson::array()})); };
    append(cConstants::INITIAL_HERO);
    int last = cConstants::INITIAL_CAMPAIGN_ID;
    for (const cJson& entry : campaigns(record)) {
        const auto& known = cGlobals::GameData->CampaignDefs();
        const auto place = std::ranges::find(known, asInt(member(entry, 0)), &cCampaignDef::DefId);
        if (place == known.end()) continue;             // closed since then
        const cCampaignDef& campaign = *place;
        // One bit for each battle of the first difficulty: 5 battles give 31. The shift is done in
        // 64 bits so that 32 battles still give a full mask.
        const std::uint64_t all = (std::uint64_t{1} << campaign.GetTotalBattles(0)) - 1;
        if ((std::uint32_t(asInt(member(member(entry, 1), 0))) & all) != all) continue;
        if (std::ranges::none_of(heroes(record), withValue(campaign.UnlocksHeroDefId, HERO_ID)))
            append(campaign.UnlocksHeroDefId);
        // The last completed campaign in the record's order decides; where it unlocks no further
        // one, it stays the active campaign itself.
        last = campaign.UnlocksCampaign != -1 ? campaign.UnlocksCampaign : campaign.DefId;
    }
    if (cJson* flag = firstFlag(record, e::LAST_ACTIVE_CAMPAIGN_INDEX)) (*flag)[1] = last;
}

void finishBeginnerLadder(cJson& record) {
    cBeginnerLadderData ladder;
    ladder.TotalWins = int(cGlobals::GameData->BeginnerLadderOpponents().size());
    ladder.SeenIntro = true;
    record[16] = ladder.CreateSerializedObject();
}

// Ladder copies are separate values from here on. Later steps that change the form of a deck
// therefore have to treat both lists, as setInDecks and setInCopies do for the weekly ladder and
// the sideboard.
void copyEnrolledDecks(cJson& record) {
    cJson copies = cJson::array();
    std::ranges::remove_copy_if(decks(record), std::back_inserter(copies), withValue(-1, LADDER));
    ladderCopies(record) = copies;
}

void forgetSpecialCard(cJson& record) {
    if (cJson* flag = firstFlag(record, e::SPECIAL_CARD_PURCHASE_TIME_INDEX)) (*flag)[1] = 0;
    else appendFlag(record, e::SPECIAL_CARD_PURCHASE_TIME_INDEX, 0);
}

// Gives repeated purchases distinct names and moves them to the end: ["x", "deckslotupgrade",
// "deckslotupgrade"] becomes ["x", "deckslotupgrade_1", "deckslotupgrade_2"].
void numberDeckSlotUpgrades(cJson& record) {
    cJson kept = cJson::array();
    int upgrades = 0;
    for (const cJson& item : record[PURCHASES]) {
        if (asText(item).find("deckslotupgrade") == std::string::npos) kept.push_back(item);
        else ++upgrades;
    }
    for (int i = 1; i <= upgrades; ++i) kept.push_back("deckslotupgrade_" + std::to_string(i));
    record[PURCHASES] = kept;
}

cChange setInHeroes(std::vector<std::pair<eHeroSlot, cJson>> values) {
    return [=](cJson& record) {
        for (cJson& hero : heroes(record))
            for (const auto& [position, value] : values) hero[position] = value;
    };
}

void skipArenaTutorial(cJson& record) {
    for (const cJson& deck : decks(record))
        for (int ladder : {6, 7, 8})
            if (withValue(ladder, LADDER)(deck)) return addOnce(record[TUTORIALS], "BeginnerArenaTutorial");
}

// ------------------------------------------------------------------ all of them
struct cStep {
    // The version that the change starts from; after it the record counts as one version higher.
    int From;
    cChange Run;
};
const std::vector<cStep>& steps() {
    static const cJson none = cJson::array();
    static const std::vector<cStep> all{
        {1, appendFlags({{e::VIEWED_HERO_UPGRADE_TUTORIAL, 0}})},
        {2, useCampaignMasks},
        {3, reopenGemBattles},
        {4, grantStarterCards},
        {5, listPurchases},
        {6, [](cJson& record) { addDecks(record, 9, 12, initialCampaign(record, 0).HeroId); }},
        {7, setSlot(14, none)},
        {8, appendFlags({{e::VIEWED_CAMPAIGN_DIALOG_MASK, 0}})},
        {9, setSlot(SINGLES, 0)},
        {10, appendViewedItems},
        {11, mendViewedItems},
        {12, chooseCampaignDeck},
        {13, unlockCampaignHeroes},
        {14, appendFlags({{e::VIEWED_HERO_UPGRADE_DESCRIPTION, 0}})},
        {15,
         [](cJson& record) {
             // Moves two values that lived among the flags into one slot, with an empty purchase
             // list behind them. The next step adds two zeros to it, and the step for version 35
             // replaces the whole with a plain list.
             record[SINGLES] = cJson::array(
                 {lastFlagValue(record, e::SPECIAL_CARD_PURCHASE_TIME_INDEX), lastFlagValue(record, e::UNUSED_4), none});
         }},
        {16,
         [](cJson& record) {
             record[SINGLES].insert(record[SINGLES].end(), {0, 0});
         }},
        {17, inTurn([](cJson& record) { ladderCopies(record) = none; }, setInDecks(LADDER, -1))},
        {18, finishBeginnerLadder},
        {19, [](cJson& record) { addDecks(record, 13, 14, 0); }},
        {20, setInDecks(LADDER, -1)},
        {21, setInDecks(LADDER, -1)},
        {22, setSlot(17, -1)},
        {23, appendFlags({{e::BATTLE_CASTING_MODE, 1}})},
        {24, leaveLadder(6, false)},
        {25, [](cJson& record) { record[18] = cJson(record[17]); }},
        {26, setInHeroes({{BOUGHT_WITH_GEMS, false}})},
        {27, appendFlags({{e::VIEWED_GUILD_HELP_POPUP, 0}})},
        {28, copyEnrolledDecks},
        {29, setSlot(TUTORIALS, cJson::array({"NewPlayerTutorial"}))},
        {30, [](cJson& record) { record[TUTORIALS].push_back("BeginnerArenaTutorial"); }},
        {31, setInDecks(WEEKLY_LADDER, -1)},
        {32, setInCopies(WEEKLY_LADDER, -1)},
        {33, appendFlags({{e::VIEWED_CRAFTING_INTRO_POPUP, 0}})},
        {34, leaveLadder(9, false)},
        {35, inTurn(setSlot(SINGLES, none), setSlot(20, 0))},
        {36, appendFlags({{e::PLACED_IN_TOP_10_ROTATING, 0}})},
        {37, forgetSpecialCard},
        {38, [](cJson& record) { record[TIPS].push_back(0); }},
        {39, setSlot(7, 0)},
        {40, setSlot(7, none)},
        {41, setSlot(21, -1)},
        {42, appendFlags({{e::VIEWED_SKIRMISH_INTRO_POPUP, 0}})},
        {43, leaveLadder(6, true)},
        {44, addTutorial("HeroUpgradeTutorial")},
        {45, [](cJson& record) { addDecks(record, 15, 20, 0, true); }},
        {46, numberDeckSlotUpgrades},
        {47, setInHeroes({{STATISTICS, none}, {EXPIRY, 0}})},
        {48, setInHeroes({{EXPIRY, -1}, {RESERVED, 0}})},
        {49, appendFlags({{e::VIEWED_ROTATING_HEROES_POPUP, 0}})},
        {50, addTutorial("NewPlayerTutorial")},
        {51, inTurn(setInDecks(SIDEBOARD, none), setInCopies(SIDEBOARD, none))},
        {52, appendFlags({{e::VIEWED_SIDEBOARD_INTRO_POPUP, 0}})},
        {53, appendFlags({{e::VIEWED_TOURNAMENT_HELP_POPUP, 0}})},
        {54, appendFlags({{e::VIEWED_SHOP_DECK_EDITOR_POPUP, 0}})},
        {55, leaveLadder(0, true)},
        {56, setSlot(22, -1)},
        {57, leaveLadder(6, true)},
        {58, [](cJson& record) { record[TIPS].push_back(0); }},
        {59, appendFlags({{e::RATE_APP_POPUP_CURRENT_BATTLE_COUNT, 0}, {e::RATE_APP_POPUP_TRIGGER_AMOUNT, 10}})},
        {60, appendFlags({{e::SHOW_INTERSTITIAL_COUNT, 0}, {e::SHOW_INTERSTITIAL_RESET_TIME, 0}})},
        {61, skipArenaTutorial},
        {62, appendFlags({{e::IPAD_BATTLE_SESSION_COUNT, 0}})},
        {63, appendFlags({{e::IPAD_RESUBMITTED_GAME_CENTER_ACHIEVEMENTS, 0}})},
    };
    return all;
}
}

// Before version numbers there was no slot for them. A damaged one tells nothing, and a record that is already in
// this form must not be changed again.
int cUpdateScripts::VersionOf(const cJson& record) {
    if (record.size() <= 6) return 1;
    const int version = wholeOrZero(record[6]);
    // A number above VERSION_NUMBER is passed on as it is, and the loop in UpdatePlayerData then
    // runs no step.
    return version >= 1 ? version : VERSION_NUMBER;
}

// The table must have a row for the version asked for; the result of the search is used without a
// check.
void cUpdateScripts::RunStep(cJson& record, int from) { std::ranges::find(steps(), from, &cStep::From)->Run(record); }

int cUpdateScripts::UpdatePlayerData(cJson& record, int version) {
    if (record.is_null()) throw cGameError("Error updating player.  playerDataFromServer is null!");
    for (; version < VERSION_NUMBER; ++version) {
        // Each step works on a copy, so one that throws halfway leaves the record as the step
        // before it did.
        cJson changed = record;
        try {
            RunStep(changed, version);
        } catch (const std::exception& fault) {
            if (cGlobals::PlayerServices)
                cGlobals::PlayerServices->LogError(std::string("Updating player: ") + fault.what(), {{"fromVersion", version}});
            continue;
        }
        record = std::move(changed);
    }
    // Returned even when steps were skipped. No step writes slot 6, so storing the new number is
    // up to the caller.
    return VERSION_NUMBER;
}

// Cards are grouped by count as [copies, [cards]], and a grant moves the card to the next group.
// Granting 14 to [[1, [14, 15]], [2, [18]]] gives [[1, [15]], [2, [18, 14]]] and returns 2; a card
// not found goes to the group for 1.
int cUpdateScripts::GrantSerializedCard(int cardId, cJson& record) {
    cJson& groups = cardGroups(record);
    // A card is stored either as a bare id or as a list that begins with the id.
    const auto isCard = [&](const cJson& entry) { return (entry.is_array() ? member(entry, 0) : entry) == cardId; };
    cJson card = cardId;
    int copies = 1;
    for (auto group = groups.begin(); group != groups.end(); ++group) {
        cJson& cards = (*group)[1];
        const auto found = std::ranges::find_if(cards, isCard);
        if (found == cards.end()) continue;
        // The entry is moved as it stands, so whatever a list holds behind the id goes with it.
        card = *found;
        copies = asInt((*group)[0]) + 1;
        cards.erase(found);
        // Erasing ends the use of the iterator, which the break right after respects.
        if (cards.empty()) groups.erase(group);
        break;
    }
    const auto group = std::ranges::find_if(groups, withValue(copies));
    if (group == groups.end()) groups.push_back(cJson::array({copies, cJson::array({card})}));
    else (*group)[1].push_back(card);
    return copies;
}
