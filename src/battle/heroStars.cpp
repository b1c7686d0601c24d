#include "heroStars.h"
#include "cBattleMgr.h"
#include "cDefDataMgr.h"
#include "cHeroStarDef.h"
#include "eHeroStatistics.h"
#include "json.h"
#include <cmath>

namespace {

int valueOf(const cJson& params, std::string_view key = "Value") { return asInt(member(params, key)); }

std::string upperCase(std::string text) {
    for (char& c : text)
        if (c >= 'a' && c <= 'z') c = char(c - 'a' + 'A');
    return text;
}

// Goals whose number has to be reached.
void countReached(const cCardBattle& battle, std::string_view type, int reached) {
    countHeroStars(battle, type, [&](const cJson& params) { return reached >= valueOf(params); });
}

} // namespace

void countHeroStars(const cCardBattle& battle, std::string_view type, const std::function<bool(const cJson& params)>& isMet) {
    iPlayerStats* const player = battle.Stats();
    if (!player) return;
    const int hero = battle.Hero(cBattleMgr::MY_TEAM).DefId;
    for (const auto& [id, star] : cGlobals::GameData->GetHeroStarsForHero(hero))
        if (asText(member(star->Params, "Type")) == type && isMet(star->Params)) player->UpdateHeroStat(hero, star->StatName, 1);
}

void checkEndOfTurnStats(const cCardBattle& battle) {
    using namespace eHeroStatistics;
    const cPlayer &mine = battle.Player(cBattleMgr::MY_TEAM), &theirs = battle.Player(cBattleMgr::OPPONENT_TEAM);
    const cHeroInst& hero = battle.Hero(cBattleMgr::MY_TEAM);
    countReached(battle, HERO_SPECIFIC_TYPE_KILL_CREATURES_IN_A_TURN, mine.StatCreaturesDiedThisTurn + theirs.StatCreaturesDiedThisTurn);
    countReached(battle, HERO_SPECIFIC_TYPE_GAIN_MANA_IN_A_TURN, hero.StatTurnManaGained);
    countReached(battle, HERO_SPECIFIC_TYPE_GAIN_LIFE_IN_A_TURN, hero.StatTurnHealthGained);
    countReached(battle, HERO_SPECIFIC_TYPE_DAMAGE_IN_A_TURN, mine.StatDamageDoneThisTurn);
    countReached(battle, HERO_SPECIFIC_TYPE_HEAL_CREATURES_IN_A_TURN, mine.StatTotalCreaturesHealAmountThisTurn);
    countReached(battle, HERO_SPECIFIC_TYPE_DRAW_CARDS_IN_A_TURN, mine.StatCardsDrawnThisTurn);
}

void checkEndOfBattleStats(const cCardBattle& battle) {
    using namespace eHeroStatistics;
    const cPlayer& mine = battle.Player(cBattleMgr::MY_TEAM);
    const cHeroInst& hero = battle.Hero(cBattleMgr::MY_TEAM);
    countReached(battle, HERO_SPECIFIC_TYPE_HAVE_LIFE_AT_END_OF_BATTLE, hero.Health);
    countReached(battle, HERO_SPECIFIC_TYPE_HAVE_MANA_AT_END_OF_BATTLE, hero.Mana);
    if (battle.GameWinner != cCardBattle::PLAYER_WON) return;
    countHeroStars(battle, HERO_SPECIFIC_TYPE_WINS_WITH_CARD_TYPE, [&](const cJson& params) {
        const eCardType kind = cardTypeFromText(upperCase(asText(member(params, "Value"))));
        return !mine.StatPlayedCards.empty() && std::all_of(mine.StatPlayedCards.begin(), mine.StatPlayedCards.end(), [&](int id) {
            return cGlobals::GameData->GetCardDef(id).CardType == kind;
        });
    });
    countHeroStars(battle, HERO_SPECIFIC_TYPE_WIN_IN_TURNS, [&](const cJson& params) { return int(battle.CurrentTurnNumber) <= valueOf(params); });
    countHeroStars(battle, HERO_SPECIFIC_TYPE_MIN_CREATURES_DYING, [&](const cJson& params) { return mine.StatTotalCreaturesDied <= valueOf(params); });
    countHeroStars(battle, HERO_SPECIFIC_TYPE_WIN_WITH_EXACTLY_HEALTH, [&](const cJson& params) { return hero.Health == valueOf(params); });
}

// So many creatures that have so much of something, at once.
void checkStateStats(const cCardBattle& battle) {
    countHeroStars(battle, "creatureStateCheck", [&](const cJson& params) {
        const int threshold = valueOf(params, "Value2");
        const eAbilities name = abilityFromText(upperCase(asText(member(params, "Value3"))));
        const std::string scope = asText(member(params, "Value4"));
        const auto slots = battle.CreatureSlotMgr.GetTeamSlots(scope == "all" ? eTeam::None : scope == "ally" ? cBattleMgr::MY_TEAM : cBattleMgr::OPPONENT_TEAM);
        const auto count = std::count_if(slots.begin(), slots.end(), [&](const cCreatureSlotInst& slot) {
            return slot.HasLiving() && slot.Creature()->Stat(name) >= threshold;
        });
        return count >= valueOf(params, "Value1");
    });
}
