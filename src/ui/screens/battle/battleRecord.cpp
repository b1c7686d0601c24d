#include "battleRecord.h"
#include "cBattleMgr.h"
#include "cMobDef.h"
#include "cPlayerDataMgr.h"
#include "json.h"

static std::string joined(const std::vector<int>& numbers) {
    std::string text;
    for (int number : numbers) text += (text.empty() ? "" : ",") + std::to_string(number);
    return text;
}

// Its id, a bit for each perk, and the levels of its abilities.
static std::string heroText(const cCardBattle& battle, eTeam team) {
    const cHeroInst& hero = battle.Hero(team);
    const bool isMine = team == cBattleMgr::MY_TEAM;
    std::vector<int> parts{hero.DefId, isMine ? int(cGlobals::PlayerDataMgr->GetHeroPerkMask(hero.DefId)) : 0};
    for (const cHeroAbility* ability : hero.Abilities) parts.push_back(ability->mLevel);
    const auto* mob = isMine ? nullptr : static_cast<const cWorldMapBattleData&>(battle.Data()).MobDef;
    parts.push_back(mob ? mob->HeroAbilities.size() > 3 ? mob->HeroAbilities[3] : 0 : 1);
    return joined(parts);
}

cJson campaignBattleRecord(const cCardBattle& battle, eTeam winner, double seconds) {
    const auto& data = static_cast<const cWorldMapBattleData&>(battle.Data());
    cJson record{
        {"BattleId", data.BattleId}, {"BattleType", textOf(data.BattleType)}, {"IsLiveplay", data.IsLivePlay}, {"WasForfeit", battle.WasForfeit()},
        {"StartingSeed", data.StartSeed}, {"StartingTeam", int(data.StartingPlayer)}, {"NumberOfTurns", int(battle.CurrentTurnNumber)},
        {"Duration", seconds}, {"WinningTeam", int(winner)}};
    for (eTeam team : TEAMS) {
        const std::string side = "Team" + std::to_string(int(team));
        record[side + "HeroDefId"] = battle.Hero(team).DefId;
        record[side + "HeroAbilities"] = heroText(battle, team);
        record[side + "Deck"] = joined((team == cBattleMgr::MY_TEAM ? data.PlayerDeck : data.OpponentDeck).Deck);
    }
    record["AllActions"] = battle.ConvertActionsToString();
    return record;
}
