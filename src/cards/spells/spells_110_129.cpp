#include "shapes.h"

namespace {

RULE_CLASS(cSpellInst110, cUntargetedSpell) {
    void ExecuteSpell() override { AddCharges(Int("ChargesGained"), Own()); }
};

RULE_CLASS(cSpellInst111, cTargetedSpell<CREATURE, ENEMY>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override { Give({{POISONED, 1}}, at); }
};

// Sends a cheap enemy creature back to the hand.
RULE_CLASS(cSpellInst112, cTargetedSpell<CREATURE, ENEMY>) {
    bool CanTargetCreature(cSlotPos at) const override { return at.Team == Enemy() && StatAt(at, MANACOST) <= 4; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override { manager().Execute(cCommandSlotReturnCreatureToHand{.At = at, .HandOf = at.Team}); }
};

// Turns the hero's charges into mana.
RULE_CLASS(cSpellInst113, cUntargetedSpell) {
    void ExecuteSpell() override {
        const int removed = AddCharges(-1, Own());
        AddMana(std::abs(removed), Own());
    }
};

// Corrupts a creature, which hurts the light twice as much.
RULE_CLASS(cSpellInst114, cTargetedSpell<CREATURE, EITHER, ENEMY>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        const int damage = LivingAt(at)->Quorvan == LIGHT ? 2 : 1;
        LivingAt(at)->Quorvan = DARK;
        HitSlots(damage, UNAVOIDABLE, at);
    }
};

RULE_CLASS(cSpellInst115, cUntargetedSpell) {
    void ExecuteSpell() override { Give({{ATTACKUP, Int("Attack")}}, {TEAM, Own(), setOf({DARK})}); }
};

RULE_CLASS(cSpellInst116, cUntargetedSpell) {
    void ExecuteSpell() override { HitSlots(Int("Damage"), MAGICAL, {TEAM, Enemy(), ALL_QUORVANS, isGrounded}); }
};
RULE_CLASS(cSpellInst117, cUntargetedSpell) {
    void ExecuteSpell() override { HitSlots(2, MAGICAL, {TEAM, Enemy(), ALL_QUORVANS, std::not_fn(isGrounded)}); }
};

RULE_CLASS(cSpellInst118, cUntargetedSpell) {
    void ExecuteSpell() override {
        for (int left = Int("NumberToDestroy"); left > 0; --left) manager().Execute(cCommandGearDestroy{.Team = Enemy(), .InstId = -1});
    }
};

// Drains the creatures of the evil factions, and strengthens those of the good ones, on both sides.
RULE_CLASS(cSpellInst119, cUntargetedSpell) {
    void ExecuteSpell() override {
        eachLiving(eTeam::None, [&](cCreatureInst& each) {
            if (contains(EVIL_ALLIANCE, each.Quorvan)) LoseHealth(1, each.Here());
            else if (contains(GOOD_ALLIANCE, each.Quorvan)) GiveTo(each, {{HEALTH, 1}});
        });
    }
};

// All corpses go, and each does its caster some good.
RULE_CLASS(cSpellInst120, cUntargetedSpell) {
    void ExecuteSpell() override { HealHero(removeCorpses() * Int("Heal"), Own()); }
};
RULE_CLASS(cSpellInst129, cUntargetedSpell) {
    void ExecuteSpell() override { HitHero(removeCorpses(), MAGICAL, Enemy()); }
};

RULE_CLASS(cSpellInst121, cUntargetedSpell) {
    void ExecuteSpell() override {
        Draw(Int("Draw"), Own());
        AddGlobalEffect(cGlobalEffectCostReducer(1, Own(), {.Amount = -1, .Uses = 1}));
    }
};

RULE_CLASS(cSpellInst122, cUntargetedSpell) {
    void ExecuteSpell() override { AddGlobalEffect(cGlobalEffectCostReducer(1, Own(), {.Amount = -1, .Uses = 4})); }
};

RULE_CLASS(cSpellInst123, cGivingSpell<FRIENDLY>) {};

RULE_CLASS(cSpellInst124, cUntargetedSpell) {
    void ExecuteSpell() override {
        manager().Execute(cCommandSlotDamageTarget{.Source = this, .Amount = Int("MinDamage"), .DamageType = MAGICAL,
                                                   .Targets = {TEAM, Enemy()}, .RandomMaxDamage = Int("MaxDamage")});
    }
};

// Turns a creature into another, which will fall to dust.
RULE_CLASS(cSpellInst125, cTargetedSpell<CREATURE, BOTH, ENEMY>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        manager().Execute(cCommandCreatureTurnInto{at, Int("Creature")});
        GiveTo(*LivingAt(at), {{DUST, 1}});
    }
};

// Fetches a card of a kind, and makes the next creature cheaper.
RULE_CLASS(cSpellInst126, cUntargetedSpell) {
    void ExecuteSpell() override {
        manager().Execute(cCommandPlayerSearchDeckForCard{Own(), {.Types = Kinds("CardType")}});
        AddGlobalEffect(cGlobalEffectCostReducer(1, Own(), {.Amount = -1, .Uses = 1, .Types = setOf({eCardType::CREATURE})}));
    }
};

// Halves the enemy's creatures, and the hero loses as much as they did.
RULE_CLASS(cSpellInst127, cUntargetedSpell) {
    void ExecuteSpell() override {
        const int before = EnemyHealth();
        if (before <= 0) return;
        HitSlots(0, SPECIAL_HALF, {TEAM, Enemy()});
        const int lost = before - EnemyHealth();
        if (lost > 0) HitHero(lost, UNAVOIDABLE, Enemy());
    }
    int EnemyHealth() {
        int sum = 0;
        for (const cCreatureInst* enemy : Living(Enemy())) sum += enemy->Health;
        return sum;
    }
};

RULE_CLASS(cSpellInst128, cSummoningSpell<OWN_OPPOSED_SLOTS>) {};

}
CLASS_TABLE(spells_110_129)
