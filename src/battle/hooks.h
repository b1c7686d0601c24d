// Every hook that a battle broadcasts, declared once: kind, name, parameters, the same as arguments.
//
// A condition answers whether it allows something, a modifier what it adds; neither changes anything. Triggers tell
// that something happened or is about to, and may change the damage or the buff that they are handed. Corpses hear
// every hook too.
#pragma once

#define BATTLE_HOOKS(HOOK) \
    HOOK(Condition, CanCreatureAttack,                (const cCreatureSlotInst& slot),                               (slot)) \
    HOOK(Condition, CanCreatureBeBlocked,             (const cCreatureInst& attacker, const cCreatureInst& blocker), (attacker, blocker)) \
    HOOK(Condition, CanCreatureBeDestroyed,           (const cCreatureInst& creature),                               (creature)) \
    HOOK(Condition, CanCreatureBeMoved,               (const cCreatureSlotInst& slot),                               (slot)) \
    HOOK(Condition, CanCreatureBeStolen,              (const cCreatureSlotInst& slot),                               (slot)) \
    HOOK(Condition, CanCreatureBeTargeted,            (const cCreatureSlotInst& slot, const cRuleObject* source),    (slot, source)) \
    HOOK(Condition, CanCreatureBlock,                 (const cCreatureInst& blocker, const cCreatureInst& attacker), (blocker, attacker)) \
    HOOK(Condition, CanCreatureDefend,                (const cCreatureSlotInst& slot),                               (slot)) \
    HOOK(Condition, CanCreatureHeal,                  (const cCreatureInst& creature),                               (creature)) \
    HOOK(Condition, ShouldCreatureBeSlowedWhenMoving, (const cCreatureInst& creature),                               (creature)) \
    HOOK(Condition, CanGearBeDestroyed,               (const cGearInst& gear),                                       (gear)) \
    HOOK(Condition, CanGearBeStolen,                  (const cGearInst& gear),                                       (gear)) \
    HOOK(Condition, CanGearBeTargeted,                (const cGearInst& gear),                                       (gear)) \
    HOOK(Condition, CanPlayAnotherCard,               (const cCardDef& card, eTeam team),                            (card, team)) \
    HOOK(Condition, CanLeaveCorpse,                   (),                                                            ()) \
    HOOK(Condition, CanHeroAbilityBeUsed,             (const cHeroAbility& ability),                                 (ability)) \
    HOOK(Condition, CanHeroBeTargeted,                (eTeam team),                                                  (team)) \
    HOOK(Condition, CanHeroDie,                       (const cHeroInst& hero),                                       (hero)) \
    HOOK(Condition, CanHeroGainCharges,               (eTeam team),                                                  (team)) \
    HOOK(Condition, CanHeroGainChargesEffect,         (eTeam team),                                                  (team)) \
    HOOK(Condition, CanHeroLoseCharges,               (eTeam team),                                                  (team)) \
    HOOK(Condition, CanHeroHeal,                      (eTeam team),                                                  (team)) \
    HOOK(Condition, CanDeathEffectsHappen,            (const cCardDef& card, eTeam team),                            (card, team)) \
    HOOK(Condition, CanEnterEffectsHappen,            (const cCardDef& card, eTeam team),                            (card, team)) \
    HOOK(Condition, CanStartTurnEffectsHappen,        (const cCardDef& card, eTeam team),                            (card, team)) \
    HOOK(Modifier,  CardCost,                         (const cCardDef& card, eTeam team),                            (card, team)) \
    HOOK(Modifier,  CreatureAbility,                  (const cCreatureInst& creature, eAbilities name),              (creature, name)) \
    HOOK(Modifier,  ExtraCorpseTurns,                 (),                                                            ()) \
    HOOK(Trigger,   CreatureAbilityBeingAdded,        (cCreatureInst& creature, cAbilityBuffInst& buff),             (creature, buff)) \
    HOOK(Trigger,   CreatureAttacking,                (cCreatureInst& creature, cSlotPos at),                        (creature, at)) \
    HOOK(Trigger,   CreatureDealtBattleDamageToHero,  (cCreatureInst& attacker, cHeroInst& hero, cDamageData& damage), (attacker, hero, damage)) \
    HOOK(Trigger,   CreatureDealtBattleDamageToCreature, (cCreatureInst& attacker, cCreatureInst& target, cDamageData& damage), (attacker, target, damage)) \
    HOOK(Trigger,   CreatureDeath,                    (cCreatureInst& creature, cSlotPos at),                        (creature, at)) \
    HOOK(Trigger,   CreatureEntered,                  (cCreatureInst& creature, cSlotPos at),                        (creature, at)) \
    HOOK(Trigger,   CreatureMovedByPlayer,            (cCreatureInst& creature),                                     (creature)) \
    HOOK(Trigger,   CreatureSetToDefend,              (cCreatureInst& creature),                                     (creature)) \
    HOOK(Trigger,   CreatureTargeted,                 (cCreatureInst& creature, const cRuleObject* source),          (creature, source)) \
    HOOK(Trigger,   PlayerBanishedFromHand,           (eTeam team, const cCardDef& card),                            (team, card)) \
    HOOK(Trigger,   PlayerCardDrawn,                  (eTeam team),                                                  (team)) \
    HOOK(Trigger,   PlayerDiscard,                    (eTeam team, const cCardDef& card),                            (team, card)) \
    HOOK(Trigger,   PlayerMill,                       (eTeam team, const std::vector<const cCardDef*>& cards),       (team, cards)) \
    HOOK(Trigger,   PlayerPlayedCard,                 (const cCardDef& card, eTeam team),                            (card, team)) \
    HOOK(Trigger,   PlayerPlayedNumCardsFromQuorvan,  (eTeam team, int count, const cCardDef& card),                 (team, count, card)) \
    HOOK(Trigger,   GearDeath,                        (cGearInst& gear),                                             (gear)) \
    HOOK(Trigger,   GearEntered,                      (cGearInst& gear),                                             (gear)) \
    HOOK(Trigger,   HeroAbilityUsed,                  (cHeroInst& hero, cHeroAbility& ability),                      (hero, ability)) \
    HOOK(Trigger,   HeroHealing,                      (cHeroInst& hero, cDamageData& heal),                          (hero, heal)) \
    HOOK(Trigger,   HeroTakingDamage,                 (cHeroInst& hero, cDamageData& damage),                        (hero, damage)) \
    HOOK(Trigger,   HeroWasDealtDamage,               (cHeroInst& hero, cDamageData& damage),                        (hero, damage)) \
    HOOK(Trigger,   HeroWasHealed,                    (cHeroInst& hero, cDamageData& heal),                          (hero, heal)) \
    HOOK(Effect,    ThisStartTurn,                    (eTeam team, double turn),                                     (team, turn)) \
    HOOK(Effect,    ThisEndTurn,                      (eTeam team, double turn),                                     (team, turn))
