/*
 * Plays out attacks, damage, healing and what follows a creature's death. One cDamageData travels
 * through a hit: TakeDamage rewrites it in place, and the attacker then reads the final Amount and
 * ExtraDamage for statistics, effects and trample. Health at or below 0 and IsAlive are separate
 * states, since ordinary damage lowers Health without clearing IsAlive. That is why a creature
 * that has just been brought down can still strike back.
 */
#include "cBattleMgr.h"
#include "cConstants.h"
#include "commands/heroes.h"
#include "commands/slots.h"
#include "eHeroStatistics.h"
#include "heroStars.h"
#include "json.h"
#include "texts.h"

using namespace eHeroStatistics;

// ------------------------------------------------------------------ attacking
void cCreatureInst::AttackCreature(cCreatureInst& target, cHeroInst* enemyHero) {
    constexpr auto attacks = cQuorvansLog::FILTER_CREATURE_ATTACKS;
    if (!IsAlive || !target.IsAlive)
        return Battle().Log(attacks, "Creature ", DefId, " not attacking.  I am ", IsAlive ? "alive" : "dead", ".Target is ", target.IsAlive ? "alive" : "dead");
    // Timidity only stops attacks on creatures, as AttackHero does not ask for it.
    if (AbilityValue(TIMID) > 0)
        return Battle().Log(cQuorvansLog::FILTER_CREATURE_ABILITIES, "Creature", DefId, " not attacking.  I am too timid, and creature ", target.DefId, " is in my way.");

    // Must be read before the blow, since afterwards Health no longer tells who brought the target
    // down. A target that was already down does not retaliate.
    const bool wasDown = target.Health <= 0 || target.WasJustDestroyed;
    cDamageData damage{this, Attack(), DamageType(), AbilityValue(PIERCE)};
    Battle().Log(attacks, "Creature ", DefId, " attacking target ", target.DefId, " for ", damage.Amount, " damage");
    target.TakeDamage(damage);
    // The amount is what was left after armor and effects, but it is not capped at the target's
    // health.
    Battle().CountHeroStat(Team, DAMAGE_DEALT_BY_CREATURES, damage.Amount);
    TellOfBattleDamage(target, damage);
    Splash();
    // With 5 damage against 3 health and no armor, ExtraDamage is 2 and the hero takes those 2.
    // Handing them over as a ready damage also keeps AttackHero from splashing a second time.
    if (AbilityValue(TRAMPLE) > 0 && damage.ExtraDamage > 0 && enemyHero) {
        cDamageData rest{this, damage.ExtraDamage, damage.Type, damage.Piercing};
        AttackHero(*enemyHero, &rest);
    }
    if (!wasDown) target.Retaliate(*this);               // also when this attack has brought it down
    if (target.Health <= 0) Effect_ThisKilledCreature(target);
}

// An answer to an attack is not answered in turn, and it neither splashes nor tramples, so the
// exchange ends here.
void cCreatureInst::Retaliate(cCreatureInst& attacker) {
    cDamageData damage{this, Attack(), DamageType(), AbilityValue(PIERCE)};
    Battle().Log(cQuorvansLog::FILTER_CREATURE_ATTACKS, "Creature ", DefId, " retaliating against target ", attacker.DefId, " for ", damage.Amount, " damage");
    attacker.TakeDamage(damage);
    TellOfBattleDamage(attacker, damage);
    if (attacker.Health <= 0) Effect_ThisKilledCreature(attacker);
}

void cCreatureInst::TellOfBattleDamage(cCreatureInst& target, cDamageData& damage) {
    // A blow that was absorbed completely sets off no battle damage effects.
    if (damage.Amount <= 0) return;
    Effect_ThisCreatureDealtBattleDamageToCreature(target, damage);
    manager().Notify_CreatureDealtBattleDamageToCreature(*this, target, damage);
}

