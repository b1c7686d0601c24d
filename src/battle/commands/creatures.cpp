#include "commands/creatures.h"
#include "cBattleMgr.h"
#include "commands/slots.h"
#include "eHeroStatistics.h"

// One of the creatures that are meant where the area is random, else all of them.
static std::vector<cCreatureSlotInst*> chooseTargets(cCardBattle& battle, const cTargets& targets, const cRuleObject* source = nullptr) {
    std::vector<cCreatureSlotInst*> slots = GetLivingTargets(battle, targets, source);
    const bool isRandom = targets.Area == RANDOMFROMTEAM || targets.Area == RANDOMALL || targets.Area == RANDOMOTHERCREATURE;
    if (!isRandom || slots.empty()) return slots;
    const int picked{manager().GetRandomIntegerInRange(0, int(slots.size()) - 1)};
    return {slots[std::size_t(picked)]};
}

void cCommandCreatureAddBuff::Execute(cCardBattle& battle) const {
    const std::vector<cCreatureSlotInst*> slots = chooseTargets(battle, Targets, Source);
    if (slots.empty()) return logNoHit(battle, Source);
    for (const cCreatureSlotInst* slot : slots)
        if (cCreatureInst* creature = slot->Creature())  // an earlier buff may have taken it away
            for (const cAbilityBuffInst& buff : MakeBuffs(*creature)) creature->AddBuff(buff);
}

// ------------------------------------------------------------------ abilities leave and move
static std::vector<eAbilities> drawAbilities(const cCreatureInst& creature, int count) {
    std::vector<eAbilities> left = GetPositiveAbilities(creature), drawn;
    while (int(drawn.size()) < count && !left.empty()) {
        const int picked{manager().GetRandomIntegerInRange(0, int(left.size()) - 1)};
        drawn.push_back(left[std::size_t(picked)]);
        left.erase(left.begin() + picked);
    }
    return drawn;
}

std::vector<cAbilityBuffInst> cCommandCreatureRemoveAbilities::Execute(cCardBattle& battle) const {
    std::vector<cAbilityBuffInst> removed;
    const auto cancel = [&](cCreatureInst& creature) {
        const bool isRandom = Ability == eAbilities::NO_ABILITY;
        removed.clear();
        for (eAbilities name : isRandom ? drawAbilities(creature, Count) : std::vector{Ability}) {
            removed.push_back({name, -std::max(0, creature.AbilityValue(name))});
            if (name == HASTE && creature.TurnEntered == battle.CurrentTurnNumber) creature.HasSummoningSickness = true;
        }
        return removed;
    };
    manager().Execute(cCommandCreatureAddBuff{cancel, Targets, Source});
    return removed;
}

int cCommandCreatureStealAbility::Execute(cCardBattle& battle) const {
    using cAbilityValuePairs = std::vector<std::pair<eAbilities, int>>;
    const auto abilitiesOf = [](const cCreatureInst& creature) {
        cAbilityValuePairs pairs;
        for (eAbilities name : GetPositiveAbilities(creature)) pairs.emplace_back(name, creature.AbilityValue(name));
        return pairs;
    };
    if (To.Team == eTeam::None || To.Slot == -1 || (From.Slot != -1 && From.Team == eTeam::None))
        throw cGameError("Error, feature not implemented: StealAbility, TargetTeam:" + std::to_string(int(From.Team)) + " TargetSlotNum:" + std::to_string(From.Slot)
                         + " GiveToTeam:" + std::to_string(int(To.Team)) + " GiveToSlotNum:" + std::to_string(To.Slot));
    cCreatureInst* victim = nullptr;
    if (From.Slot != -1) {
        victim = battle.Slot(From).Creature();
    } else {
        std::vector<cCreatureInst*> able;
        for (const cCreatureSlotInst& slot : battle.CreatureSlotMgr.GetTeamSlots(From.Team))
            if (slot.At != To && slot.HasLiving() && !GetPositiveAbilities(*slot.Creature()).empty()) able.push_back(slot.Creature());
        if (able.empty()) return 0;
        const int picked{manager().GetRandomIntegerInRange(0, int(able.size()) - 1)};
        victim = able[std::size_t(picked)];
    }
    if (!victim) return 0;
    const cAbilityValuePairs pairs = abilitiesOf(*victim);
    const int moved = Count == -1 ? int(pairs.size()) : std::min(Count, int(pairs.size()));
    for (int i = 0; i < moved; ++i) {
        int picked = i;
        if (Count != -1) picked = int(manager().GetRandomIntegerInRange(0, int(pairs.size()) - 1));     // the same one may come twice
        const auto [name, value] = pairs[std::size_t(picked)];
        victim->AddBuff({name, -value});
        if (cCreatureInst* receiver = battle.Slot(To).Creature()) receiver->AddBuff({name, value});
    }
    return moved;
}

