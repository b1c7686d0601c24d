#include "cBattleMgr.h"
#include "json.h"

namespace {

std::string listText(const cList<int>& ids) {
    std::string text;
    for (int id : ids) text += (text.empty() ? "" : ",") + std::to_string(id);
    return "[" + text + "]";
}

} // namespace

// Two peers hash this text before and after each action, so every character counts.
std::string cCardBattle::toString() const {
    std::string text = "[" + std::to_string(int(CurrentAttackingTeam)) + "," + numberText(CurrentTurnNumber) + "," + std::to_string(TieTurns)
                     + ",{" + (mWorld ? mWorld->toString() : "null") + "}]#";
    for (eTeam team : TEAMS) {
        const cHeroInst& hero = Hero(team);
        text += std::to_string(hero.Health) + "," + std::to_string(hero.Mana) + "|";
        for (const cHeroAbility* ability : hero.Abilities)
            if (const auto* charged = ability->AsCharge())
                text += "{" + std::to_string(charged->AbilityIndex) + "," + std::to_string(charged->Charges) + "," + std::to_string(charged->MaxCharges) + "},";
        text += "|[";
        const auto& gear = GearMgr.GetAllGearForTeam(team);
        for (const cGearInst* one : gear) text += (one == gear.front() ? "{" : ",{") + one->toString() + "}";
        const cPlayer& player = Player(team);
        text += "]|" + listText(player.Hand) + "," + listText(player.Deck) + "|";
        for (const cCreatureSlotInst& slot : CreatureSlotMgr.GetTeamSlots(team)) text += (slot.At.Slot == 0 ? "{" : ",{") + slot.toString() + "}";
        text += "|" + listText(player.DiscardPile) + "|" + listText(player.BanishList) + "|#";
    }
    return text;
}

smartfox::cBattleStats cCardBattle::GetBattleStats() const {
    const eTeam mine = cBattleMgr::MY_TEAM;
    const cHeroInst& hero = Hero(mine);
    const cPlayer &me = Player(mine), &them = Player(cBattleMgr::OPPONENT_TEAM);
    const auto mostDied = [](const cPlayer& player) { return std::max(player.StatMaxCreaturesDiedInATurn, player.StatCreaturesDiedThisTurn); };
    return {
        .HeroId = hero.DefId,
        .Turns = mCounters.Turns,
        .ManaUsed = mCounters.ManaSpent,
        .DamageTaken = hero.TotalDamageTaken,
        .HealingTaken = hero.TotalHealingTaken,
        .NumAbilitiesUsed = me.StatHeroAbilitiesUsed,
        .DrawnCardsCount = me.StatDrawnCardsCount,
        .MaxAiDamageTakenInATurn = mCounters.MaxDamageInATurn,
        .FriendlyCreaturesKilled = me.StatTotalCreaturesDied,
        .EnemyCreaturesKilled = them.StatTotalCreaturesDied,
        .CreatureHealedAmount = me.StatTotalCreaturesHealAmount,
        .PlayedCards = me.StatPlayedCards,
        .EnemyDeckedOut = them.DeckedOut(),
        .MaxCardsCastInATurn = std::max(mCounters.MaxCardsInATurn, me.StatCardsCastThisTurn),
        .MaxFriendlyCreaturesKilledInATurn = mostDied(me),
        .MaxEnemyCreaturesKilledInATurn = mostDied(them),
        .Deck = mData->PlayerDeck.Deck,
        .ManaGained = hero.TotalManaGained,
        .CorpsesRemoved = me.StatTotalCorpsesRemoved,
        .DrawMasteryValue = me.ArenaQuestDrawMasteryValue,
        .ManaMasteryValue = me.ArenaQuestManaMasteryValue,
    };
}
