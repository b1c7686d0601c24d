#include "cBattleMgr.h"
#include "cDefDataMgr.h"
#include "cLadderRules.h"
#include "cDeckRules.h"
#include "cMobDef.h"
#include "cTournamentDef.h"
#include "cWorldMapNode.h"
#include "commands/gear.h"
#include "commands/slots.h"
#include "effects/challengeEffects.h"
#include "json.h"
#include <chrono>

namespace {

std::int32_t clockSeed() {
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    return std::int32_t(std::chrono::duration_cast<std::chrono::milliseconds>(now).count());
}

bool doesBattleCount(const cBattleData& data, bool inTutorial) {
    if (data.BattleType == eBattleType::LADDER)
        return cLadderRules::GetLadderRules(static_cast<const cLadderBattleData&>(data).LadderId).UpdateStats;
    return data.BattleType != eBattleType::SKIRMISH && data.BattleType != eBattleType::AGAINST_SELF && !inTutorial;
}

int valueAt(const std::vector<int>& list, int index) { return std::size_t(index) < list.size() ? list[std::size_t(index)] : 0; }

// The position from which a challenge starts, for one side. Its gear enters without effect.
void applyStartingState(cCardBattle& battle, eTeam team, const std::vector<int>& gear, const std::vector<int>& creatures,
                        const std::vector<int>& charges) {
    for (int id : gear) manager().Execute(cCommandGearCreate{.DefId = id, .Team = team, .RunEnterEffect = false});
    for (int slot = 0; slot < CREATURE_SLOTS; ++slot)
        if (const int id = valueAt(creatures, slot); id > 0) manager().Execute(cCommandSlotPutCreatureInSlot{.CreatureDefId = id, .At = {team, slot}});
    for (int ability = 0; ability < 3; ++ability) battle.Hero(team).ModifyCharges(valueAt(charges, ability), ability);
}

void addStartingEffect(cCardBattle& battle, const cChallengeStartingStateData::cGlobalEffect& effect) {
    if (effect.Type == "cGlobalEffectRuneWord") {
        const cCardDef& card = cGlobals::GameData->GetCardDef(asInt(member(effect.Params, "CardDefId")));
        if (card.CardType != eCardType::WORLD) throw cGameError("A challenge names card " + std::to_string(card.DefId) + ", which is no world card");
        battle.AddGlobalEffect(cGlobalEffectRuneWord(cWorldInst::GetSpecificWorldInst(card, eTeam::T0)));
    } else if (effect.Type == "cGlobalEffectNonQuorvanTakesDamage") {
        battle.AddGlobalEffect(cGlobalEffectNonQuorvanTakesDamage(quorvanFromText(asText(member(effect.Params, "Quorvan")))));
    } else {
        throw cGameError("Error creating startig global effect. The type '" + effect.Type + "' is not defined",
                         {{"Type", effect.Type}, {"Params", effect.Params}});
    }
}

} // namespace

void cCardBattle::SetUp() {
    const eTeam mine = cBattleMgr::MY_TEAM, theirs = cBattleMgr::OPPONENT_TEAM;
    StatsEnabled = doesBattleCount(*mData, InTutorial());
    if (mData->StartSeed == -1) mData->StartSeed = clockSeed();
    Progress.Seed = mData->StartSeed;
    if (cGlobals::QuorvansLog) {
        cGlobals::QuorvansLog->ClearLog();
        cGlobals::QuorvansLog->ClearLog(cQuorvansLog::ERROR_LOG);
    }

    const eControl opponent = mData->IsLivePlay ? eControl::REMOTE_CONTROL : eControl::FULL_AI_CONTROL;
    for (eTeam team : {mine, theirs}) {
        cPlayer& player = Player(team);
        player.Team = team;
        player.IsOriginal = true;
        player.Control = team == theirs || mData->ComputerPlaysBothSides ? opponent : eControl::NO_INTERACTION;
        player.Deck = (team == mine ? mData->PlayerDeck : mData->OpponentDeck).Deck;
        player.PreGameSetup(*mData);
    }
    CreateHeroes();
    for (eTeam team : TEAMS)
        if (Player(team).IsAIControlled() && mHost.MakeAI) Player(team).AI = mHost.MakeAI(*this, team);
    if (BattleType() == eBattleType::WORLD_MAP) ApplyNode();
    StartBattle();
}

