/*
 * Rules for single creatures, each adding its differences to cCreatureInst or to a shared shape
 * through overridden hooks. Effect_ hooks answer the creature's own entering, death or turn start,
 * Trigger_ hooks answer events elsewhere in the battle, and Modifier_ hooks return a bonus for the
 * ability being asked about. The modifiers here store nothing and work from the board at each
 * question, so a bonus ends when its condition does. What Give hands out is not tied to such a
 * condition afterwards. Amounts and ability names are read by key, some once into const members
 * and some at the moment of use.
 */
#include "shapes.h"

namespace {

// Attacks harder while a dark enemy lives.
RULE_CLASS(cCreatureInst164, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        // The hook is asked about other creatures too, so IsMe keeps the bonus to this one. The
        // count is only compared with 0: one dark enemy or four give the same 1.
        return name == ATTACK && IsAlive && IsMe(creature) && Count(Enemy(), setOf({DARK})) > 0 ? 1 : 0;
    }
};

// Stronger beside a creature of the good factions.
RULE_CLASS(cCreatureInst166, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        // Good neighbours on both sides still give 1, not 2, because the two tests are joined by
        // "or".
        return (name == ARMOR || name == ATTACK) && IsAlive && IsMe(creature) && (IsGood(SlotNum - 1) || IsGood(SlotNum + 1)) ? 1 : 0;
    }
    bool IsGood(int slot) const {
        // Callers pass SlotNum - 1 and SlotNum + 1 unchecked, which gives -1 from slot 0 and
        // CREATURE_SLOTS from the last slot, so the range test must come before the lookup.
        if (slot < 0 || slot >= CREATURE_SLOTS) return false;
        const cCreatureInst* const neighbour = LivingAt({Own(), slot});
        return neighbour && contains(GOOD_ALLIANCE, neighbour->Quorvan);
    }
};

RULE_CLASS(cCreatureInst169, cCreatureInst) {};

// Heals its hero with each blow against the other.
RULE_CLASS(cCreatureInst170, cCreatureInst) {
    void Trigger_HeroWasDealtDamage(cHeroInst& hero, cDamageData& damage) override {
        if (!IsAlive || hero.Team == Own() || !isFrom(damage, *this)) return;
        HealHero(1, Own());
        NotifyUsedTurnEffect();
    }
};

// Tougher against elementals.
RULE_CLASS(cCreatureInst173, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        if (name != HEALTH || !IsMe(creature) || !creature.IsAlive) return 0;
        // An elemental enemy hero is enough even with no elemental creature on the board. Both
        // together still give 1.
        return Battle().Hero(Enemy()).HeroDef->Quorvan == ELEMENTAL || Count(Enemy(), setOf({ELEMENTAL})) > 0 ? 1 : 0;
    }
};

RULE_CLASS(cCreatureInst175, cHeroHitter<MAGICAL>) {};

// Gives its neighbours an ability for good.
RULE_CLASS(cCreatureInst178, cCreatureInst) {
    const eAbilities mAbility = Name("Ability");
    const int mAmount = Int("Amount");
    void Effect_ThisEnter() override {
        // This runs only on entering, so a creature that arrives beside it later gets nothing.
        Give({{mAbility, mAmount}}, {ADJACENT, Here()});
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst180, cChrysalis) {};

// Attacks harder beside another giant.
RULE_CLASS(cCreatureInst182, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        // The limit is 1 and not 0 because this creature can be in the count itself: with one
        // other giant the count is 2.
        return name == ATTACK && IsMe(creature) && creature.IsAlive && Count(Own(), "giant") > 1 ? 1 : 0;
    }
};

RULE_CLASS(cCreatureInst185, cTrapper) {};

// Slips past defenders with the help of another alchemical creature.
RULE_CLASS(cCreatureInst186, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        return name == UNBLOCKABLE && IsAlive && IsMe(creature) && Count(Own(), setOf({ALCHEMY})) > 1 ? 1 : 0;
    }
};

RULE_CLASS(cCreatureInst188, cCreatureInst) {
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos at) override {
        // The bonus goes to this creature, not to the newcomer, and is given anew for each arrival
        // of its own faction.
        if (IsAlive && AnotherOfMyTeam(creature, at) && creature.IsAlive && creature.Quorvan == Quorvan) Give({{ATTACKUP, 1}}, Here());
    }
};

RULE_CLASS(cCreatureInst189, cCreatureInst) {
    void Effect_ThisEnter() override {
        // Leaving here also skips the notification when there is nobody to curse.
        if (Count(Enemy()) == 0) return;
        Give({{CURSED, Int("Amount")}}, {RANDOMFROMTEAM, Enemy()});
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst190, cCreatureInst) {
    const int mDamage = Int("Damage");
    void Effect_ThisDeath() override { HitHero(mDamage, MAGICAL, Enemy()); }
};

// Eats a corpse, and grows by it.
RULE_CLASS(cCreatureInst191, cCreatureInst) {
    void Effect_ThisEnter() override {
        const auto corpse = PickOne(corpses());
        if (!corpse) return;
        RemoveCorpse(*corpse);
        Give({{ATTACKUP, 1}, {HEALTH, 1}}, Here());
    }
};

// Heals its hero instead of attacking.
RULE_CLASS(cCreatureInst192, cCreatureInst) {
    const int mHealAmount = Int("Heal");
    void Effect_ThisStartTurn(eTeam team, double) override {
        if (!MyTurn(team) || !SetToDefend) return;
        HealHero(mHealAmount, Own());
        NotifyUsedTurnEffect();
    }
};

// Every turn, one of its side gains something for good.
RULE_CLASS(cCreatureInst193, cCreatureInst) {
    const eAbilities mAbility = Name("Ability");
    const int mAmount = Int("Amount");
    void Effect_ThisStartTurn(eTeam team, double) override {
        if (!MyTurn(team)) return;
        // Nothing here takes this creature out of the draw, so it may pick itself.
        Give({{mAbility, mAmount}}, {RANDOMFROMTEAM, Own()});
        NotifyUsedTurnEffect();
    }
};
RULE_CLASS(cCreatureInst194, cCreatureInst) {
    const int mHealthBonus = Int("HealthBonus");
    void Effect_ThisStartTurn(eTeam team, double) override { if (MyTurn(team)) Give({{HEALTH, mHealthBonus}}, {RANDOMFROMTEAM, Own()}); }
};

// Raises the corpses beside it as its own followers.
RULE_CLASS(cCreatureInst195, cCreatureInst) {
    const int mCreatureId = Int("CreatureID");
    void Effect_ThisEnter() override {
        // The loop visits each slot of its own side except its own, so corpses further away are
        // raised as well.
        for (int i = 0; i < CREATURE_SLOTS; ++i)
            if (i != SlotNum && CorpseAt({Own(), i})) Summon(mCreatureId, {Own(), i});
    }
};

RULE_CLASS(cCreatureInst196, cCreatureInst) {
    const eAbilities mAbility = Name("Ability");
    const int mAmount = Int("Amount");
    void Effect_ThisEnter() override {
        // The filter leaves this creature out, so when it stands alone PickOne finds nobody and
        // nothing is given.
        if (const cCreatureInst* friendly = PickOne(Living(Own(), [&](const cCreatureInst& each) { return !IsMe(each); })))
            Give({{mAbility, mAmount}}, friendly->Here());
    }
};

RULE_CLASS(cCreatureInst197, cNeighbourLender) {};

RULE_CLASS(cCreatureInst199, cElusive) {};

}
CLASS_TABLE(creatures_164_199)
