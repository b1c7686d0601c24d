#include "battleRecord.h"
#include "cBattleMgr.h"
#include "cDeckRules.h"
#include "cMobDef.h"
#include "cPlayerDataMgr.h"
#include "frame/shortcuts.h"
#include "json.h"
#include "smartfox/cConnectionMgr.h"
#include "smartfox/clients/cGuildClient.h"

static std::string joined(const std::vector<int>& numbers) {
    std::string text;
    for (int number : numbers) text += (text.empty() ? "" : ",") + std::to_string(number);
    return text;
}

static void addSides(cJson& record, const std::string& name, int mine, int theirs) {
    for (eTeam team : TEAMS) record["Team" + std::to_string(int(team)) + name] = team == cBattleMgr::MY_TEAM ? mine : theirs;
}

// Who met whom.
static cJson headOf(const cBattleData& data) {
    cJson record;
    std::string type(textOf(data.BattleType));
    if (data.BattleType == eBattleType::LADDER) {
        const auto& ladder = static_cast<const cLadderBattleData&>(data);
        addSides(record, "Rank", ladder.MyRank, ladder.OpponentRank);
        addSides(record, "PlayerId", cGlobals::AuthPlayerId, ladder.OpponentId);
        type += "_" + std::to_string(ladder.LadderId);
    } else if (data.BattleType == eBattleType::WAR) {
        const auto& battle = static_cast<const cWarBattleData&>(data);
        const int myGuild = server().GuildClient.Guild->GuildId;
        addSides(record, "PlayerId", cGlobals::AuthPlayerId, battle.OpponentId);
        addSides(record, "GuildId", myGuild, battle.War->InitiatorGuildId == myGuild ? battle.War->OpponentGuildId : battle.War->InitiatorGuildId);
    } else {
        record["BattleId"] = static_cast<const cWorldMapBattleData&>(data).BattleId;
    }
    record["BattleType"] = type;
    return record;
}

// The fourth ability of a hero only adds health and mana.
static int fourthAbility(const cBattleData& data, bool isMine) {
    if (isMine || data.BattleType != eBattleType::WORLD_MAP) return 1;
    const cMobDef* const mob = static_cast<const cWorldMapBattleData&>(data).MobDef;
    return mob && mob->HeroAbilities.size() > 3 ? mob->HeroAbilities[3] : 0;
}

// Its id, a bit for each perk, and the levels of its abilities.
static std::string heroText(const cCardBattle& battle, eTeam team) {
    const cBattleData& data = battle.Data();
    const cHeroInst& hero = battle.Hero(team);
    if (data.Rules && !data.Rules->HeroAbilitiesEnabled) return joined({hero.DefId, 0, 0, 0, 0, 0});
    const bool isMine = team == cBattleMgr::MY_TEAM;
    const iPlayerStats* const opponent = data.OpponentPlayerData.get();
    const std::uint32_t perks = isMine ? player().GetHeroPerkMask(hero.DefId) : opponent ? opponent->GetHeroPerkMask(hero.DefId) : 0;
    std::vector<int> parts{hero.DefId, int(perks)};
    for (const cHeroAbility* ability : hero.Abilities) parts.push_back(ability->mLevel);
    parts.push_back(fourthAbility(data, isMine));
    return joined(parts);
}

cJson battleRecord(const cCardBattle& battle, eTeam winner, double seconds) {
    const cBattleData& data = battle.Data();
    cJson record = headOf(data);
    record.update({
        {"IsLiveplay", data.IsLivePlay}, {"WasForfeit", battle.WasForfeit()}, {"StartingSeed", data.StartSeed},
        {"StartingTeam", int(data.StartingPlayer)}, {"NumberOfTurns", int(battle.CurrentTurnNumber)}, {"Duration", seconds},
        {"WinningTeam", int(winner)}});
    for (eTeam team : TEAMS) {
        const std::string side = "Team" + std::to_string(int(team));
        record[side + "HeroDefId"] = battle.Hero(team).DefId;
        record[side + "HeroAbilities"] = heroText(battle, team);
        record[side + "Deck"] = joined((team == cBattleMgr::MY_TEAM ? data.PlayerDeck : data.OpponentDeck).Deck);
    }
    record["AllActions"] = battle.ConvertActionsToString();
    return record;
}
