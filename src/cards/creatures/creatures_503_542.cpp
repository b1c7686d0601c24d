#include "shapes.h"

namespace {

// Shuffles up to ten discarded cards into the deck again.
RULE_CLASS(cCreatureInst503, cCreatureInst) {
    void Effect_ThisEnter() override {
        for (int card : manager().Execute(cCommandPlayerSearchDiscardForCard{.Team = Own(), .Banish = true, .Limit = 10}))
            manager().Execute(cCommandPlayerAddCardToDeck{card, Own(), POSITION_RANDOM});
        NotifyUsedTurnEffect();
    }
};

// Nobody can aim at it. Once twenty cards are discarded, it comes into its own.
RULE_CLASS(cCreatureInst505, cCreatureInst) {
    bool Condition_CanCreatureBeTargeted(const cCreatureSlotInst& slot, const cRuleObject*) const override { return !Holds(slot); }
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        if (!creature.IsAlive || !IsMe(creature) || !contains(setOf({ATTACK, HEALTH, HASTE, TRAMPLE}), name)) return 0;
        if (Battle().Player(Own()).DiscardPile.size() + Battle().Player(Enemy()).DiscardPile.size() < 20) return 0;
        return name == ATTACK || name == HEALTH ? 3 : 1;
    }
};

// Rises from its corpse at the price of five discarded cards.
RULE_CLASS(cCreatureInst516, cCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double) override {
        if (team != Own() || IsAlive || Battle().Player(Own()).DiscardPile.size() < 5) return;
        Summon(DefId, Here(), true);
        BanishFromDiscardPile(5, Own());
    }
};

RULE_CLASS(cCreatureInst517, cCreatureInst) {
    void Effect_ThisCreatureDealtBattleDamageToHero(cHeroInst&, cDamageData&) override { GiveTo(*this, {{ATTACKUP, 1}}); }
};

RULE_CLASS(cCreatureInst518, cCreatureInst) {
    cCreatureInst518() { AlwaysPlayOpposed = true; }
    void Effect_ThisEnter() override {
        cCreatureInst* const opposed = LivingAt(Opposed());
        if (!opposed) return;
        GiveTo(*opposed, {{CURSED, 3}});
        NotifyUsedTurnEffect();
    }
};

// Calls everybody out of defence, and keeps them there.
RULE_CLASS(cCreatureInst519, cCreatureInst) {
    bool Condition_CanCreatureDefend(const cCreatureSlotInst&) const override { return !IsAlive; }
    void Effect_ThisEnter() override { for (cCreatureInst* creature : Living(eTeam::None)) creature->SetToDefend = false; }
};

RULE_CLASS(cCreatureInst520, cCreatureInst) {
    void Effect_ThisDeath() override { Give({{ATTACKUP, 1}, {BLESSED, 1}}, {ALLOTHER, Own()}); }
};

// A hero that it hurts loses as many cards as health.
RULE_CLASS(cCreatureInst521, cCreatureInst) {
    void Trigger_HeroWasDealtDamage(cHeroInst& hero, cDamageData& damage) override {
        if (!IsAlive || !isFrom(damage, *this)) return;
        Mill(damage.Amount, hero.Team);
        NotifyUsedTurnEffect();
    }
};

// Lives on the damage that it deals.
RULE_CLASS(cCreatureInst524, cCreatureInst) {
    void Effect_ThisCreatureDealtBattleDamageToCreature(cCreatureInst&, cDamageData& damage) override { Heal(damage.Amount); }
    void Effect_ThisCreatureDealtBattleDamageToHero(cHeroInst&, cDamageData& damage) override { Heal(damage.Amount); }
};

// Wild in every second turn, and looks it.
RULE_CLASS(cCreatureInst525, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        if (!creature.IsAlive || !IsMe(creature) || !IsWild()) return 0;
        return name == ATTACK ? 2 : name == HASTE || name == TRAMPLE ? 1 : 0;
    }
    std::string GetDisplayState() const override { return IsWild() ? "b" : ""; }
    bool IsWild() const {
        const int turn = int(Battle().CurrentTurnNumber);
        return turn != 0 && turn % 2 == 0;
    }
};

RULE_CLASS(cCreatureInst526, cCreatureInst) {};

// Every creature of its side that falls to dust brings a mana, and so does its own fall.
RULE_CLASS(cCreatureInst530, cCreatureInst) {
    void Trigger_CreatureDeath(cCreatureInst& creature, cSlotPos at) override {
        if (!IsAlive || !AnotherOfMyTeam(creature, at) || creature.AbilityValue(DUST) <= 0) return;
        AddMana(1, Own());
        NotifyUsedTurnEffect();
    }
    void Effect_ThisDeath() override { if (AbilityValue(DUST) > 0) AddMana(1, Own()); }
};

