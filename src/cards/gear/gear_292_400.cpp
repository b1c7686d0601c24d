/*
 * Rules for a range of gear, each a small class that overrides just the hooks it needs. Gear built
 * on cTurnGear does its turn's work in Act, and some of it also calls Act from Effect_ThisEnter to
 * start at once. Other gear answers questions through Modifier and Condition methods, or reacts in
 * Trigger methods, where changing the damage or buff passed by reference changes the event itself.
 * Hooks are asked about both sides, so nearly all of them compare a team with Own() first. Only
 * cGearInst294 keeps state that changes in battle, and so it overrides CopyOwnState.
 */
#include "shapes.h"

namespace {

RULE_CLASS(cGearInst292, cGearInst) {
    // The bonus is worked out anew at each query and stored nowhere, so it ends by itself when the
    // creature dies, changes sides or this gear goes.
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        return name == ATTACK && creature.Team == Own() && creature.IsAlive && creature.HasSubtype("skeleton") ? 1 : 0;
    }
};

// The creatures that its side plays may attack at once.
RULE_CLASS(cGearInst294, cGearInst) {
    // Only remembers which creature card was played; the haste follows when a creature with the
    // same DefId enters. Another creature card played before that overwrites the id, while spells
    // and gear leave it alone.
    void Trigger_PlayerPlayedCard(const cCardDef& card, eTeam team) override { if (team == Own() && card.CardType == eCardType::CREATURE) mAwaited = card.DefId; }
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos) override {
        // A creature that enters without having been played, such as a summoned one, is passed
        // over unless its DefId happens to be the awaited one.
        if (creature.Team != Own() || creature.DefId != mAwaited) return;
        GiveTo(creature, {{HASTE, 1}});
        // Forgetting the id makes one played card worth one haste: a second creature of the same
        // kind that enters without a new play gets nothing.
        mAwaited = -1;
    }
    // Without this a copy made between the play and the entry would start at -1, and the creature
    // would miss its haste. The cast relies on being handed an object of this same class.
    void CopyOwnState(const cBattleObjects& from) override { mAwaited = static_cast<const cGearInst294&>(from).mAwaited; }
    int mAwaited = -1;
};

RULE_CLASS(cGearInst295, cGearInst) {
    void Trigger_CreatureDeath(cCreatureInst& creature, cSlotPos at) override {
        // The side is taken from the slot where the creature died, not from creature.Team.
        if (at.Team != Own() || creature.Quorvan != ANCIENT) return;
        AddMana(Int("Mana"), Own());
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cGearInst296, cTurnGear) {
    void Act() override {
        Give({{POISONED, 1}}, {RANDOMALL});
        NotifyUsedTurnEffect();
    }
};
RULE_CLASS(cGearInst301, cTurnGear) {
    void Act() override {
        Give({{Name("Ability"), Int("Amount")}}, {RANDOMFROMTEAM, Own()});
        NotifyUsedTurnEffect();
    }
};
// Leaves out whoever will fall to dust.
RULE_CLASS(cGearInst304, cTurnGear) {
    void Act() override {
        // The filter drops creatures with any DUST before the random choice, so the gift is not
        // spent on one of them while another could have it.
        Give({{Name("Ability"), Int("Amount")}}, {RANDOMFROMTEAM, Own(), ALL_QUORVANS, [](const cCreatureInst& each) { return each.AbilityValue(DUST) <= 0; }});
        NotifyUsedTurnEffect();
    }
};
RULE_CLASS(cGearInst400, cTurnGear) {
    void Act() override {
        Give({{BLESSED, Int("Amount")}}, {RANDOMFROMTEAM, Own()});
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cGearInst298, cTurnGear) {
    void Act() override {
        // PickOne yields null when nobody on this side is below full health, and then the healing
        // is skipped.
        if (cCreatureInst* wounded = PickOne(Living(Own(), [](const cCreatureInst& each) { return each.Health < each.MaxHealth(); }))) wounded->Heal(Int("Heal"));
        NotifyUsedTurnEffect();
    }
};

// Makes the frailest good creatures tougher as they enter.
RULE_CLASS(cGearInst299, cGearInst) {
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos) override {
        // Health must be exactly 1 at the moment of entry; a creature that enters with 2 gets
        // nothing.
        if (creature.Team == Own() && creature.Health == 1 && contains(GOOD_ALLIANCE, creature.Quorvan)) GiveTo(creature, {{HEALTH, Int("HealthBoost")}});
    }
};

RULE_CLASS(cGearInst300, cTurnGear) {
    void Act() override {
        HitSlots(Int("Damage"), MAGICAL, {RANDOMALL});
        NotifyUsedTurnEffect();
    }
};

// Nothing poisons its side.
RULE_CLASS(cGearInst302, cGearInst) {
    // Cures the poison that is already there when the gear arrives. The trigger below sees only
    // buffs being added, so without this loop older poison would stay.
    void Effect_ThisEnter() override { for (cCreatureInst* friendly : Living(Own())) friendly->RemoveStatusEffectByType(POISONED); }
    void Trigger_CreatureAbilityBeingAdded(cCreatureInst& creature, cAbilityBuffInst& buff) override {
        // The buff is not refused but emptied: it goes on with an amount of 0.
        if (creature.Team == Own() && buff.Ability == POISONED) buff.Amount = 0;
    }
};

RULE_CLASS(cGearInst303, cGearInst) {
    int Modifier_CardCost(const cCardDef& card, eTeam team) const override { return team == Own() && card.CardType == eCardType::SPELL ? -1 : 0; }
};

RULE_CLASS(cGearInst305, cGearInst) {
    // Looked up once when the gear is made, since the modifier below may be asked very often.
    const eAbilities mAbility1 = Name("Ability1"), mAbility2 = Name("Ability2");
    const int mAmount1 = Int("Amount1"), mAmount2 = Int("Amount2");
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        // The first match wins: if both names were the same ability, only mAmount1 would count.
        return creature.Team != Own() ? 0 : name == mAbility1 ? mAmount1 : name == mAbility2 ? mAmount2 : 0;
    }
};

