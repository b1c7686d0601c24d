#include "shapes.h"

namespace {

// Lures something cheap over to its own side, if the place opposite is free.
RULE_CLASS(cMobAbility_30, cTargetedAbility<CREATURE, ENEMY>) {
    bool CanTargetCreature(cSlotPos at) const override {
        return StatAt(at, MANACOST) <= 3 && IsEmpty({otherTeam(at.Team), at.Slot}) && !LivingAt(at)->IsDemigod();
    }
    void UseAbilityCreatureTarget(cSlotPos at) override { takeOver(at, Own()); }
};

// Wakes a corpse, on whichever side it lies.
RULE_CLASS(cMobAbility_31, cTargetedAbility<CORPSE, EITHER, FRIENDLY>) {
    void UseAbilityCorpseTarget(cSlotPos at) override {
        Summon(-1, at, true);
        Give({{HASTE, 1}}, at);
        NotifyAbilityUsed();
    }
};

RULE_CLASS(cMobAbility_32, cTargetedAbility<HERO, EITHER, ENEMY>) {
    void UseAbilityHeroTarget(eTeam team) override {
        HitHero(1, PHYSICAL, team);
        NotifyAbilityUsed();
    }
};

template<int Amount> struct cShot : cTargetedAbility<CREATUREORHERO, EITHER, ENEMY> {
    void UseAbilityHeroTarget(eTeam team) override {
        HitHero(Amount, PHYSICAL, team);
        NotifyAbilityUsed();
    }
    void UseAbilityCreatureTarget(cSlotPos at) override {
        HitSlots(Amount, PHYSICAL, at);
        NotifyAbilityUsed();
    }
};
RULE_CLASS(cMobAbility_33, cShot<1>) {};
RULE_CLASS(cMobAbility_34, cShot<2>) {};
RULE_CLASS(cMobAbility_35, cShot<3>) {};

RULE_CLASS(cMobAbility_36, cEmptySlotAbility) {
    void UseAbilityCreatureSlotTarget(cSlotPos at) override {
        Summon(526, at, true);
        NotifyAbilityUsed();
    }
};

RULE_CLASS(cMobAbility_37, cTargetedAbility<CREATURE>) {
    void UseAbilityCreatureTarget(cSlotPos at) override {
        GiveTo(*LivingAt(at), {{DUST, 1}});
        AddMana(1, Own());
        NotifyAbilityUsed();
    }
};

template<cGift... Gifts> struct cDarkGift : cGivingAbility<FRIENDLY, Gifts...> {
    bool CanTargetCreature(cSlotPos at) const override { return this->LivingAt(at) && this->LivingAt(at)->Quorvan == DARK; }
};
RULE_CLASS(cMobAbility_38, cDarkGift<cGift{ATTACKUP}>) {};
RULE_CLASS(cMobAbility_39, cDarkGift<cGift{ATTACKUP}, cGift{HEALTH}>) {};

template<int Amount> struct cStrayShot : cUntargetedAbility {
    void UseAbilityNoTarget() override {
        HitSlots(Amount, PHYSICAL, {RANDOMFROMTEAM, Enemy()});
        NotifyAbilityUsed();
    }
};
RULE_CLASS(cMobAbility_40, cStrayShot<2>) {};
RULE_CLASS(cMobAbility_45, cStrayShot<1>) {};

// Copies a creature of either side into an own empty slot. Its entry effect runs whatever forbids such effects.
template<cGift... Gifts> struct cMirror : cTargetedAbility<CREATURE> {
    bool CanTargetCreature(cSlotPos) const override { return !EmptySlots(Own()).empty(); }
    void UseAbilityCreatureTarget(cSlotPos at) override {
        const auto to = PickOne(EmptySlots(Own()));
        if (!to) return;
        manager().Execute(cCommandSlotCopyCreature{.Creature = *LivingAt(at), .At = *to, .InPlay = false, .Notify = true});
        Give({{Gifts.Name, Gifts.Amount}...}, *to);
        cCreatureInst* const copy = LivingAt(*to);
        if (!copy) return;                               // somebody greeted it with a blow
        copy->Effect_ThisEnter();
        copy->CalculateSummoningSickness();
    }
};
RULE_CLASS(cMobAbility_41, cMirror<cGift{DUST}>) {};
RULE_CLASS(cMobAbility_42, cMirror<cGift{DUST}, cGift{ATTACKUP}>) {};

// Greets its own creatures as they enter.
RULE_CLASS(cMobAbility_46, cHeroAbilityPassive) {
    void Trigger_CreatureEntered(cCreatureInst&, cSlotPos at) override {
        cCreatureInst* const creature = Battle().Slot(at).Creature();
        if (!MayBeUsed() || at.Team != Own() || !creature) return;
        GiveTo(*creature, {{ATTACKUP, 1}});
        NotifyAbilityUsed();
    }
};

template<cGift... Gifts> struct cBeastMaster : cHeroAbilityPassive {
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos at) override {
        if (!MayBeUsed() || at.Team != Own() || !creature.HasSubtype("beast")) return;
        GiveTo(creature, {{Gifts.Name, Gifts.Amount}...});
        NotifyAbilityUsed();
    }
};
RULE_CLASS(cMobAbility_47, cBeastMaster<cGift{ATTACKUP}>) {};
RULE_CLASS(cMobAbility_48, cBeastMaster<cGift{ATTACKUP}, cGift{HEALTH}>) {};
RULE_CLASS(cMobAbility_49, cBeastMaster<cGift{ATTACKUP}, cGift{HEALTH}, cGift{INTIMIDATE}>) {};

}
CLASS_TABLE(mob_abilities_30_49)