// With instead given, that damage is dealt in place of the creature's own attack, and no splash
// follows. A negative abilityIndex means that no ability was used.
void cCreatureInst::AttackHero(cHeroInst& hero, cDamageData* instead, int abilityIndex) {
    if (!IsAlive || !hero.IsAlive()) return;
    Battle().Log(cQuorvansLog::FILTER_CREATURE_ATTACKS, "Creature ", DefId, " attacking the hero of team ", otherTeam(Team), " for ", Attack(), " damage");
    cDamageData own{this, Attack(), DamageType()};
    cDamageData& damage = instead ? *instead : own;
    const int dealt = hero.TakeDamage(damage);
    if (dealt > 0) {
        Effect_ThisCreatureDealtBattleDamageToHero(hero, damage);
        manager().Notify_CreatureDealtBattleDamageToHero(*this, hero, damage);
    }
    if (!instead) Splash();

    const cCardBattle& battle = Battle();
    iPlayerStats* const player = battle.Stats(true);     // these two count in every battle
    // What follows is kept for the local player's side only, and only where there are statistics
    // to write to.
    if (!player || Team != cBattleMgr::MY_TEAM) return;
    player->UpdateHeroStat(battle.Hero(Team).DefId, HERO_DAMAGE_DEALT_BY_CREATURES, dealt);
    player->UpdateHeroStat(battle.Hero(Team).DefId, DAMAGE_DEALT_BY_CREATURES, dealt);
    if (hero.Health > 0) return;
    const auto valueOf = [](const cJson& params) { return asText(member(params, "Value")); };
    // The subtype is compared as it is written, whereas ability names are put into upper case
    // before they are looked up.
    countHeroStars(battle, HERO_SPECIFIC_TYPE_KILL_HERO_WITH_SUBTYPE, [&](const cJson& params) { return HasSubtype(valueOf(params)); });
    countHeroStars(battle, HERO_SPECIFIC_TYPE_KILL_HERO_BY_CREATURE_WITH_ABILITY,
                   [&](const cJson& params) { return AbilityValue(abilityFromText(toUpper(valueOf(params)))) > 0; });
    // Indices count from 0 and the stored values from 1, so index 0 matches a Value of 1.
    if (abilityIndex >= 0)
        countHeroStars(battle, HERO_SPECIFIC_TYPE_KILL_HERO_BY_USING_ABILITY_ON_CREATURE,
                       [&](const cJson& params) { return asInt(member(params, "Value")) == abilityIndex + 1; });
}

// Its attacks in its own turn also hit the enemies next to the opposite slot, except those that fly.
void cCreatureInst::Splash() {
    const int amount = AbilityValue(SPLASH);
    if (amount <= 0 || Team != Battle().CurrentAttackingTeam) return;
    const cTargets around{ADJACENT, Opposed(), ALL_QUORVANS, [](const cCreatureInst& creature) { return creature.AbilityValue(FLYING) <= 0; }};
    std::vector<cCreatureSlotInst*> slots = GetCreatureTargetsArray(Battle(), around);
    // Keeps only those still up before the splash. With splash 2 on neighbours of 2 and 0 health,
    // only the first can count as killed by it.
    std::erase_if(slots, [](const cCreatureSlotInst* slot) { return !slot->Creature() || slot->Creature()->Health <= 0; });
    HitSlots(amount, PHYSICAL, around);
    // The slot is checked again because the hit may have emptied it.
    for (const cCreatureSlotInst* slot : slots)
        if (slot->Creature() && slot->Creature()->Health <= 0) Effect_ThisKilledCreature(*slot->Creature());
}

// ------------------------------------------------------------------ damage and healing
int cCreatureInst::PredictDamageDealt(int amount, eDamageTypes type, int piercing) const {
    // The result can be negative: 1 magical damage against RESIST 3 gives -2, which TakeDamage
    // raises to 0 later. Negative ARMOR or RESIST adds no damage, and piercing above 0 ignores
    // armor altogether.
    if (type == MAGICAL) return amount - std::max(0, AbilityValue(RESIST));
    if (type == PHYSICAL && piercing <= 0) return amount - std::max(0, AbilityValue(ARMOR));
    return amount;
}

cDamageData& cCreatureInst::TakeDamage(cDamageData& damage) {
    bool isDestroyed = false;
    if (damage.Type == DESTROY) {
        // A creature that destroys itself needs no permission.
        isDestroyed = manager().Condition_CanCreatureBeDestroyed(*this) || damage.Source == this;
        // Destruction becomes damage equal to the whole Health, so the usual subtraction brings it
        // to 0.
        damage.Amount = isDestroyed ? Health : 0;
        if (isDestroyed) {
            WasJustDestroyed = true;
            IsAlive = false;
        }
    } else if (damage.Type == SPECIAL_HALF) {
        // Half is rounded up, so 5 health loses 3 and a creature with 1 dies. Armor and resistance
        // play no part.
        damage.Amount = (Health + 1) / 2;
    } else {
        damage.Amount = PredictDamageDealt(damage.Amount, damage.Type, damage.Piercing);
    }
    // The creature's own effect may still change the amount, so the lower limit, the excess and
    // the rescue below are worked out after it.
    Effect_ThisTakingDamage(damage);
    damage.Amount = std::max(damage.Amount, 0);
    damage.ExtraDamage = std::max(damage.Amount - Health, 0);
    if (isDestroyed && damage.Amount < Health) {         // its own effect has saved it
        WasJustDestroyed = false;
        IsAlive = true;
    }
    Burn(damage);
    // A creature that is already down loses no more health, though it may still have burned its
    // attacker above.
    if (Health > 0) LoseHealthTo(damage);

    const cCardBattle& battle = Battle();
    if (!IsAlive) {
        CorpseCheckCount = 0;
        battle.Log(cQuorvansLog::FILTER_CREATURE_INFO, "Creature ", DefId, " just died.");
    }
    if (Health <= 0) battle.PlaySound(eBattleSound::CREATURE_DEATH);
    return damage;
}