// ------------------------------------------------------------------ health and attack
void cCommandCreatureLosesHealth::Execute(cCardBattle& battle) const {
    const cCreatureSlotInst& slot = battle.Slot(At);
    if (!slot.HasLiving()) return;
    if (slot.Creature()->Health <= Amount)
        manager().Execute(cCommandSlotDamageTarget{.Source = Source, .Amount = Amount, .DamageType = UNAVOIDABLE, .Targets = At});
    else
        manager().Execute(cCommandCreatureAddBuff{[this](cCreatureInst& creature) {
            return std::vector{cAbilityBuffInst{.Ability = HEALTH, .Amount = -Amount, .SourceTeam = creature.Team}};
        }, At, Source});
}

// What had changed its attack goes into its new health, and what had changed its health is gone.
static void switchAttackAndHealth(cCreatureInst& creature) {
    int health = creature.BaseAttack;
    std::erase_if(creature.StatusEffects, [&](const cAbilityBuffInst& stack) {
        health += stack.Ability == ATTACKUP ? 1 : stack.Ability == WEAKENED ? -1 : 0;
        return stack.Ability == ATTACKUP || stack.Ability == WEAKENED;
    });
    std::erase_if(creature.Buffs, [&](const cAbilityBuffInst& buff) {
        if (buff.Ability == ATTACK) health += buff.Amount;
        return buff.Ability == ATTACK || buff.Ability == HEALTH;
    });
    creature.BaseAttack = creature.Health;
    creature.BaseHealth = creature.Health = health;
    creature.RecalculateAttackAndHealthModifiers();
}

void cCommandCreatureSwitchAttackAndHealth::Execute(cCardBattle& battle) const {
    const std::vector<cCreatureSlotInst*> slots = chooseTargets(battle, Targets);
    if (slots.empty()) logNoHit(battle, Source);
    for (const cCreatureSlotInst* slot : slots) switchAttackAndHealth(*slot->Creature());
}

void cCommandCreatureHeal::Execute(cCardBattle& battle) const {
    const auto log = [&](const auto&... parts) { battle.Log(cQuorvansLog::FILTER_CREATURE_ABILITIES, "Source ", Source ? Source->DefId : -1, parts...); };
    bool hasHealed = false;
    for (const cCreatureSlotInst* slot : GetCreatureTargetsArray(battle, Targets)) {
        cCreatureInst* const creature = slot->Creature();
        if (!creature || !contains(Targets.Only, creature->Quorvan)) continue;      // corpses too, which it cannot help
        const int amount = Amount == -1 ? creature->MaxHealth() - creature->Health : Amount;
        battle.CountHeroStat(Targets.At.Team, eHeroStatistics::AMOUNT_HEALED, amount);
        creature->Heal(amount);
        log(" healing ", amount, " life to creature ", creature->DefId);
        hasHealed = true;
    }
    if (!hasHealed) log(" did not heal anything.");
}

// ------------------------------------------------------------------ the rest
void cCommandCreatureCheckKilledCreature::Execute(cCardBattle&) const {
    const bool wasTargetKilled = Target.Health <= 0, wasInstigatorKilled = Instigator.Health <= 0;
    if (CheckInstigator && wasTargetKilled) Instigator.Effect_ThisKilledCreature(Target);
    if (CheckTarget && wasInstigatorKilled) Target.Effect_ThisKilledCreature(Instigator);
}

int cCommandCreatureRemoveStatusEffects::Execute(cCardBattle& battle) const {
    int kinds = 0;
    for (const cCreatureSlotInst* slot : chooseTargets(battle, Targets))
        if (cCreatureInst* creature = slot->Creature()) kinds += creature->RemoveStatusEffects(Count, Names);
    battle.CheckState();
    return kinds;
}
