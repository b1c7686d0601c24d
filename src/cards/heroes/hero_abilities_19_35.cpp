#include "shapes.h"
#include "eHeroStatistics.h"

using namespace eHeroStatistics;

namespace {

// Cuts through armor, and deeper through tokens.
RULE_CLASS(cHeroAbilityNew_19, cTargetedAbility<CREATURE, EITHER, ENEMY>) {
    void UseAbilityCreatureTarget(cSlotPos at) override {
        const cCreatureInst& creature = *LivingAt(at);
        const bool isToken = creature.HasSubtype("token");
        manager().Execute(cCommandSlotDamageTarget{.Source = this, .Amount = isToken ? 5 : 2, .DamageType = PHYSICAL, .Targets = at, .Piercing = true});
        NotifyAbilityUsed();
        if (isToken && creature.Health <= 0) CountStat(HERO_SPECIFIC_1);
    }
};

RULE_CLASS(cHeroAbilityNew_20, cGivingAbility<FRIENDLY, cGift{ATTACKUP}, cGift{HEALTH}, cGift{FLYING}, cGift{BLESSED}>) {
    bool CanTargetCreature(cSlotPos at) const override { return at.Team == Own() && contains(GOOD_ALLIANCE, LivingAt(at)->Quorvan); }
};

// Brings a creature back from the dead, on its own side.
RULE_CLASS(cHeroAbilityNew_21, cTargetedAbility<CORPSE, EITHER, FRIENDLY>) {
    void UseAbilityCorpseTarget(cSlotPos at) override {
        Summon(-1, at, true);
        NotifyAbilityUsed();
    }
};

// Turns a corpse into a 2/2 helper, if there is room or will be.
RULE_CLASS(cHeroAbilityNew_22, cTargetedAbility<CORPSE>) {
    bool CanTargetCorpse(cSlotPos at) const override { return at.Team == Own() || CountCorpses(Own()) < CREATURE_SLOTS; }
    void UseAbilityCorpseTarget(cSlotPos at) override {
        RemoveCorpse(at);
        manager().Execute(cCommandSlotPutCreatureInSlot{.CreatureDefId = 711, .At = {Own(), -1}, .ReassembleValue = 2});
        NotifyAbilityUsed();
    }
};

RULE_CLASS(cHeroAbilityNew_23, cGivingAbility<FRIENDLY, cGift{ATTACKUP}, cGift{REASSEMBLE, 2}>) {};

// Drinks from a creature; one that could not be hurt gives nothing.
RULE_CLASS(cHeroAbilityNew_24, cTargetedAbility<CREATURE, EITHER, ENEMY>) {
    void UseAbilityCreatureTarget(cSlotPos at) override {
        const cCreatureInst& creature = *LivingAt(at);
        const int health = creature.Health, sip = std::min(health, 2);
        HitSlots(sip, UNAVOIDABLE, at);
        if (creature.Health != health) HealHero(sip, Own());
        NotifyAbilityUsed();
    }
};

RULE_CLASS(cHeroAbilityNew_25, cUntargetedAbility) {
    void UseAbilityNoTarget() override {
        NotifyAbilityUsed();
        AddGlobalEffect(cGlobalEffectCostReducer(1, Own(), {.Amount = -1, .Uses = 1}));
    }
};

// The next card brings another of the same printed cost.
RULE_CLASS(cHeroAbilityNew_26, cArmedAbility) {
    void Trigger_PlayerPlayedCard(const cCardDef& card, eTeam team) override {
        if (!mIsActive || team != Own()) return;
        manager().Execute(cCommandPlayerSearchDeckForCard{.Team = Own(), .Search = {.SpecificManaCost = card.ManaCost}});
        mIsActive = false;
    }
};

RULE_CLASS(cHeroAbilityNew_27, cUntargetedAbility) {
    void UseAbilityNoTarget() override {
        Draw(2, Own());
        AddMana(2, Own());
        NotifyAbilityUsed();
    }
};

// Resist still helps against the strike that takes it away.
RULE_CLASS(cHeroAbilityNew_28, cTargetedAbility<CREATURE, EITHER, ENEMY>) {
    void UseAbilityCreatureTarget(cSlotPos at) override {
        HitSlots(2, MAGICAL, at);
        manager().Execute(cCommandCreatureRemoveAbilities{.Ability = RESIST, .Targets = at, .Source = this});
        Give({{IMMOBILE, 1}}, at);
        NotifyAbilityUsed();
    }
};

// A cheaper creature from the deck takes the place of a corpse.
RULE_CLASS(cHeroAbilityNew_29, cTargetedAbility<CORPSE, FRIENDLY>) {
    void UseAbilityCorpseTarget(cSlotPos at) override {
        NotifyAbilityUsed();
        const int cost = CorpseAt(at)->ManaCost;
        RemoveCorpse(at);
        manager().Execute(cCommandPlayerPlayCreatureFromDeck{.At = at, .MaxMana = cost - 1});
        Give({{HASTE, 1}}, at);
    }
};

// Spends a creature to burn the enemy line, even when it was protected.
RULE_CLASS(cHeroAbilityNew_30, cTargetedAbility<CREATURE, FRIENDLY>) {
    void UseAbilityCreatureTarget(cSlotPos at) override {
        const int cost = StatAt(at, MANACOST);
        HitSlots(0, DESTROY, at);
        HitSlots(cost, MAGICAL, {TEAM, Enemy()});
        NotifyAbilityUsed();
    }
};

// Discharges enemy abilities through their own hero.
RULE_CLASS(cHeroAbilityNew_31, cUntargetedAbility) {
    void UseAbilityNoTarget() override {
        int taken = 0;
        for (int i = 0; i < 2; ++i) taken -= AddRandomCharge(-1, Enemy());
        HitHero(taken, MAGICAL, Enemy());
        NotifyAbilityUsed();
    }
};

RULE_CLASS(cHeroAbilityNew_32, cTargetedAbility<CREATURE, EITHER, FRIENDLY>) {
    void UseAbilityCreatureTarget(cSlotPos at) override {
        Give({{ATTACKUP, 2}, {INTIMIDATE, 1}, {FLYING, 1}, {HEALTH, 2}}, at);
        LivingAt(at)->AddSubtype("dragon");
        NotifyAbilityUsed();
    }
};

RULE_CLASS(cHeroAbilityNew_33, cUntargetedAbility) {
    void UseAbilityNoTarget() override {
        HitSlots(0, DESTROY, {ALL});
        NotifyAbilityUsed();
    }
};

RULE_CLASS(cHeroAbilityNew_34, cUntargetedAbility) {
    void UseAbilityNoTarget() override {
        const int amount{Random(1, 3)};
        HitSlots(amount, PHYSICAL, {RANDOMFROMTEAM, Enemy()});
        NotifyAbilityUsed();
    }
};

// Trades something in play for the first in the deck that costs exactly 1 more. What resists destruction stays.
RULE_CLASS(cHeroAbilityNew_35, cTwiceATurn<cTargetedAbility<CREATUREORGEAR, FRIENDLY>>) {
    bool CanTargetCreature(cSlotPos at) const override { return at.Team == Own() && !LivingAt(at)->HasSubtype("token"); }
    void UseAbilityCreatureTarget(cSlotPos at) override {
        const int cost = StatAt(at, MANACOST) + 1, creaturesBefore = Count(Own());
        HitSlots(0, DESTROY, at);
        Battle().Slot(at).DoDeathEffects(true);              // before its corpse goes
        RemoveCorpse(at);
        if (Count(Own()) < creaturesBefore) manager().Execute(cCommandPlayerPlayCreatureFromDeck{.At = at, .MinMana = cost, .MaxMana = cost});
        Finish();
    }
    void UseAbilityGearTarget(cGearInst& gear) override {
        const auto& ownGear = Battle().GearMgr.GetAllGearForTeam(Own());
        const auto gearBefore = ownGear.size();
        const int cost = gear.ManaCost + 1;
        DestroyGear(gear);
        if (ownGear.size() < gearBefore) manager().Execute(cCommandPlayerPlayGearFromDeck{.Team = Own(), .MinMana = cost, .MaxMana = cost});
        Finish();
    }
private:
    void Finish() {
        CountUse(HERO_SPECIFIC_5);
        NotifyAbilityUsed();
    }
};

}
CLASS_TABLE(hero_abilities_19_35)