RULE_CLASS(cGearInst306, cTurnGear) {
    void Act() override {
        // Without enemy creatures the slot attack is left out, but the hero below is hit either
        // way.
        if (Count(Enemy()) > 0) {
            HitSlots(Int("CreatureDamage"), PHYSICAL, {RANDOMFROMTEAM, Enemy()});
            NotifyUsedTurnEffect();
        }
        HitHero(Int("HeroDamage"), MAGICAL, Enemy());
    }
};

// Whoever enters its side becomes stronger or tougher, and the ancient more so.
RULE_CLASS(cGearInst307, cGearInst) {
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos) override {
        if (creature.Team != Own()) return;
        const int extra = creature.Quorvan == ANCIENT ? Int("AncientExtra") : 0;
        // The roll runs from 0 to 99 with both ends included, so an AttackChance of 30 is met by
        // the 30 rolls 0 to 29, and the other 70 give health. The ancient extra is added to
        // whichever gift comes out.
        const int roll{Random(0, 99)};
        if (roll < Int("AttackChance")) GiveTo(creature, {{ATTACKUP, Int("Attack") + extra}});
        else GiveTo(creature, {{HEALTH, Int("Health") + extra}});
    }
};

RULE_CLASS(cGearInst308, cGearInst) {
    const eAbilities mAbility = Name("Ability");
    const int mAmount = Int("Amount");
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override { return name == mAbility && creature.Team == Own() ? mAmount : 0; }
};

