#include "shapes.h"

namespace {

RULE_CLASS(cCreatureInst322, cCreatureInst) {
    const int mHealth = Int("Health"), mAttack = Int("Attack");
    cCreatureInst322() { mShouldFavourMiddle = true; }
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        if ((name != HEALTH && name != ATTACK) || !IsAlive || !creature.IsAlive || creature.Team != Own() || IsMe(creature)) return 0;
        return name == HEALTH ? mHealth : mAttack;
    }
};

RULE_CLASS(cCreatureInst323, cCreatureInst) {
    void Effect_ThisEnter() override {
        Give({{BLESSED, Int("Amount")}}, {RANDOMFROMTEAM, Own()});
        NotifyUsedTurnEffect();
    }
};

// Heals its hero whenever it gets company.
RULE_CLASS(cCreatureInst324, cCreatureInst) {
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos at) override {
        if (!IsAlive || !AnotherOfMyTeam(creature, at)) return;
        HealHero(Int("HealAmount"), Own());
        NotifyUsedTurnEffect();
    }
};

// Cards of one faction wake it; then it leads its whole side.
RULE_CLASS(cCreatureInst341, cDemigodInst) {
    const eAbilities mAbilityGranted = Name("Ability");
    const int mAbilityBonus = Int("Amount"), mAttackBonus = Int("Attack");
    const eQuorvans mQuorvanRequired = Faction("Quorvan");
    void Trigger_PlayerPlayedCard(const cCardDef& card, eTeam team) override {
        if (IsAlive && !IsTributePaid() && team == Own() && card.Quorvan == mQuorvanRequired) PayTribute();
    }
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        if (!IsAlive || !IsTributePaid() || creature.Team != Own() || creature.SlotNum == SlotNum) return 0;
        return name == mAbilityGranted ? mAbilityBonus : name == ATTACK ? mAttackBonus : 0;
    }
};

// Healing wakes it; then it pays the enemy hero back whatever it or its own hero suffers.
RULE_CLASS(cCreatureInst351, cDemigodInst) {
    const eAbilities mAbilityGranted = Name("Ability");
    const int mAbilityBonus = Int("Amount");
    void Trigger_HeroWasHealed(cHeroInst& hero, cDamageData& heal) override {
        if (IsAlive && !IsTributePaid() && hero.Team == Own()) PayTribute(heal.Amount);
    }
    void Effect_ThisTakingDamage(cDamageData& damage) override {
        if (IsAwake() && damage.Type != DESTROY && damage.Type != UNAVOIDABLE && damage.Type != SPECIAL_HALF)
            HitHero(std::max(damage.Amount, 0), damage.Type, Enemy());      // armor and resist may have taken more than all
    }
    void Trigger_HeroWasDealtDamage(cHeroInst& hero, cDamageData& damage) override {
        if (IsAwake() && hero.Team == Own() && damage.Amount > 0 && (damage.Type == MAGICAL || damage.Type == PHYSICAL))
            HitHero(damage.Amount, damage.Type, Enemy());
    }
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        return name == mAbilityGranted && IsAwake() && creature.Team == Own() && creature.SlotNum != SlotNum ? mAbilityBonus : 0;
    }
    bool IsAwake() const { return IsAlive && IsTributePaid(); }
};

// The form of a polymorphed creature. It keeps the original, which hears nothing until the last stack has worn off and
// then stands in its place again as it was. Both are lost if the form dies.
RULE_CLASS(cCreatureInst352, cCreatureInst) {
    void KeepOriginal(cCreatureInst* original) override { mOriginal = original; }
    void TakeNewInstId() override {
        cCreatureInst::TakeNewInstId();
        if (mOriginal) mOriginal->TakeNewInstId();
    }
    void SetTeam(eTeam team) override {
        cCreatureInst::SetTeam(team);
        if (mOriginal) mOriginal->SetTeam(team);
    }
    void SetSlot(int slot) override {
        cCreatureInst::SetSlot(slot);
        if (mOriginal) mOriginal->SetSlot(slot);
    }
    void RemoveStatusEffectByType(eAbilities name, int count) override {
        if (!IsAlive) return;
        const bool wasPolymorphed = name == POLYMORPHED && AbilityValue(POLYMORPHED) > 0;
        cCreatureInst::RemoveStatusEffectByType(name, count);
        if (wasPolymorphed) ReturnOriginal();
    }
    int RemoveStatusEffects(int maxKinds, std::uint64_t names) override {
        return IsAlive ? cCreatureInst::RemoveStatusEffects(maxKinds, names) : 0;
    }
    void CopyOwnState(const cBattleObjects& from) override {
        const cCreatureInst* const original = static_cast<const cCreatureInst352&>(from).mOriginal;
        mOriginal = original ? &original->Clone() : nullptr;
    }

private:
    void ReturnOriginal() {
        if (mOriginal && AbilityValue(POLYMORPHED) <= 0) Battle().Slot(Here()).SetCreature(mOriginal);
    }
    cCreatureInst* mOriginal = nullptr;
};

