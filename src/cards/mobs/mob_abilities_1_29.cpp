#include "shapes.h"

namespace {

template<int Amount, eDamageTypes Type, eTargetTeam Side = ENEMY> struct cStrike : cTargetedAbility<CREATURE, Side, ENEMY> {
    void UseAbilityCreatureTarget(cSlotPos at) override {
        this->HitSlots(Amount, Type, at);
        this->NotifyAbilityUsed();
    }
};
RULE_CLASS(cMobAbility_1, cStrike<1, MAGICAL>) {};
RULE_CLASS(cMobAbility_2, cStrike<2, MAGICAL>) {};
RULE_CLASS(cMobAbility_6, cStrike<2, UNAVOIDABLE, EITHER>) {};
RULE_CLASS(cMobAbility_18, cStrike<1, PHYSICAL>) {};
RULE_CLASS(cMobAbility_19, cStrike<2, PHYSICAL>) {};
RULE_CLASS(cMobAbility_20, cStrike<3, PHYSICAL>) {};

template<int Amount, eDamageTypes Type> struct cStorm : cUntargetedAbility {
    void UseAbilityNoTarget() override {
        HitSlots(Amount, Type, {TEAM, Enemy()});
        NotifyAbilityUsed();
    }
};
RULE_CLASS(cMobAbility_4, cStorm<3, MAGICAL>) {};
RULE_CLASS(cMobAbility_13, cStorm<2, MAGICAL>) {};
RULE_CLASS(cMobAbility_24, cStorm<2, PHYSICAL>) {};

// The next own creature of this turn is fast.
RULE_CLASS(cMobAbility_3, cArmedAbility) {
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos) override {
        if (!mIsActive || creature.Team != Own()) return;
        mIsActive = false;
        GiveTo(creature, {{HASTE, 1}});
    }
};

RULE_CLASS(cMobAbility_5, cTargetedAbility<CORPSE>) {
    void UseAbilityCorpseTarget(cSlotPos at) override {
        RemoveCorpse(at);
        HealHero(2, Own());
        NotifyAbilityUsed();
    }
};

RULE_CLASS(cMobAbility_7, cUntargetedAbility) {
    void UseAbilityNoTarget() override {
        HitHero(1, MAGICAL, Enemy());
        NotifyAbilityUsed();
    }
};

// Whoever enters cheers a companion on for this turn.
RULE_CLASS(cMobAbility_8, cHeroAbilityPassive) {
    void Trigger_CreatureEntered(cCreatureInst&, cSlotPos at) override {
        if (!MayBeUsed() || at.Team != Own() || Count(Own()) <= 1) return;
        auto companions = Living(Own(), [&](const cCreatureInst& creature) { return creature.SlotNum != at.Slot; });
        cCreatureInst* const chosen = PickOne(companions);
        if (!chosen) return;
        GiveTo(*chosen, {{ATTACKUP, 1, 1}});
        NotifyAbilityUsed();
    }
};

RULE_CLASS(cMobAbility_9, cHeroAbilityPassive) {
    void Trigger_CreatureEntered(cCreatureInst&, cSlotPos at) override {
        if (!MayBeUsed() || at.Team != Own()) return;
        HitSlots(1, MAGICAL, {RANDOMCREATUREORHEROFROMTEAM, Enemy()});
        NotifyAbilityUsed();
    }
};

RULE_CLASS(cMobAbility_10, cHeroAbilityPassive) {
    void Trigger_CreatureEntered(cCreatureInst&, cSlotPos at) override {
        if (!MayBeUsed() || at.Team != Own()) return;
        AddMana(-1, Enemy());
        NotifyAbilityUsed();
    }
};
RULE_CLASS(cMobAbility_11, cHeroAbilityPassive) {
    void Effect_ThisStartTurn(eTeam team, double) override {
        if (!MayBeUsed() || team != Own()) return;
        AddMana(-1, Enemy());
        NotifyAbilityUsed();
    }
};

RULE_CLASS(cMobAbility_12, cTargetedAbility<CREATURE, EITHER, ENEMY>) {
    void UseAbilityCreatureTarget(cSlotPos at) override {
        HitSlots(1, MAGICAL, at);
        if (cCreatureInst* const creature = LivingAt(at)) GiveTo(*creature, {{SLOW, 1}});
        NotifyAbilityUsed();
    }
};

RULE_CLASS(cMobAbility_14, cGivingAbility<FRIENDLY, cGift{FLYING}, cGift{DUST}>) {};
RULE_CLASS(cMobAbility_15, cTargetedAbility<CREATURE, EITHER, FRIENDLY>) {
    void UseAbilityCreatureTarget(cSlotPos at) override {
        GiveTo(*LivingAt(at), {{FLYING, 1}, {DUST, 1}});
        AddMana(1, Own());
        NotifyAbilityUsed();
    }
};

// Lives on the enemy's spells.
template<int Health> struct cSpellEater : cHeroAbilityPassive {
    void Trigger_PlayerPlayedCard(const cCardDef& card, eTeam team) override {
        if (!MayBeUsed() || team != Enemy() || card.CardType != eCardType::SPELL) return;
        AddMana(1, Own());
        if (Health > 0) HealHero(Health, Own());
        NotifyAbilityUsed();
    }
};
RULE_CLASS(cMobAbility_16, cSpellEater<0>) {};
RULE_CLASS(cMobAbility_17, cSpellEater<1>) {};

RULE_CLASS(cMobAbility_21, cUntargetedAbility) {
    void UseAbilityNoTarget() override {
        manager().Execute(cCommandGearCreate{.DefId = 527, .Team = Own()});
        NotifyAbilityUsed();
    }
};

// No blow takes more than 1 health from the hero.
RULE_CLASS(cMobAbility_22, cHeroAbilityPassive) {
    void Trigger_HeroTakingDamage(cHeroInst& hero, cDamageData& damage) override {
        if (MayBeUsed() && hero.Team == Own() && damage.Type == PHYSICAL) damage.Amount = std::min(damage.Amount, 1);
    }
};

RULE_CLASS(cMobAbility_23, cGivingAbility<FRIENDLY, cGift{ARMOR}>) {};
RULE_CLASS(cMobAbility_25, cGivingAbility<FRIENDLY, cGift{ATTACKUP}>) {};
RULE_CLASS(cMobAbility_26, cGivingAbility<FRIENDLY, cGift{ATTACKUP}, cGift{FLYING}>) {};
RULE_CLASS(cMobAbility_27, cGivingAbility<FRIENDLY, cGift{ATTACKUP, 2}, cGift{FLYING}>) {};
RULE_CLASS(cMobAbility_28, cGivingAbility<FRIENDLY, cGift{ATTACKUP, 3}, cGift{FLYING}>) {};

RULE_CLASS(cMobAbility_29, cTargetedAbility<CREATURE, EITHER, ENEMY>) {
    void UseAbilityCreatureTarget(cSlotPos at) override {
        HitSlots(halfOf(StatAt(at, HEALTH)), MAGICAL, at);
        NotifyAbilityUsed();
    }
};

}
CLASS_TABLE(mob_abilities_1_29)
