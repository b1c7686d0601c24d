#include "commands/heroes.h"
#include "cBattleMgr.h"
#include "eHeroStatistics.h"

void cCommandHeroDamage::Execute(cCardBattle& battle) {
    if (Team == eTeam::None) {
        const int team{manager().GetRandomIntegerInRange(0, 1)};
        Team = eTeam(team);
    }
    cHeroInst& hero = battle.Hero(Team);
    if (!hero.IsAlive()) return;
    cDamageData damage{Source, Amount, DamageType};
    hero.TakeDamage(damage);
}

void cCommandHeroHeal::Execute(cCardBattle& battle) const {
    battle.Hero(Team).Heal(Amount);
    battle.CountHeroStat(Team, eHeroStatistics::LIFE_GAINED, Amount);
}

void cCommandHeroModifyMana::Execute(cCardBattle& battle) const { battle.Hero(Team).ModifyManaFromSpell(Amount, Set); }

int cCommandHeroModifyCharges::Execute(cCardBattle& battle) const { return battle.Hero(Team).ModifyCharges(Amount, AbilityIndex, Random); }