// Devours other gear, on either side. Without any it turns on itself and its hero.
RULE_CLASS(cGearInst309, cTurnGear) {
    void Act() override {
        std::vector<cGearInst*> others;
        // Gathers the gear of both sides into one list, so that one draw covers them all.
        // Comparing InstId keeps out this very piece, while another copy of the same gear remains
        // possible prey.
        for (eTeam team : TEAMS) std::ranges::copy(gearOf(team, [&](const cGearInst& each) { return each.InstId != InstId; }), std::back_inserter(others));
        if (const cGearInst* prey = PickOne(others)) {
            DestroyGear(*prey);
        } else {
            DestroyGear(*this);
            HitHero(Int("Damage"), PHYSICAL, Own());
        }
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cGearInst310, cTurnGear) {
    void Act() override {
        // Without a corpse there is no healing either, as the healing is paid for by the corpse
        // destroyed below.
        if (CountCorpses(eTeam::None) == 0) return;
        manager().Execute(cCommandSlotCorpseDestroy{{RANDOMALL}});
        HealHero(Int("Heal"), Own());
        NotifyUsedTurnEffect();
    }
};

// Softens every physical blow against its hero, and wants its due every turn.
RULE_CLASS(cGearInst311, cTurnGear) {
    cGearInst311() { ChargeCounters = Int("Prevent"); }
    void Act() override {
        ChargeCounters = Int("Prevent");
        // UNAVOIDABLE keeps this price out of reach of the trigger below, which softens PHYSICAL
        // damage only.
        HitHero(Int("LoseHealth"), UNAVOIDABLE, Own());
        NotifyUsedTurnEffect();
    }
    void Trigger_HeroTakingDamage(cHeroInst& hero, cDamageData& damage) override {
        if (hero.Team != Own() || damage.Type != PHYSICAL || damage.Amount <= 0) return;
        const int prevented = Int("Prevent");
        damage.Amount -= prevented;
        ShowMessage(std::to_string(prevented) + " Blocked");
    }
};

RULE_CLASS(cGearInst312, cGearInst) {
    // Creatures of its own side are exempt from the slowing; for the others the answer stays true.
    bool Condition_ShouldCreatureBeSlowedWhenMoving(const cCreatureInst& creature) const override { return creature.Team != Own(); }
};

// Buys charges with mana, whenever its hero has enough.
RULE_CLASS(cGearInst313, cTurnGear) {
    void Effect_ThisEnter() override { Act(); }
    void Act() override {
        const int price = Int("ManaPrice");
        // Mana equal to the price is enough. The check must come before the payment, as nothing
        // here limits the negative AddMana.
        if (Battle().Hero(Own()).Mana < price) return;
        AddMana(-price, Own());
        AddCharges(Int("Charge"), Own());
        NotifyUsedTurnEffect();
    }
};

// Its side's explosions also reach the enemy hero.
RULE_CLASS(cGearInst314, cGearInst) {
    void Trigger_CreatureDeath(cCreatureInst& creature, cSlotPos at) override {
        const int blast = creature.AbilityValue(VOLATILE);
        // The blast is as strong as the dying creature's VOLATILE value, so VOLATILE 3 deals 3
        // magical damage, and the creature itself is named as the source.
        if (blast > 0 && at.Team == Own()) manager().Execute(cCommandHeroDamage{&creature, blast, MAGICAL, Enemy()});
    }
};

// Destroys something cheap of the enemy's every turn, creature or gear.
RULE_CLASS(cGearInst315, cTurnGear) {
    void Act() override {
        const int most = Int("MaxCost");
        const auto creatures = Living(Enemy(), [&](const cCreatureInst& each) { return each.ManaCost <= most; });
        const auto gear = gearOf(Enemy(), [&](const cGearInst& each) { return each.ManaCost <= most; });
        // Besides having nothing to do, an empty choice would make the range below run from 0 to
        // -1.
        if (creatures.empty() && gear.empty()) return;
        // One draw covers both lists, creatures first. With 2 creatures and 3 pieces of gear it
        // gives 0 to 4: 0 and 1 are creatures, and 3 becomes gear[3 - 2], the second piece.
        const int drawn{Random(0, int(creatures.size() + gear.size()) - 1)};
        const auto i = std::size_t(drawn);
        if (i < creatures.size()) HitSlots(1, DESTROY, creatures[i]->Here());
        else DestroyGear(*gear[i - creatures.size()]);
    }
};

RULE_CLASS(cGearInst336, cGearInst) {
    const int mAttack = Int("Attack");
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        // Depends on the present DUST value, so a creature that gains dust later gets the bonus
        // from then on, and one that loses it loses the bonus.
        return name == ATTACK && creature.Team == Own() && creature.AbilityValue(DUST) > 0 ? mAttack : 0;
    }
};

// Hits the enemy hero every turn, until its own is hit.
RULE_CLASS(cGearInst340, cTurnGear) {
    void Effect_ThisEnter() override { Act(); }
    void Act() override {
        HitHero(Int("Damage"), PHYSICAL, Enemy());
        NotifyUsedTurnEffect();
    }
    void Trigger_HeroWasDealtDamage(cHeroInst& hero, cDamageData& damage) override {
        // Only magical or physical damage above 0 ends it. An UNAVOIDABLE loss, such as a price
        // paid for other gear, leaves it in place.
        if (damage.Amount > 0 && hero.Team == Own() && (damage.Type == MAGICAL || damage.Type == PHYSICAL)) DestroyGear(*this);
    }
};

// All status effects that its side causes are stronger by 1.
RULE_CLASS(cGearInst348, cGearInst) {
    void Trigger_CreatureAbilityBeingAdded(cCreatureInst& creature, cAbilityBuffInst& buff) override {
        // Amounts of 0 or less are left alone, so a buff that another trigger has emptied does not
        // come back to life as 1.
        if (!creature.IsAlive || !contains(STATUS_EFFECTS, buff.Ability) || buff.SourceTeam != Own() || buff.Amount <= 0) return;
        ++buff.Amount;
        NotifyUsedTurnEffect();
    }
};

// No physical blow costs its hero more than 1. But nobody heals on its side, and every death there hurts.
RULE_CLASS(cGearInst399, cGearInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        // WasJustDestroyed keeps the curse in force for a creature that is no longer alive but has
        // only just fallen, so that it can still be found at the death itself.
        return name == CURSED && creature.Team == Own() && (creature.IsAlive || creature.WasJustDestroyed) ? 1 : 0;
    }
    bool Condition_CanHeroHeal(eTeam team) const override { return team != Own(); }
    bool Condition_CanCreatureHeal(const cCreatureInst& creature) const override { return creature.Team != Own(); }
    // A cap, not a reduction: 7 becomes 1, while 1 and 0 pass unchanged. Other damage types are
    // not touched.
    void Trigger_HeroTakingDamage(cHeroInst& hero, cDamageData& damage) override { if (hero.Team == Own() && damage.Type == PHYSICAL && damage.Amount > 1) damage.Amount = 1; }
};

}
CLASS_TABLE(gear_292_400)
