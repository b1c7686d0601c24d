/*
 * Hero abilities of mobs, built from the shared bases in shapes.h. Those that are used do their
 * work in one UseAbility call, through commands or helpers such as Give and HitSlots, and finish
 * with NotifyAbilityUsed. The passive ones answer battle events or modifier queries instead: hooks
 * that run before damage or a buff lands rewrite the object they get by reference. Apart from the
 * extra corpse turn, the passives act only while MayBeUsed allows it. Small templates hold the
 * rules that differ between abilities only in a number.
 */
#include "shapes.h"

namespace {

bool isPureOfSoul(const cCreatureInst& creature) { return creature.AbilityValue(PURESOUL) > 0; }

RULE_CLASS(cMobAbility_50, cGivingAbility<ENEMY, cGift{POISONED}>) {
    // Narrows the base's choice of targets. It dereferences LivingAt at once, so it may be asked
    // only about a slot that holds a living creature.
    bool CanTargetCreature(cSlotPos at) const override { return !isPureOfSoul(*LivingAt(at)); }
};

RULE_CLASS(cMobAbility_51, cUntargetedAbility) {
    void UseAbilityNoTarget() override {
        Give({{TRAMPLE, 1, 1}}, {TEAM, Own()});
        NotifyAbilityUsed();
    }
};

// A mishap for each: any negative status but the last of the list.
struct cMishap : cHeroAbilityCharge {
    using cHeroAbilityCharge::cHeroAbilityCharge;
protected:
    void Befall(cCreatureInst& creature) {
        // Both ends of the range can be drawn, hence size - 2: with ten statuses in the list the
        // index runs from 0 to 8. The exclusion goes by position, so reordering the list changes
        // which status is left out.
        const int index{Random(0, int(ALL_STATUS_EFFECTS_NEGATIVE.size()) - 2)};
        GiveTo(creature, {{ALL_STATUS_EFFECTS_NEGATIVE[std::size_t(index)], 1}});
    }
};
RULE_CLASS(cMobAbility_52, cMishap) {
    // A player may aim at either side; only the AI is steered towards enemies.
    cMobAbility_52() : cMishap(CREATURE, EITHER, NeedsTarget) { mAiTargetTeam = ENEMY; }
    bool CanTargetCreature(cSlotPos at) const override { return !isPureOfSoul(*LivingAt(at)); }
    void UseAbilityCreatureTarget(cSlotPos at) override {
        Befall(*LivingAt(at));
        NotifyAbilityUsed();
    }
};
RULE_CLASS(cMobAbility_53, cMishap) {
    cMobAbility_53() : cMishap(CREATURE, EITHER, NoTarget) {}
    void UseAbilityNoTarget() override {
        // Every living enemy gets a draw of its own, so neighbours can end up with different
        // statuses.
        for (int slot = 0; slot < CREATURE_SLOTS; ++slot)
            if (cCreatureInst* const creature = LivingAt({Enemy(), slot})) Befall(*creature);
        NotifyAbilityUsed();
    }
};

// Calls its beasts back from the dead, once.
RULE_CLASS(cMobAbility_54, cUntargetedAbility) {
    void UseAbilityNoTarget() override {
        for (int slot = 0; slot < CREATURE_SLOTS; ++slot) {
            const cSlotPos at{Own(), slot};
            // The corpse is tested first, since an empty slot would give HasSubtype a null
            // pointer.
            if (!CorpseAt(at) || !CorpseAt(at)->HasSubtype("beast")) continue;
            // The id -1 brings back the corpse lying in the slot instead of a new creature. Give
            // is aimed at the same slot and so has to come after it, when the creature stands
            // there to receive DUST.
            Summon(-1, at, true);
            Give({{DUST, 1}}, at);
        }
        NotifyAbilityUsed();
    }
};

// Splinters that find a way past armour, each on its own.
template<int Times> struct cSplinters : cUntargetedAbility {
    void UseAbilityNoTarget() override {
        // One command per splinter, so the target is chosen anew each time: three splinters are
        // three hits of 1, perhaps on different targets, and not one hit of 3.
        for (int i = 0; i < Times; ++i)
            manager().Execute(cCommandSlotDamageTarget{.Source = this, .Amount = 1, .DamageType = PHYSICAL,
                                                       .Targets = {RANDOMCREATUREORHEROFROMTEAM, Enemy()}, .Piercing = true});
        NotifyAbilityUsed();
    }
};
RULE_CLASS(cMobAbility_58, cSplinters<1>) {};
RULE_CLASS(cMobAbility_59, cSplinters<2>) {};
RULE_CLASS(cMobAbility_60, cSplinters<3>) {};

// Cancels a physical blow to its own hero with a chance of Percent in 100, by setting the amount
// to 0 before the damage is dealt.
template<int Percent> struct cEvader : cHeroAbilityPassive {
    void Trigger_HeroTakingDamage(cHeroInst& hero, cDamageData& damage) override {
        if (!MayBeUsed() || hero.Team != Own() || damage.Type != PHYSICAL || damage.Amount <= 0) return;
        // Rolled only after the checks above, so blows that don't concern this ability use up no
        // random number. With Percent at 10, rolls 1 to 10 evade and 11 to 100 let the blow
        // through.
        const int roll{Random(1, 100)};
        if (roll > Percent) return;
        damage.Amount = 0;
        NotifyAbilityUsed();
    }
};
RULE_CLASS(cMobAbility_61, cEvader<10>) {};
RULE_CLASS(cMobAbility_62, cEvader<20>) {};
RULE_CLASS(cMobAbility_63, cEvader<30>) {};

RULE_CLASS(cMobAbility_64, cHeroAbilityPassive) {
    void Trigger_HeroTakingDamage(cHeroInst& hero, cDamageData& damage) override {
        // Demanding at least 1 keeps the decrement from going below 0, and no use is announced for
        // a blow that is already nothing.
        if (!MayBeUsed() || hero.Team != Own() || damage.Type != MAGICAL || damage.Amount < 1) return;
        --damage.Amount;
        NotifyAbilityUsed();
    }
};
RULE_CLASS(cMobAbility_65, cHeroAbilityPassive) {
    void Trigger_HeroTakingDamage(cHeroInst& hero, cDamageData& damage) override {
        if (!MayBeUsed() || hero.Team != Own() || damage.Type != MAGICAL) return;
        // Stops at 0, as a negative amount must not reach the hero: 5 becomes 3, and 1 becomes 0
        // rather than -1.
        damage.Amount = std::max(0, damage.Amount - 2);
        NotifyAbilityUsed();
    }
};

// Strength counts twice: it is the damage of the single hit and the number of removal commands
// after it. With 2, the enemy creatures take one hit of 2 and then two rounds of removal.
template<int Strength> struct cUnraveller : cUntargetedAbility {
    void UseAbilityNoTarget() override {
        HitSlots(Strength, MAGICAL, {TEAM, Enemy()});
        for (int i = 0; i < Strength; ++i)
            manager().Execute(cCommandCreatureRemoveAbilities{.Ability = NO_ABILITY, .Targets = {TEAM, Enemy()}, .Source = this});
        NotifyAbilityUsed();
    }
};
RULE_CLASS(cMobAbility_67, cUnraveller<1>) {};
RULE_CLASS(cMobAbility_68, cUnraveller<2>) {};

// Whoever enters the enemy's side leaves its keywords at the door.
RULE_CLASS(cMobAbility_75, cHeroAbilityPassive) {
    void Trigger_CreatureEntered(cCreatureInst&, cSlotPos at) override {
        // Looks up who stands in the slot now instead of using the creature passed in; the slot
        // may have no creature, which the next line checks.
        cCreatureInst* const creature = Battle().Slot(at).Creature();
        if (!MayBeUsed() || at.Team == Own() || !creature) return;
        bool hasTaken = false;
        for (eAbilities name : ALL_POSITIVE_ABILITIES) {
            const int value = creature->AbilityValue(name);
            if (value <= 0) continue;
            // Keywords are cancelled by an opposite buff, not erased: one that stands at 3 gets
            // -3. Values of 0 or less are skipped above, because negating them would raise them.
            creature->AddBuff({name, -value});
            hasTaken = true;
        }
        // One announcement however many keywords went, and none if the creature had nothing to
        // lose.
        if (hasTaken) NotifyAbilityUsed();
    }
};

RULE_CLASS(cMobAbility_76, cHeroAbilityPassive) {
    void Trigger_CreatureAbilityBeingAdded(cCreatureInst& creature, cAbilityBuffInst& buff) override {
        if (!MayBeUsed() || creature.Team == Own() || (buff.Ability != BLESSED && buff.Ability != ATTACKUP)) return;
        // The buff is changed before it is added, so it arrives with an amount of 0. Only BLESSED
        // and ATTACKUP on enemy creatures get this far.
        buff.Amount = 0;
        NotifyAbilityUsed();
    }
};

RULE_CLASS(cMobAbility_82, cHeroAbilityPassive) {        // nothing switches it off
    int Modifier_ExtraCorpseTurns() const override { return 1; }
};

RULE_CLASS(cMobAbility_83, cUntargetedAbility) {
    void UseAbilityNoTarget() override {
        // Corpses of both sides feed one single heal: two own and three enemy corpses heal 5. With
        // none there is no heal, but the ability still counts as used.
        int corpses = 0;
        for (eTeam team : TEAMS)
            for (int slot = 0; slot < CREATURE_SLOTS; ++slot)
                if (CorpseAt({team, slot})) {
                    ++corpses;
                    RemoveCorpse({team, slot});
                }
        if (corpses > 0) HealHero(corpses, Own());
        NotifyAbilityUsed();
    }
};

RULE_CLASS(cMobAbility_84, cUntargetedAbility) {
    void UseAbilityNoTarget() override {
        // Health is read just before each hit, so whatever earlier hits changed is taken into
        // account. Half is rounded up: a creature at 5 is hit for 3, and one at 1 for 1.
        for (int slot = 0; slot < CREATURE_SLOTS; ++slot)
            if (LivingAt({Enemy(), slot})) HitSlots(halfOf(StatAt({Enemy(), slot}, HEALTH)), MAGICAL, cSlotPos{Enemy(), slot});
        NotifyAbilityUsed();
    }
};

RULE_CLASS(cMobAbility_86, cGivingAbility<FRIENDLY, cGift{HASTE}>) {};

RULE_CLASS(cMobAbility_87, cUntargetedAbility) {
    void UseAbilityNoTarget() override {
        HitHero(2, PHYSICAL, Enemy());
        NotifyAbilityUsed();
    }
};

RULE_CLASS(cMobAbility_88, cOwnCreaturesHave<cGift{RANGED}>) {};
// The gifts are modifiers worked out at each query, not buffs, so they end by themselves when the
// ability may no longer act. Each query matches its own gift: RANGED gets 1 and ATTACK gets 1.
RULE_CLASS(cMobAbility_89, cOwnCreaturesHave<cGift{RANGED}, cGift{ATTACK}>) {};

}
CLASS_TABLE(mob_abilities_50_89)