// Takes a mana from the enemy, and slows whoever stands opposite when it is hurt: twice in the enemy's turn.
RULE_CLASS(cCreatureInst532, cCreatureInst) {
    void Effect_ThisEnter() override {
        AddMana(-1, Enemy());
        NotifyUsedTurnEffect();
    }
    void Effect_ThisTakingDamage(cDamageData& damage) override {
        if (damage.Amount <= 0 || !IsAlive) return;
        Give({{SLOW, 1}}, Opposed());
        NotifyUsedTurnEffect();
    }
    void Trigger_CreatureDealtBattleDamageToCreature(cCreatureInst&, cCreatureInst& target, cDamageData& damage) override {
        if (IsMe(target) && damage.Amount > 0 && Battle().CurrentAttackingTeam != Own()) Give({{SLOW, 1}}, Opposed());
    }
};

// The dwarves of its side start throwing things about.
RULE_CLASS(cCreatureInst533, cCreatureInst) {
    void Effect_ThisEnter() override {
        eachLiving(Own(), [](const cCreatureInst& each) {
            if (each.HasSubtype("dwarf"))
                manager().Execute(cCommandSlotDamageTarget{.Source = &each, .Amount = 1, .DamageType = PHYSICAL, .Targets = {RANDOMOTHERCREATURE}});
        });
    }
};

// Gains a random keyword for each construct of its side.
RULE_CLASS(cCreatureInst534, cCreatureInst) {
    void Effect_ThisEnter() override { for (int i = Count(Own(), "construct"); i > 0; --i) giveRandomKeyword(*this, Here()); }
};

RULE_CLASS(cCreatureInst535, cCreatureInst) {
    void Effect_ThisEnter() override {
        for (const cCreatureInst* dwarf : Living(Own(), [&](const cCreatureInst& each) { return !IsMe(each) && each.HasSubtype("dwarf"); })) {
            Give({{ATTACKUP, 1}, {HEALTH, 1}, {VOLATILE, 1}}, dwarf->Here());
            NotifyUsedTurnEffect();
        }
    }
};

RULE_CLASS(cCreatureInst536, cCreatureInst) {
    void Effect_ThisDeath() override { for (int i = 0; i < 3; ++i) AddRandomCharge(1, Own()); }
};

RULE_CLASS(cCreatureInst537, cCreatureInst) {
    void Effect_ThisEnter() override { for (int i = Count(Own(), setOf({ALCHEMY})); i > 0; --i) AddRandomCharge(1, Own()); }
};

RULE_CLASS(cCreatureInst538, cCreatureInst) {
    void Effect_ThisEnter() override {
        const auto workers = Living(Own(), [&](const cCreatureInst& each) { return !IsMe(each) && (each.HasSubtype("dwarf") || each.HasSubtype("construct")); });
        if (!workers.empty()) Give({{ATTACKUP, int(workers.size())}}, Here());
    }
};

// Whoever enters and is no dwarf hurts itself.
RULE_CLASS(cCreatureInst539, cCreatureInst) {
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos at) override {
        if (!IsAlive || creature.HasSubtype("dwarf")) return;
        manager().Execute(cCommandSlotDamageTarget{.Source = &creature, .Amount = 2, .DamageType = PHYSICAL, .Targets = at});
        NotifyUsedTurnEffect();
    }
};

// Nothing holds it back, but each attack costs it 1 health.
RULE_CLASS(cCreatureInst541, cCreatureInst) {
    bool Condition_CanCreatureDefend(const cCreatureSlotInst& slot) const override { return !Holds(slot); }
    void Trigger_CreatureAttacking(cCreatureInst& creature, cSlotPos) override {
        if (!IsMe(creature)) return;
        manager().Execute(cCommandSlotDamageTarget{.Source = this, .Amount = 1, .DamageType = PHYSICAL, .Targets = Here(), .Piercing = true});
        NotifyUsedTurnEffect();
    }
    bool Condition_ShouldCreatureBeSlowedWhenMoving(const cCreatureInst& creature) const override { return !IsMe(creature); }
    void Trigger_CreatureAbilityBeingAdded(cCreatureInst& creature, cAbilityBuffInst& buff) override {
        if (IsMe(creature) && (buff.Ability == SLOW || buff.Ability == PACIFIED)) buff.Amount = 0;
    }
};

// Its attack sets off all gear, on both sides, as if a turn had started.
RULE_CLASS(cCreatureInst542, cCreatureInst) {
    void Trigger_CreatureAttacking(cCreatureInst& creature, cSlotPos) override {
        if (!IsMe(creature)) return;
        NotifyUsedTurnEffect();
        for (eTeam team : TEAMS) {
            const auto& gear = Battle().GearMgr.GetAllGearForTeam(team);
            for (std::size_t i = 0; i < gear.size(); ++i) gear[i]->Effect_ThisStartTurn(team, Battle().CurrentTurnNumber);
        }
    }
};

}
CLASS_TABLE(creatures_503_542)