// Whoever hits a burning creature with its body burns itself, before the creature feels the hit.
void cCreatureInst::Burn(const cDamageData& damage) {
    const cCreatureInst* const source = damage.Source ? damage.Source->AsCreature() : nullptr;
    // Only another creature's physical damage that got through is answered, so spells and absorbed
    // blows are not.
    if (!source || IsMe(*source) || damage.Type != PHYSICAL || damage.Amount <= 0) return;
    const int fire = AbilityValue(BURN);
    if (fire <= 0 || source->AbilityValue(INVOKED) > 0) return;
    // The fire is magical and Burn answers only physical damage, so two burning creatures cannot
    // set each other off without end.
    HitSlots(fire, MAGICAL, source->Here());
    NotifyUsedTurnEffect();
}

void cCreatureInst::LoseHealthTo(const cDamageData& damage) {
    cCardBattle& battle = Battle();
    if (damage.Type == MAGICAL) battle.PlaySound(eBattleSound::MAGICAL_DAMAGE);
    else if (damage.Type == PHYSICAL || damage.Type == UNAVOIDABLE) battle.PlaySound(eBattleSound::PHYSICAL_DAMAGE);
    if (battle.Screen()) DamageTakenToDisplay.push_back({damage.Amount, damage.Type});
    const int before = Health;
    // Health may fall below 0: 3 health less 5 damage leaves -2.
    Health -= damage.Amount;
    // Credited to the current player, whoever caused the damage. Destruction counts with the
    // health it took.
    if (damage.Type != UNAVOIDABLE && damage.Type != SPECIAL_HALF) battle.CurrentPlayer().StatDamageDoneThisTurn += damage.Amount;
    battle.Log(cQuorvansLog::FILTER_CREATURE_ATTACKS, "Creature ", DefId, " taking ", damage.Amount, " damage.  OldHealth: ", before, " NewHealth: ", Health);
}

void cCreatureInst::Heal(int amount) {
    cCardBattle& battle = Battle();
    const bool allowed = manager().Condition_CanCreatureHeal(*this);
    // Limited to what is missing: with 4 of 6 health, healing 5 gives 2. Only this part reaches
    // the statistics.
    amount = std::min(amount, MaxHealth() - Health);
    if (!IsAlive) return;
    if (!allowed) return battle.Log(cQuorvansLog::FILTER_HERO_INFO, "Creature ", DefId, " cannot gain life.  Something is blocking it.");
    if (amount <= 0) return;
    if (battle.Screen()) DamageTakenToDisplay.push_back({-amount, HEAL});
    battle.Log(cQuorvansLog::FILTER_CREATURE_ATTACKS, "Creature ", DefId, " healing for ", amount, ".  OldHealth: ", Health, " NewHealth: ", Health + amount);
    Health += amount;
    cPlayer& player = battle.Player(Team);
    player.StatTotalCreaturesHealAmount += amount;
    player.StatTotalCreaturesHealAmountThisTurn += amount;
}

// ------------------------------------------------------------------ death
void cCreatureInst::CreatureAbilityDeathEffect(bool allowed) {
    // The flag holds back only the abilities. The death is counted either way.
    if (allowed) {
        if (const int blessing = AbilityValue(BLESSED); blessing > 0) HealHero(blessing, Team);
        if (const int curse = AbilityValue(CURSED); curse > 0) manager().Execute(cCommandHeroDamage{nullptr, curse, UNAVOIDABLE, Team});
        if (const int mana = AbilityValue(MANACYCLE); mana > 0) AddMana(mana, Team);
        // Charges are added one at a time, so RECYCLE 3 makes three separate calls.
        for (int charges = AbilityValue(RECYCLE); charges > 0; --charges) AddRandomCharge(1, Team);
    }
    cCardBattle& battle = Battle();
    ++battle.Player(Team).StatTotalCreaturesDied;
    ++battle.Player(Team).StatCreaturesDiedThisTurn;
    if (Team != cBattleMgr::MY_TEAM && battle.CurrentAttackingTeam == cBattleMgr::MY_TEAM)
        countHeroStars(battle, HERO_SPECIFIC_TYPE_KILL_ENEMY_CREATURE_HAVING_ABILITY, [&](const cJson& params) {
            return AbilityValue(abilityFromText(toUpper(asText(member(params, "Value"))))) > 0;
        });
}

void cCreatureInst::CreateCorpse(int reassembleValue) {
    // Without a value above 0 there is neither an entry in the discard pile nor a new creature.
    if (reassembleValue <= 0) return;
    if (!Card->Token) Battle().Player(Team).DiscardPile.push_back(DefId);
    // Takes this creature's place in the slot. The command's defaults apply, so no entry effect
    // runs, but the arrival is announced as that of a living creature.
    manager().Execute(cCommandSlotPutCreatureInSlot{.CreatureDefId = cConstants::REASSEMBLE_CARD_ID, .At = Here(), .ReassembleValue = reassembleValue});
}