void cCardBattle::CreateHeroes() {
    const cDeckRules* const rules = mData->Rules;
    const auto create = [&](eTeam team, const cDeckDef& deck, cHeroInst::cLevels levels) {
        if (rules && !rules->HeroAbilitiesEnabled) levels = {};
        cHeroInst& hero = cHeroInst::GetSpecificHeroInst(cGlobals::GameData->GetHeroDef(deck.HeroId), team, levels);
        if (rules) hero.SetOverrideHealthAndMana(rules->HeroHPOverride, rules->HeroManaOverride);
        mHeroes[std::size_t(team)] = &hero;
    };
    constexpr cHeroInst::cLevels player{1, 1, 1, 1};     // every player has every ability at its first level
    cHeroInst::cLevels opponent = player;
    if (BattleType() == eBattleType::WORLD_MAP) {
        const cMobDef* const mob = static_cast<const cWorldMapBattleData&>(*mData).MobDef;
        for (int i = 0; i < int(opponent.size()); ++i) opponent[std::size_t(i)] = mob ? valueAt(mob->HeroAbilities, i) : 0;
    }
    create(cBattleMgr::MY_TEAM, mData->PlayerDeck, player);
    create(cBattleMgr::OPPONENT_TEAM, mData->OpponentDeck, opponent);
    Changed();
}

void cCardBattle::ApplyNode() {                          // survival runs and challenges of the campaign
    const auto& data = static_cast<const cWorldMapBattleData&>(*mData);
    const auto* const node = data.NodeDef ? data.NodeDef->Data<cNodeBattleData>() : nullptr;
    if (!node) return;
    if (node->SurvivalData && data.SurvivalLevel >= 0) {
        const int level = data.SurvivalLevel, top = (int(node->SurvivalData->MobDefs.size()) - 1) * 10;
        const int health = level <= top ? cGlobals::GameData->GetSurvivalNodeMobHealthOffset(level % 10) : level - top;
        Hero(cBattleMgr::OPPONENT_TEAM).SetInitialHealthAndManaOffset(health + data.MobBaseHpOffset, level % 10 / 2);
    }
    if (node->ChallengeData && node->ChallengeData->StartingState) {
        const cChallengeStartingStateData& start = *node->ChallengeData->StartingState;
        applyStartingState(*this, cBattleMgr::MY_TEAM, start.PlayerGear, start.PlayerCreatures, start.PlayerAbilityCharges);
        applyStartingState(*this, cBattleMgr::OPPONENT_TEAM, start.EnemyGear, start.EnemyCreatures, start.EnemyAbilityCharges);
        for (const auto& effect : start.GlobalEffects) addStartingEffect(*this, effect);
    }
}

void cCardBattle::StartBattle() {
    const double coin{manager().GetRandomNumber()};
    if (coin < 0.5) CurrentAttackingTeam = otherTeam(CurrentAttackingTeam);

    cHeroInst &mine = Hero(cBattleMgr::MY_TEAM), &theirs = Hero(cBattleMgr::OPPONENT_TEAM);
    const auto applyRules = [&](const cDeckRules* rules) {
        if (!rules) return;
        for (cHeroInst* hero : {&theirs, &mine}) hero->SetInitialHealthAndManaOffset(rules->HeroHealthOffset, rules->HeroManaOffset);
    };
    switch (BattleType()) {
    case eBattleType::TOURNAMENT: applyRules(&static_cast<const cTournamentBattleData&>(*mData).TournamentDef->DeckRules()); break;
    case eBattleType::LADDER: applyRules(&cLadderRules::GetLadderRules(static_cast<const cLadderBattleData&>(*mData).LadderId).DeckRules); break;
    case eBattleType::SKIRMISH: applyRules(mData->Rules); break;
    case eBattleType::WORLD_MAP: {
        const auto& data = static_cast<const cWorldMapBattleData&>(*mData);
        if (const auto* node = data.NodeDef ? data.NodeDef->Data<cNodeBattleData>() : nullptr)
            theirs.SetInitialHealthAndManaOffset(node->HealthOffset, node->ManaOffset);
        mine.SetOverrideHealthAndMana(data.PlayerHealthOverride, data.PlayerManaOverride);
        theirs.SetOverrideHealthAndMana(data.MobHealthOverride, data.MobManaOverride);
        if (data.OverrideStartingTeam != eTeam::None) CurrentAttackingTeam = data.OverrideStartingTeam;
        break;
    }
    case eBattleType::WAR: case eBattleType::AGAINST_SELF: break;
    }

    mCurrentPhase = -1;
    if (!mData->IsLivePlay && !InTutorial()) DoNextPhase();     // the server, or the tutorial, starts the others
}