// Sends the opposite creature to the bottom of its deck, unless it is too grand.
RULE_CLASS(cCreatureInst353, cCreatureInst) {
    cCreatureInst353() { mShouldFavourMiddle = AlwaysPlayOpposed = true; }
    void Effect_ThisEnter() override {
        if (!LivingAt(Opposed()) || StatAt(Opposed(), MANACOST) > 6) return;
        manager().Execute(cCommandPlayerMoveCreatureToDeck{POSITION_BOTTOM, Opposed()});
        NotifyUsedTurnEffect();
    }
};

// The card discarded last becomes the next one to draw.
RULE_CLASS(cCreatureInst354, cCreatureInst) {
    void Effect_ThisEnter() override {
        cPlayer& player = Battle().Player(Own());
        if (player.DiscardPile.empty()) return;
        const int card = takeFrom(player.DiscardPile, player.DiscardPile.size() - 1);
        player.BanishList.push_back(card);
        manager().Execute(cCommandPlayerAddCardToDeck{card, Own(), POSITION_TOP});
    }
};

RULE_CLASS(cCreatureInst355, cCreatureInst) {
    const eAbilities mEffect = Name("Effect");
    const int mAmount = Int("Amount");
    cCreatureInst355() { AlwaysPlayOpposed = true; }
    void Effect_ThisEnter() override { Give({{mEffect, mAmount}}, Opposed()); }
};

RULE_CLASS(cCreatureInst356, cCreatureInst) {
    void Effect_ThisEnter() override {
        AddMana(Int("Mana"), Enemy());
        NotifyUsedTurnEffect();
    }
};

// Every fight with a creature makes it stronger.
RULE_CLASS(cCreatureInst357, cCreatureInst) {
    void Effect_ThisCreatureDealtBattleDamageToCreature(cCreatureInst&, cDamageData&) override { GiveTo(*this, {{ATTACKUP, 1}}); }
};

// Breaks some enemy gear, and is the stronger for it.
RULE_CLASS(cCreatureInst358, cCreatureInst) {
    void Effect_ThisEnter() override {
        const auto& gear = Battle().GearMgr.GetAllGearForTeam(Enemy());
        const auto before = gear.size();
        manager().Execute(cCommandGearDestroy{.Team = Enemy(), .InstId = -1});
        if (gear.size() != before) GiveTo(*this, {{ATTACKUP, 1}});
    }
};

RULE_CLASS(cCreatureInst359, cCreatureInst) {
    void Effect_ThisDeath() override { AddCharges(Int("ChargesGained"), Own()); }
};

// Nobody plays cards of the lowest cost.
RULE_CLASS(cCreatureInst360, cCreatureInst) {
    bool Condition_CanPlayAnotherCard(const cCardDef& card, eTeam) const override { return !IsAlive || card.ManaCost > 1; }
};

// Its blows against the enemy hero also take a charge.
RULE_CLASS(cCreatureInst361, cCreatureInst) {
    void Trigger_HeroWasDealtDamage(cHeroInst& hero, cDamageData& damage) override {
        if (!IsAlive || hero.Team == Own() || !isFrom(damage, *this)) return;
        AddRandomCharge(-1, Enemy());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst362, cCreatureInst) {
    void Effect_ThisEnter() override {
        manager().Execute(cCommandCreatureRemoveAbilities{.Ability = NO_ABILITY, .Targets = Opposed(), .Source = this});
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst363, cCreatureInst) {
    const eAbilities mAbility = Name("Ability");
    const int mAmount = Int("Amount");
    void Effect_ThisEnter() override {
        Give({{mAbility, mAmount}}, {RANDOMFROMTEAM, Own()});
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst364, cCreatureInst) {
    void Effect_ThisEnter() override {
        manager().Execute(cCommandPlayerSearchDeckForCard{Own(), {.Types = setOf({eCardType::CREATURE}), .Subtypes = {"demigod"}}});
        NotifyUsedTurnEffect();
    }
};

// Pays towards the waking of its side's demigods, even as a corpse.
RULE_CLASS(cCreatureInst365, cCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double) override {
        if (team != Own()) return;
        eachLiving(Own(), [&](cCreatureInst& each) {
            if (!each.IsDemigod() || each.IsTributePaid()) return;
            static_cast<cDemigodInst&>(each).PayTribute();
            NotifyUsedTurnEffect();
        });
    }
};

// Stands firm when told to defend.
RULE_CLASS(cCreatureInst366, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        return (name == ATTACK || name == ARMOR) && IsAlive && SetToDefend && IsMe(creature) ? 1 : 0;
    }
};

}
CLASS_TABLE(creatures_322_366)
