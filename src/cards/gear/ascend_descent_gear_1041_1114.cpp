#include "shapes.h"
#include "eHeroStatistics.h"

using namespace eHeroStatistics;

namespace {

// Giants and titans attack without restraint.
RULE_CLASS(cGearInst1041, cGearInst) {
    void Trigger_CreatureAttacking(cCreatureInst& creature, cSlotPos at) override {
        if (creature.Team == Own() && (creature.HasSubtype("giant") || creature.HasSubtype("titan"))) Give({{TRAMPLE, 1, 1}, {ATTACKUP, 2, 1}}, at);
    }
};

// Its side's good cards are cheaper. But nobody hurries any more.
RULE_CLASS(cGearInst1042, cGearInst) {
    int Modifier_CardCost(const cCardDef& card, eTeam team) const override { return team == Own() && contains(GOOD_ALLIANCE, card.Quorvan) ? -1 : 0; }
    int Modifier_CreatureAbility(const cCreatureInst&, eAbilities name) const override { return name == HASTE ? -99 : 0; }
    void Trigger_CreatureAbilityBeingAdded(cCreatureInst&, cAbilityBuffInst& buff) override { if (buff.Ability == HASTE) buff.Amount = 0; }
};

RULE_CLASS(cGearInst1043, cTurnGear) {
    void Effect_ThisEnter() override { Act(); }
    void Act() override {
        giveRandomKeyword(*this, {RANDOMFROMTEAM, Own()});
        NotifyUsedTurnEffect();
    }
};

// Fires every turn, wherever it likes, and often misses.
RULE_CLASS(cGearInst1047, cTurnGear) {
    void Act() override {
        const int damage{Random(0, 1)};
        hitSomebody(*this, damage, PHYSICAL);
    }
};

// Slows the enemy's creatures. In odd turns a discarded card comes back to the hand.
RULE_CLASS(cGearInst1052, cGearInst) {
    void Effect_ThisEnter() override { Give({{SLOW, 1}}, {TEAM, Enemy()}); }
    void Effect_ThisStartTurn(eTeam, double turn) override {
        if (Battle().CurrentAttackingTeam != Own() || int(turn) % 2 == 0) return;
        manager().Execute(cCommandPlayerRemoveCardsFromDiscardPile{.Team = Own(), .Amount = 1, .ToHandOf = Own(), .Random = true});
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cGearInst1063, cGearInst) {
    void Trigger_PlayerPlayedCard(const cCardDef& card, eTeam) override { if (card.Quorvan == LIGHT) HealHero(1, Own()); }
};

// The enemy hero's abilities fill its own hero's.
RULE_CLASS(cGearInst1072, cGearInst) {
    void Trigger_HeroAbilityUsed(cHeroInst& hero, cHeroAbility&) override {
        if (hero.Team == Own()) return;
        for (int i = 0; i < int(hero.Abilities.size()); ++i) AddCharges(2, Own(), i);
    }
};

// Both heroes waste away, and none heals.
RULE_CLASS(cGearInst1092, cTurnGear) {
    void Act() override {
        HitHero(1, UNAVOIDABLE, Enemy());
        HitHero(1, UNAVOIDABLE, Own());
        NotifyUsedTurnEffect();
    }
    bool Condition_CanHeroHeal(eTeam) const override { return false; }
};

// Charges stay as they are, but for those that each turn brings.
RULE_CLASS(cGearInst1111, cGearInst) {
    bool Condition_CanHeroLoseCharges(eTeam) const override { return false; }
    bool Condition_CanHeroGainChargesEffect(eTeam) const override { return false; }
};

// A shield that nobody gets back once it is used up. What it absorbs counts for heroes who make such shields themselves.
RULE_CLASS(cGearInst1113, cGearInst) {
    cGearInst1113() { ChargeCounters = Int("Absorb"); }
    void Trigger_HeroTakingDamage(cHeroInst& hero, cDamageData& damage) override {
        if (ChargeCounters <= 0 || hero.Team != Own() || (damage.Type != PHYSICAL && damage.Type != MAGICAL) || damage.Amount <= 0) return;
        const int absorbed = std::min(damage.Amount, ChargeCounters);
        damage.Amount -= absorbed;
        ChargeCounters -= absorbed;
        NotifyUsedTurnEffect();
        ShowMessage(std::to_string(ChargeCounters) + " Left");
        const bool makesShields = std::ranges::any_of(hero.Abilities, [](const cHeroAbility* each) { return each->Class->Name == "cHeroAbilityNew_99"; });
        if (makesShields) Battle().CountHeroStat(hero.Team, HERO_SPECIFIC_3, absorbed);
        if (ChargeCounters == 0) manager().Execute(cCommandGearDestroy{.Team = Own(), .InstId = InstId, .AddToDiscardPile = false, .SelfDestroy = true});
    }
};

// Its side's creatures are stronger and explosive, and constructs bring cards.
RULE_CLASS(cGearInst1114, cTurnGear) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override { return (name == ATTACK || name == VOLATILE) && creature.Team == Own() ? 1 : 0; }
    void Act() override {
        if (Count(Own(), "construct") == 0) return;
        Draw(1, Own());
        NotifyUsedTurnEffect();
    }
};

}
CLASS_TABLE(ascend_descent_gear_1041_1114)
