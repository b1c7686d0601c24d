/*
 * Defines a set of hero abilities that heal, burn, weaken, draw cards and trade mana. The base of
 * each class settles what may be aimed at, a CanTarget override narrows that, and the Use method
 * runs the effect through battle commands and reports the use. Where a reward depends on something
 * having really happened, the code reads the state before the command and compares it afterwards,
 * so a protected target earns nothing. One ability is armed instead, and waits for a suitable card
 * to be played.
 */
#include "shapes.h"
#include "eHeroStatistics.h"

using namespace eHeroStatistics;

namespace {

// Toughens a creature and cures it of something.
RULE_CLASS(cHeroAbilityNew_1, cTargetedAbility<CREATURE, EITHER, FRIENDLY>) {
    void UseAbilityCreatureTarget(cSlotPos at) override {
        // Must be built before anything is given or removed, because the statistic below is taken
        // from the difference between then and now.
        const cChangedKinds changed(*LivingAt(at));
        Give({{HEALTH, 1}}, at);
        manager().Execute(cCommandCreatureRemoveStatusEffects{.Count = 1, .Names = NEGATIVE_EFFECTS, .Targets = at});
        MarkStatBits(HERO_SPECIFIC_2, changed.Bits(statusStatisticBit));
        NotifyAbilityUsed();
    }
};

RULE_CLASS(cHeroAbilityNew_2, cTargetedAbility<CORPSE, FRIENDLY>) {
    void UseAbilityCorpseTarget(cSlotPos at) override {
        RemoveCorpse(at);
        HealHero(2, Own());
        NotifyAbilityUsed();
    }
};

RULE_CLASS(cHeroAbilityNew_3, cUntargetedAbility) {
    void UseAbilityNoTarget() override {
        Give({{REGEN, 1}, {ARMOR, 1}, {HEALTH, 1}}, {TEAM, Own()});
        NotifyAbilityUsed();
    }
};

RULE_CLASS(cHeroAbilityNew_4, cTargetedAbility<CORPSE>) {
    void UseAbilityCorpseTarget(cSlotPos at) override {
        RemoveCorpse(at);
        AddMana(1, Own());
        HealHero(1, Own());
        NotifyAbilityUsed();
    }
};

// Burns a creature and, less, those around it.
RULE_CLASS(cHeroAbilityNew_5, cTargetedAbility<CREATURE, EITHER, ENEMY>) {
    void UseAbilityCreatureTarget(cSlotPos at) override {
        HitSlots(2, MAGICAL, at);
        // The later strikes are aimed from the slot, not from the creature, so they still land
        // when the first one has killed it. A target with two neighbours and one creature opposite
        // means 2 + 1 + 1 + 1 = 5 damage before any protection.
        HitSlots(1, MAGICAL, {ADJACENT, at});
        HitSlots(1, MAGICAL, {OPPOSITE, at});
        NotifyAbilityUsed();
    }
};

// Sacrifices a creature for its health and attack, unless it was protected.
RULE_CLASS(cHeroAbilityNew_6, cTargetedAbility<CREATURE, FRIENDLY>) {
    void UseAbilityCreatureTarget(cSlotPos at) override {
        // Both values have to be read while the creature still stands; after the destruction the
        // slot may hold no creature to ask.
        const int health = StatAt(at, HEALTH), attack = StatAt(at, ATTACK);
        const int creaturesBefore = Count(Own());
        HitSlots(0, DESTROY, at);
        // A smaller count is the proof that the sacrifice worked. A creature with 3 attack and 2
        // health then gives 2 healing and 3 mana; one that survives gives neither.
        if (Count(Own()) < creaturesBefore) {
            HealHero(health, Own());
            AddMana(attack, Own());
        }
        NotifyAbilityUsed();
    }
};

// Takes all statuses from a creature, and from an enemy two keywords as well.
RULE_CLASS(cHeroAbilityNew_7, cTargetedAbility<CREATURE>) {
    void UseAbilityCreatureTarget(cSlotPos at) override {
        const cChangedKinds changed(*LivingAt(at));
        manager().Execute(cCommandCreatureRemoveStatusEffects{.Count = -1, .Names = STATUS_EFFECTS, .Targets = at});
        // Statuses go from a creature of either side, but keywords are stripped only from an
        // enemy, so using this on an own creature is purely a cure.
        if (at.Team == Enemy())
            manager().Execute(cCommandCreatureRemoveAbilities{.Ability = NO_ABILITY, .Targets = at, .Count = 2, .Source = this});
        // One snapshot serves both statistics: the same difference is read once as statuses and
        // once as keywords.
        MarkStatBits(HERO_SPECIFIC_1, changed.Bits(statusStatisticBit));
        MarkStatBits(HERO_SPECIFIC_3, changed.Bits(abilityStatisticBit));
        NotifyAbilityUsed();
    }
};

// Sends something cheap back to its owner's hand; an own card pays for that.
RULE_CLASS(cHeroAbilityNew_8, cCheapTargetAbility<4>) {
    void UseAbilityCreatureTarget(cSlotPos at) override {
        manager().Execute(cCommandSlotReturnCreatureToHand{.At = at, .HandOf = at.Team});
        Finish(at.Team);
    }
    void UseAbilityGearTarget(cGearInst& gear) override {
        manager().Execute(cCommandGearReturnGearToHand{.Team = gear.Team, .InstId = gear.InstId, .HandOf = gear.Team});
        Finish(gear.Team);
    }
private:
    // Takes the side on which the card stood, so sending back an own card gives 1 mana and sending
    // back an enemy's gives none.
    void Finish(eTeam owner) {
        if (owner == Own()) AddMana(1, Own());
        NotifyAbilityUsed();
    }
};

// Slows the enemy line. Those who refuse to be slowed bring no card.
RULE_CLASS(cHeroAbilityNew_9, cUntargetedAbility) {
    void UseAbilityNoTarget() override {
        int slowed = 0;
        for (cCreatureInst* creature : Living(Enemy())) {
            // Comparing the value before and after catches a refusal without asking for its cause.
            // With three enemies of which one refuses, two are counted and two cards drawn;
            // against an empty line the count stays 0.
            const int before = creature->AbilityValue(SLOW);
            GiveTo(*creature, {{SLOW, 1}});
            if (creature->AbilityValue(SLOW) > before) ++slowed;
        }
        Draw(slowed, Own());
        NotifyAbilityUsed();
    }
};

RULE_CLASS(cHeroAbilityNew_10, cTargetedAbility<CREATURE>) {
    void UseAbilityCreatureTarget(cSlotPos at) override {
        HitSlots(1, MAGICAL, at);
        NotifyAbilityUsed();
    }
};

// Burns mana, or a card where there is none.
RULE_CLASS(cHeroAbilityNew_11, cUntargetedAbility) {
    void UseAbilityNoTarget() override {
        const int mana = Battle().Hero(Enemy()).Mana;
        // Never asks for more than is there: with 1 mana left it takes 1, and with 0 it takes
        // nothing.
        AddMana(-std::min(2, mana), Enemy());
        // Unchanged mana covers both an empty pool and a loss that did not take effect; in either
        // case a card is banished instead. Mana is read afresh here, since the old value is what
        // it is compared with.
        if (Battle().Hero(Enemy()).Mana == mana) {
            manager().Execute(cCommandPlayerDiscardCard{.HandIndex = -1, .Team = Enemy(), .Banish = true});
            CountStat(HERO_SPECIFIC_3);
        }
        NotifyAbilityUsed();
    }
};

RULE_CLASS(cHeroAbilityNew_12, cUntargetedAbility) {
    void UseAbilityNoTarget() override {
        HitSlots(3, MAGICAL, {ALL});
        Draw(2, Own());
        AddMana(3, Own());
        HitHero(2, MAGICAL, Own());
        NotifyAbilityUsed();
    }
};

RULE_CLASS(cHeroAbilityNew_13, cTargetedAbility<CREATURE, EITHER, ENEMY>) {
    // The limit includes 3 and uses the creature's cost as it stands in play.
    bool CanTargetCreature(cSlotPos at) const override { return StatAt(at, MANACOST) <= 3; }
    void UseAbilityCreatureTarget(cSlotPos at) override {
        HitSlots(0, DESTROY, at);
        NotifyAbilityUsed();
    }
};

// Makes a creature attack at once, on either side, if it could.
RULE_CLASS(cHeroAbilityNew_14, cTargetedAbility<CREATURE>) {
    cHeroAbilityNew_14() { WaitForAttackAnimation = true; }
    bool CanTargetCreature(cSlotPos at) const override {
        if (!manager().Execute(cCommandCanCreatureAttack{Battle().Slot(at)})) return false;
        // A creature that entered this turn needs haste. One that came in on turn 5 without it
        // cannot be chosen on turn 5, but can on turn 6.
        return StatAt(at, HASTE) > 0 || LivingAt(at)->TurnEntered != Battle().CurrentTurnNumber;
    }
    void UseAbilityCreatureTarget(cSlotPos at) override {
        // Reported ahead of the attack, so the use comes before whatever the fight sets off.
        NotifyAbilityUsed();
        Battle().ForceCreatureSlotToAttack(at, AbilityIndex);
    }
};

RULE_CLASS(cHeroAbilityNew_15, cGivingAbility<FRIENDLY, cGift{HEALTH}, cGift{ATTACK}, cGift{TRAMPLE}, cGift{SPLASH}>) {};

// Gives a copy of the next card that is no creature.
RULE_CLASS(cHeroAbilityNew_16, cArmedAbility) {
    void Trigger_PlayerPlayedCard(const cCardDef& card, eTeam team) override {
        // A creature card returns here without disarming, so playing a creature and then another
        // kind of card still copies the second. Only a copied card ends the wait.
        if (!mIsActive || team != Own() || card.CardType == eCardType::CREATURE) return;
        AddToHand(card.DefId, Own());
        mIsActive = false;
    }
};

// Turns the enemy's charges into mana.
RULE_CLASS(cHeroAbilityNew_17, cUntargetedAbility) {
    void UseAbilityNoTarget() override {
        int taken = 0;
        // The call returns the change it made, which is negative, so subtracting it counts
        // upwards. Results of -1, -1 and 0 leave 2 taken, worth 2 mana.
        for (int i = 0; i < 3; ++i) taken -= AddRandomCharge(-1, Enemy());
        AddMana(taken, Own());
        CountStat(HERO_SPECIFIC_1, taken);
        NotifyAbilityUsed();
    }
};

RULE_CLASS(cHeroAbilityNew_18, cTargetedAbility<CREATUREORGEAR, EITHER, ENEMY>) {
    void UseAbilityCreatureTarget(cSlotPos at) override {
        Give({{POISONED, 2}}, at);
        NotifyAbilityUsed();
    }
    void UseAbilityGearTarget(cGearInst& gear) override {
        DestroyGear(gear);
        NotifyAbilityUsed();
    }
};

}
CLASS_TABLE(hero_abilities_1_18)
