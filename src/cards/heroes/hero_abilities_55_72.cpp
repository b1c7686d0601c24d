#include "shapes.h"
#include "eHeroStatistics.h"

using namespace eHeroStatistics;

namespace {

RULE_CLASS(cHeroAbilityNew_55, cGivingAbility<ENEMY, cGift{WEAKENED}>) {};

RULE_CLASS(cHeroAbilityNew_56, cUntargetedAbility) {
    void UseAbilityNoTarget() override {
        HealSlots(3, {TEAM, Own()});
        NotifyAbilityUsed();
    }
};

// Heals its hero, the more so in good company.
RULE_CLASS(cHeroAbilityNew_57, cUntargetedAbility) {
    void UseAbilityNoTarget() override {
        HealHero(Count(eTeam::None), Own());
        NotifyAbilityUsed();
    }
};

RULE_CLASS(cHeroAbilityNew_58, cUntargetedAbility) {
    void UseAbilityNoTarget() override {
        Give({{DUST, 1}}, {TEAM, Own()});
        AddMana(1, Own());
        NotifyAbilityUsed();
    }
};

RULE_CLASS(cHeroAbilityNew_59, cGivingAbility<ENEMY, cGift{SLOW, 2}>) {};

RULE_CLASS(cHeroAbilityNew_60, cUntargetedAbility) {
    void UseAbilityNoTarget() override {
        Give({{RESIST, 1}, {HEALTH, 2}}, {TEAM, Own()});
        NotifyAbilityUsed();
    }
};

// Costs its own hero health. A hero star rewards those who die of it.
RULE_CLASS(cHeroAbilityNew_61, cTargetedAbility<CREATURE, EITHER, ENEMY>) {
    void UseAbilityCreatureTarget(cSlotPos at) override {
        HitSlots(1, UNAVOIDABLE, at);
        HitHero(1, UNAVOIDABLE, Own());
        if (Battle().Player(Own()).IsDead()) CountStat(HERO_SPECIFIC_4);
        NotifyAbilityUsed();
    }
};

RULE_CLASS(cHeroAbilityNew_62, cTargetedAbility<CREATURE, EITHER, FRIENDLY>) {
    void UseAbilityCreatureTarget(cSlotPos at) override {
        cCreatureInst& creature = *LivingAt(at);
        GiveTo(creature, {{ATTACKUP, 2}});
        LoseHealth(1, creature.Opposed());
        NotifyAbilityUsed();
    }
};

// Brings a creature down to earth; good ones also burn.
RULE_CLASS(cHeroAbilityNew_63, cTargetedAbility<CREATURE, EITHER, ENEMY>) {
    void UseAbilityCreatureTarget(cSlotPos at) override {
        cCreatureInst& creature = *LivingAt(at);
        manager().Execute(cCommandCreatureRemoveAbilities{.Ability = FLYING, .Targets = at, .Source = this});
        GiveTo(creature, {{IMMOBILE, 1}});
        if (contains(GOOD_ALLIANCE, creature.Quorvan)) GiveTo(creature, {{IMMOLATE, 1}});
        NotifyAbilityUsed();
    }
};

// Burns whoever stands on the ground, friends too, and the enemy hero.
RULE_CLASS(cHeroAbilityNew_64, cUntargetedAbility) {
    void UseAbilityNoTarget() override {
        HitSlots(1, MAGICAL, {ALL, eTeam::None, ALL_QUORVANS, isGrounded});
        HitHero(1, MAGICAL, Enemy());
        NotifyAbilityUsed();
    }
};

// Burns old cards of either player to burn an enemy.
RULE_CLASS(cHeroAbilityNew_65, cTargetedAbility<HERO>) {
    void UseAbilityHeroTarget(eTeam team) override {
        const auto burnt = manager().Execute(cCommandPlayerRemoveCardsFromDiscardPile{.Team = team, .Amount = 3});
        HitSlots(int(burnt.size()), MAGICAL, {RANDOMCREATUREORHEROFROMTEAM, Enemy()});
        NotifyAbilityUsed();
    }
};

// Bites a keyword off a creature.
RULE_CLASS(cHeroAbilityNew_66, cTargetedAbility<CREATURE, EITHER, ENEMY>) {
    void UseAbilityCreatureTarget(cSlotPos at) override {
        const cCreatureInst& creature = *LivingAt(at);
        const cChangedKinds changed(creature);
        manager().Execute(cCommandCreatureRemoveAbilities{.Ability = NO_ABILITY, .Targets = at, .Source = this});
        HitSlots(1, PHYSICAL, at);
        if (creature.Health <= 0) CountStat(HERO_SPECIFIC_3);
        MarkStatBits(HERO_SPECIFIC_1, changed.Bits(abilityStatisticBit));
        NotifyAbilityUsed();
    }
};

RULE_CLASS(cHeroAbilityNew_67, cTargetedAbility<CORPSE, ENEMY>) {
    void UseAbilityCorpseTarget(cSlotPos at) override {
        RemoveCorpse(at);
        Draw(1, Own());
        HealHero(1, Own());
        AddMana(1, Own());
        CountStat(HERO_SPECIFIC_4);
        NotifyAbilityUsed();
    }
};

RULE_CLASS(cHeroAbilityNew_68, cUntargetedAbility) {
    void UseAbilityNoTarget() override {
        HitSlots(2, PHYSICAL, {TEAM, Enemy()});
        HitHero(2, PHYSICAL, Enemy());
        NotifyAbilityUsed();
    }
};

RULE_CLASS(cHeroAbilityNew_69, cGivingAbility<FRIENDLY, cGift{FLYING}, cGift{INTIMIDATE}>) {};

// Brings a random dragon, and makes the next great creature cheaper.
RULE_CLASS(cHeroAbilityNew_70, cUntargetedAbility) {
    void UseAbilityNoTarget() override {
        static const std::vector DRAGONS{681, 27, 31, 45, 49, 51, 65, 788, 1009, 1011, 829, 1058, 1053, 447, 358, 517, 375, 385, 556, 557,
                                         559, 562, 564, 565, 573, 838, 1164, 1171, 681};     // the first is twice as likely
        AddToHand(*PickOne(DRAGONS), Own());
        AddGlobalEffect(cGlobalEffectCostReducer(1, Own(), {.Amount = -3, .Uses = 1, .Types = setOf({eCardType::CREATURE}), .MinManaCost = 5}));
        NotifyAbilityUsed();
    }
};

RULE_CLASS(cHeroAbilityNew_71, cEmptySlotAbility) {
    void UseAbilityCreatureSlotTarget(cSlotPos at) override {
        Summon(321, at);
        NotifyAbilityUsed();
    }
};

// A creature robs the one that faces it.
RULE_CLASS(cHeroAbilityNew_72, cTargetedAbility<CREATURE, FRIENDLY>) {
    bool CanTargetCreature(cSlotPos at) const override { return at.Team == Own() && LivingAt({Enemy(), at.Slot}); }
    void UseAbilityCreatureTarget(cSlotPos at) override {
        const cSlotPos victim{Enemy(), at.Slot};
        if (StatAt(victim, ATTACK) > 0) {
            Give({{ATTACK, -1}}, victim);
            Give({{ATTACK, 1}}, at);
        }
        const int stolen = manager().Execute(cCommandCreatureStealAbility{.From = victim, .To = at});
        CountStat(HERO_SPECIFIC_4, stolen);
        Give({{DUST, 1}}, victim);
        NotifyAbilityUsed();
    }
};

}
CLASS_TABLE(hero_abilities_55_72)
