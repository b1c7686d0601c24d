#include "shapes.h"

namespace {

// Harms the opposite creature.
template<eAbilities Harm> struct cHarmer : cCreatureInst {
    cHarmer() { AlwaysPlayOpposed = true; }
    void Effect_ThisEnter() override {
        if (!LivingAt(Opposed())) return;
        Give({{Harm, 1}}, Opposed());
        NotifyUsedTurnEffect();
    }
};
RULE_CLASS(cCreatureInst650, cHarmer<WEAKENED>) {};
RULE_CLASS(cCreatureInst651, cHarmer<CURSED>) {
    void Effect_ThisStartTurn(eTeam team, double) override { if (MyTurn(team)) Effect_ThisEnter(); }
};

// The light cannot touch it.
RULE_CLASS(cCreatureInst652, cUntouchedBy<LIGHT>) {};

// Each horror that joins it scares a card out of the enemy's hand.
RULE_CLASS(cCreatureInst653, cCreatureInst) {
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos at) override {
        if (!IsAlive || !AnotherOfMyTeam(creature, at) || !creature.HasSubtype("horror")) return;
        DiscardRandom(Enemy());
        NotifyUsedTurnEffect();
    }
};

// Its blows against the enemy hero hurt more, the more horrors there are.
RULE_CLASS(cCreatureInst654, cCreatureInst) {
    void Trigger_HeroWasDealtDamage(cHeroInst& hero, cDamageData& damage) override {
        if (!IsAlive || hero.Team == Own() || damage.Type != PHYSICAL || !isFrom(damage, *this)) return;
        const int horrors = Count(Own(), "horror");
        if (horrors == 0) return;
        HitHero(horrors, UNAVOIDABLE, Enemy());
        NotifyUsedTurnEffect();
    }
};

// A trap: the next enemy creature to enter is destroyed, and the trap with it.
RULE_CLASS(cCreatureInst655, cCreatureInst) {
    void Trigger_CreatureEntered(cCreatureInst&, cSlotPos at) override {
        if (!IsAlive || at.Team == Own()) return;
        HitSlots(0, DESTROY, at);
        HitSlots(0, DESTROY, Here());
    }
};

RULE_CLASS(cCreatureInst656, cCreatureInst) {
    void Effect_ThisEnter() override { GiveTo(*this, {{CURSED, 3}}); }
};

// Magic against any hero wakes it in a burst; then whoever joins its side burns the enemy hero.
RULE_CLASS(cCreatureInst671, cDemigodInst) {
    void Trigger_HeroTakingDamage(cHeroInst&, cDamageData& damage) override {
        if (IsAlive && damage.Type == MAGICAL && !IsTributePaid() && PayTribute(damage.Amount)) HitSlots(3, MAGICAL, {TEAM, Enemy()});
    }
    void Trigger_CreatureEntered(cCreatureInst&, cSlotPos at) override {
        if (!IsAlive || !IsTributePaid() || at.Team != Own()) return;
        HitHero(2, MAGICAL, Enemy());
        NotifyUsedTurnEffect();
    }
};

// Drawn cards wake it; then it brings more of them.
RULE_CLASS(cCreatureInst672, cDemigodInst) {
    void Trigger_PlayerCardDrawn(eTeam team) override {
        if (!IsAlive || team != Own() || IsTributePaid() || !PayTribute()) return;
        Draw(1, Own());
        AddMana(3, Own());
    }
    void Effect_ThisStartTurn(eTeam team, double) override {
        if (!MyTurn(team) || !IsTributePaid()) return;
        Draw(1, Own());
        AddMana(1, Own());
    }
};

RULE_CLASS(cCreatureInst673, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        return (name == ATTACK || name == HEALTH) && IsAlive && IsMe(creature) ? Count(Own()) - 1 : 0;
    }
};

RULE_CLASS(cCreatureInst678, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        return name == ATTACK && IsAlive && IsMe(creature) && Battle().World() ? 1 : 0;
    }
};

RULE_CLASS(cCreatureInst687, cCreatureInst) {
    void Effect_ThisEnter() override {
        Draw(1, Own());
        NotifyUsedTurnEffect();
    }
};

// Rises to a challenge.
RULE_CLASS(cCreatureInst688, cCreatureInst) {
    void Effect_ThisEnter() override {
        if (Count(Enemy()) <= 1) return;
        GiveTo(*this, {{ATTACKUP, 1}, {HEALTH, 1}});
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst689, cStructure) {};

RULE_CLASS(cCreatureInst690, cThickSkin<2>) {};

RULE_CLASS(cCreatureInst691, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        return name == ATTACK && IsAlive && creature.IsAlive && creature.Team == Own() && !IsMe(creature) ? 1 : 0;
    }
};

// Heals and learns from each kill.
RULE_CLASS(cCreatureInst693, cCreatureInst) {
    void Effect_ThisKilledCreature(cCreatureInst&) override {
        if (Health <= 0) return;
        HealSlots(5, Here());
        giveRandomKeyword(*this, Here());
    }
};

RULE_CLASS(cCreatureInst696, cCreatureInst) {
    void Trigger_GearEntered(cGearInst& gear) override {
        if (!IsAlive || gear.Team != Own()) return;
        GiveTo(*this, {{ATTACKUP, 1}, {VOLATILE, 1}});
        NotifyUsedTurnEffect();
    }
};

// Breaks every egg on the board, and eats well.
RULE_CLASS(cCreatureInst697, cCreatureInst) {
    void Effect_ThisEnter() override {
        const auto eggs = Living(eTeam::None, [](const cCreatureInst& each) { return each.HasSubtype("egg"); });
        for (const cCreatureInst* egg : eggs) HitSlots(99, DESTROY, egg->Here());
        if (eggs.empty()) return;
        GiveTo(*this, {{ATTACKUP, int(eggs.size())}});
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst698, cStructure) {
    void Trigger_CreatureDeath(cCreatureInst& creature, cSlotPos) override {
        if (!IsAlive || IsMe(creature)) return;
        GiveTo(*this, {{ATTACKUP, 1}});
        NotifyUsedTurnEffect();
    }
};

// Physical blows against it cost the enemy mana.
RULE_CLASS(cCreatureInst699, cStructure) {
    void Effect_ThisTakingDamage(cDamageData& damage) override {
        if (damage.Type != PHYSICAL || damage.Amount <= 0) return;
        AddMana(-1, Enemy());
        NotifyUsedTurnEffect();
    }
};

// Smells blood.
RULE_CLASS(cCreatureInst700, cCreatureInst) {
    void Effect_ThisEnter() override {
        if (Battle().Hero(Enemy()).StatTurnDamageCounter <= 0) return;
        GiveTo(*this, {{ATTACKUP, 1}, {HEALTH, 1}});
        NotifyUsedTurnEffect();
    }
};

}
CLASS_TABLE(creatures_650_700)
