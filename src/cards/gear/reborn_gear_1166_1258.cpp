#include "shapes.h"

namespace {

// Plain creatures are stronger, and nobody's entry has an effect, gear included.
RULE_CLASS(cGearInst1166, cGearInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override { return (name == ATTACK || name == HEALTH) && creature.Card->Description.empty() ? 1 : 0; }
    bool Condition_CanEnterEffectsHappen(const cCardDef& card, eTeam) const override { return card.CardType != eCardType::CREATURE && card.CardType != eCardType::GEAR; }
};

// Destroys the cheapest thing in play every turn, whoever it belongs to.
RULE_CLASS(cGearInst1172, cTurnGear) {
    void Act() override {
        int best = 99;
        const cCreatureInst* creature = nullptr;
        const cGearInst* gear = nullptr;
        const auto isChosen = [&](int cost) {
            if (cost > best) return false;
            if (cost == best) {
                const int tie{Random(0, 1)};
                if (tie == 0) return false;
            }
            best = cost;
            return true;
        };
        for (eTeam team : TEAMS) {
            for (const cCreatureInst* each : Living(team))
                if (isChosen(each->ManaCost)) creature = each, gear = nullptr;
            for (const cGearInst* each : gearOf(team, [&](const cGearInst& other) { return other.InstId != InstId; }))
                if (isChosen(each->ManaCost)) gear = each, creature = nullptr;
        }
        if (creature) HitSlots(1, DESTROY, creature->Here());
        if (gear) DestroyGear(*gear);
    }
};

// Its side's creatures have something more.
template<eAbilities Gift> struct cBanner : cGearInst {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override { return name == Gift && creature.Team == Own() ? 1 : 0; }
};
RULE_CLASS(cGearInst1173, cBanner<PURESOUL>) {};
RULE_CLASS(cGearInst1244, cBanner<ALLEGIANT>) {};

// A potion for the worst case.
RULE_CLASS(cGearInst1181, cTurnGear) {
    void Act() override {
        if (Battle().Hero(Own()).Health > 8) return;
        DestroyMyself();
        HealHero(6, Own());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cGearInst1186, cReviver) {};

RULE_CLASS(cGearInst1193, cTurnGear) {
    void Act() override {
        DestroyMyself();
        AddMana(4, Own());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cGearInst1197, cGearInst) {
    void Trigger_HeroTakingDamage(cHeroInst& hero, cDamageData& damage) override { if (hero.Team == Own() && damage.Type == MAGICAL && damage.Amount > 0) --damage.Amount; }
};

// The death of an alchemical creature does another one good.
RULE_CLASS(cGearInst1202, cGearInst) {
    void Trigger_CreatureDeath(cCreatureInst& creature, cSlotPos at) override {
        if (at.Team != Own() || creature.Quorvan != ALCHEMY) return;
        Give({{ATTACKUP, 1}, {RECYCLE, 1}}, {RANDOMFROMTEAM, Own()});
        NotifyUsedTurnEffect();
    }
};

// Enemy creatures hurt themselves as they enter.
RULE_CLASS(cGearInst1209, cGearInst) {
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos at) override {
        if (at.Team != Own()) manager().Execute(cCommandSlotDamageTarget{.Source = &creature, .Amount = 1, .DamageType = PHYSICAL, .Targets = at});
    }
};

// Takes a health and a keyword from an enemy creature every turn, and gives its own side as much.
RULE_CLASS(cGearInst1214, cTurnGear) {
    void Effect_ThisEnter() override { Act(); }
    void Act() override {
        if (const cCreatureInst* victim = PickOne(Living(Enemy()))) Drain(*victim);
        NotifyUsedTurnEffect();
    }
    void Drain(const cCreatureInst& victim) {
        const int health = victim.Health;
        const bool isGifted = !GetPositiveAbilities(victim).empty();
        HitSlots(1, PHYSICAL, victim.Here());
        if (victim.Health < health) Give({{HEALTH, 1}}, {RANDOMFROMTEAM, Own()});
        if (!isGifted) return;
        manager().Execute(cCommandCreatureRemoveAbilities{.Ability = NO_ABILITY, .Targets = victim.Here(), .Source = this});
        giveRandomKeyword(*this, {RANDOMFROMTEAM, Own()});
    }
};

// Its side shoots from afar, every turn at something that flies.
RULE_CLASS(cGearInst1215, cTurnGear) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override { return name == RANGED && creature.Team == Own() ? 1 : 0; }
    void Act() override {
        if (Count(Enemy()) == 0 || Count(Own()) == 0) return;
        std::vector<cSlotPos> flying;                    // corpses too: they are not hit
        for (const cCreatureSlotInst& slot : Battle().CreatureSlotMgr.GetTeamSlots(Enemy()))
            if (slot.Creature() && !isGrounded(*slot.Creature())) flying.push_back(slot.At);
        const auto target = PickOne(flying);
        if (!target) return;
        HitSlots(1, PHYSICAL, *target);
        NotifyUsedTurnEffect();
    }
};

// A trap for the next enemy creature.
RULE_CLASS(cGearInst1223, cGearInst) {
    void Trigger_CreatureEntered(cCreatureInst&, cSlotPos at) override {
        if (at.Team == Own()) return;
        DestroyMyself();
        HitSlots(3, MAGICAL, at);
    }
};

RULE_CLASS(cGearInst1229, cGearInst) {
    void Trigger_CreatureDealtBattleDamageToHero(cCreatureInst& attacker, cHeroInst& hero, cDamageData&) override {
        if (attacker.Team != Own() || hero.Team == Own() || !attacker.Card->HasSubtype("vampire")) return;
        Give({{ATTACKUP, 1}, {HEALTH, 1}}, attacker.Here());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cGearInst1258, cShieldGear<PHYSICAL>) { cGearInst1258() : cShieldGear(3) {} };

}
CLASS_TABLE(reborn_gear_1166_1258)
