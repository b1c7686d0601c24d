#include "shapes.h"

namespace {

// Scorches all enemies when it attacks, and frightens them.
RULE_CLASS(cCreatureInst1053, cCreatureInst) {
    cCreatureInst1053() { HasOnAttackTrigger = true; }
    void Trigger_CreatureAttacking(cCreatureInst& creature, cSlotPos) override {
        if (!IsMe(creature)) return;
        HitSlots(1, MAGICAL, {TEAM, Enemy()});
        NotifyUsedTurnEffect();
    }
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        return name == TIMID && IsAlive && creature.Team == Enemy() && creature.AbilityValue(PURESOUL) < 1 ? 1 : 0;
    }
};

RULE_CLASS(cCreatureInst1054, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        return name == ATTACK && IsAlive && IsMe(creature) && Battle().Hero(Own()).HeroDef->Quorvan == ANCIENT ? 2 : 0;
    }
};

RULE_CLASS(cCreatureInst1056, cCreatureInst) {
    int Modifier_CardCost(const cCardDef& card, eTeam) const override { return IsAlive && card.CardType == eCardType::SPELL ? 2 : 0; }
};

// Takes 1 less from every blow, plain or magical.
struct cHardened : cCreatureInst {
    void Effect_ThisTakingDamage(cDamageData& damage) override {
        if ((damage.Type != PHYSICAL && damage.Type != MAGICAL) || damage.Amount <= 0) return;
        --damage.Amount;
        NotifyUsedTurnEffect();
    }
};
RULE_CLASS(cCreatureInst1058, cHardened) {};

// Rises above a deck whose creatures are all of the light.
RULE_CLASS(cCreatureInst1061, cCreatureInst) {
    void Effect_ThisEnter() override {
        const auto others = placesOf(Battle().Player(Own()).Deck, [](const cCardDef& card) { return card.CardType == eCardType::CREATURE && card.Quorvan != LIGHT; });
        if (others.empty()) GiveTo(*this, {{FLYING, 1}, {HEALTH, 1}});
        NotifyUsedTurnEffect();
    }
};

// Its corpse passes its strength on.
RULE_CLASS(cCreatureInst1064, cCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double) override {
        if (team != Own() || IsAlive) return;
        Give({{ATTACKUP, 1}, {HEALTH, 1}}, {RANDOMFROMTEAM, Own()});
        RemoveCorpse(Here());
        NotifyUsedTurnEffect();
    }
};

// No creature or gear does anything as turns start.
RULE_CLASS(cCreatureInst1066, cCreatureInst) {
    bool Condition_CanStartTurnEffectsHappen(const cCardDef&, eTeam) const override { return !IsAlive; }
};

RULE_CLASS(cCreatureInst1068, cCreatureInst) {
    void Effect_ThisDeath() override { Draw(1, Own()); }
};

// Its corpse makes its whole side explosive.
RULE_CLASS(cCreatureInst1071, cCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double) override {
        if (team != Own() || IsAlive) return;
        Give({{VOLATILE, 3}}, {TEAM, Own()});
        NotifyUsedTurnEffect();
    }
};

// Whoever strikes it is poisoned.
RULE_CLASS(cCreatureInst1073, cCreatureInst) {
    void Trigger_CreatureDealtBattleDamageToCreature(cCreatureInst& attacker, cCreatureInst& target, cDamageData&) override {
        if (IsMe(target)) Give({{POISONED, 1}}, attacker.Here());
    }
};

// Learns two things on entering, and two more every turn.
RULE_CLASS(cCreatureInst1075, cCreatureInst) {
    void Effect_ThisEnter() override {
        Learn();
        NotifyUsedTurnEffect();
    }
    void Effect_ThisStartTurn(eTeam team, double) override { if (MyTurn(team)) Learn(); }
    void Learn() { for (int i = 0; i < 2; ++i) giveRandomKeyword(*this, Here()); }
};

// Trains while it defends.
RULE_CLASS(cCreatureInst1079, cCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double) override {
        if (!MyTurn(team) || !SetToDefend) return;
        const int isHealth{Random(1, 2)};
        Give({{isHealth == 2 ? HEALTH : ATTACKUP, 2}}, Here());
    }
};

// Buys itself back to life for 2 mana.
RULE_CLASS(cCreatureInst1081, cCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double) override {
        if (team != Own() || IsAlive || Battle().Hero(Own()).Mana < 2) return;
        Summon(DefId, Here(), true);
        AddMana(-2, Own());
    }
};

// Cheap cards burn whoever plays them.
RULE_CLASS(cCreatureInst1082, cCreatureInst) {
    cCreatureInst1082() { mShouldFavourMiddle = true; }
    void Trigger_PlayerPlayedCard(const cCardDef& card, eTeam team) override { if (IsAlive && card.ManaCost <= 2) HitHero(2, MAGICAL, team); }
};

// Drives the smaller creatures of its side on with the whip.
RULE_CLASS(cCreatureInst1084, cCreatureInst) {
    void Trigger_CreatureEntered(cCreatureInst& creature, cSlotPos at) override {
        if (!IsAlive || !AnotherOfMyTeam(creature, at) || creature.ManaCost >= 5) return;
        HitSlots(1, PHYSICAL, at);
        Give({{HASTE, 1}}, at);
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst1085, cCreatureInst) {
    void Trigger_CreatureAttacking(cCreatureInst& creature, cSlotPos) override {
        if (!IsMe(creature)) return;
        GiveTo(*this, {{ATTACKUP, 1}});
        NotifyUsedTurnEffect();
    }
};

// Burns every enemy that comes to stand opposite.
RULE_CLASS(cCreatureInst1086, cCreatureInst) {
    void Trigger_CreatureEntered(cCreatureInst&, cSlotPos at) override { Greet(at); }
    void Trigger_CreatureMovedByPlayer(cCreatureInst& creature) override { Greet(creature.Here()); }
    void Greet(cSlotPos at) {
        if (!IsAlive || at != Opposed()) return;
        HitSlots(1, MAGICAL, at);
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst1088, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override { return name == ATTACKUP && IsAlive && IsMe(creature) && Count(Own(), "elf") > 1 ? 2 : 0; }
};

// Crushes everybody as it enters, and raises a follower every turn.
RULE_CLASS(cCreatureInst1089, cHardened) {
    void Effect_ThisEnter() override {
        HitSlots(3, UNAVOIDABLE, {ALLOTHER});
        NotifyUsedTurnEffect();
    }
    void Effect_ThisStartTurn(eTeam team, double) override {
        if (!MyTurn(team)) return;
        manager().Execute(cCommandSlotPutCreatureInSlot{.CreatureDefId = 1105, .At = {Own(), -1}, .RunEnterEffect = true, .CorpsesAreEmpty = true});
        NotifyUsedTurnEffect();
    }
};

// Its blows against the enemy hero mill a card, and a creature among them changes sides.
RULE_CLASS(cCreatureInst1091, cCreatureInst) {
    void Trigger_HeroWasDealtDamage(cHeroInst& hero, cDamageData& damage) override {
        if (!IsAlive || hero.Team != Enemy() || !isFrom(damage, *this)) return;
        Mill(1, Enemy());
        auto& pile = Battle().Player(Enemy()).DiscardPile;
        if (!pile.empty() && cardOf(pile.back()).CardType == eCardType::CREATURE) AddToHand(takeFrom(pile, pile.size() - 1), Own());
        NotifyUsedTurnEffect();
    }
};

// Its corpse frightens a card out of the enemy's hand every turn.
RULE_CLASS(cCreatureInst1094, cCreatureInst) {
    void Effect_ThisStartTurn(eTeam team, double) override {
        if (team != Own() || IsAlive) return;
        DiscardRandom(Enemy());
        NotifyUsedTurnEffect();
    }
};

// Bites the opposite creature, and keeps what it lost.
RULE_CLASS(cCreatureInst1095, cCreatureInst) {
    cCreatureInst1095() { AlwaysPlayOpposed = true; }
    void Effect_ThisEnter() override {
        if (const cCreatureInst* opposed = LivingAt(Opposed())) {
            const int before = opposed->Health;
            HitSlots(1, UNAVOIDABLE, Opposed());
            GiveTo(*this, {{HEALTH, before - opposed->Health}});
        }
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst1097, cCreatureInst) {
    void Effect_ThisEnter() override {
        if (Battle().Hero(Own()).HeroDef->Quorvan != DARK) return;
        manager().Execute(cCommandPlayerSearchDeckForCard{Own(), {.Types = setOf({eCardType::CREATURE}), .Subtypes = {"vermin"}}});
        NotifyUsedTurnEffect();
    }
};

// Eats the creature that its side discarded last.
RULE_CLASS(cCreatureInst1098, cCreatureInst) {
    void Effect_ThisEnter() override {
        auto& pile = Battle().Player(Own()).DiscardPile;
        const auto places = placesOf(pile, [](const cCardDef& card) { return card.CardType == eCardType::CREATURE; });
        if (places.empty()) return;
        takeFrom(pile, places.back());
        GiveTo(*this, {{ATTACKUP, 1}});
        NotifyUsedTurnEffect();
    }
};

RULE_CLASS(cCreatureInst1099, cCreatureInst) {
    void Effect_ThisEnter() override { for (eTeam team : {Enemy(), Own()}) DiscardRandom(team); }
};

// A wall: nobody attacks across it, from either side.
RULE_CLASS(cCreatureInst1100, cStructure) {
    bool Condition_CanCreatureAttack(const cCreatureSlotInst& slot) const override { return !IsAlive || slot.At.Slot != SlotNum; }
};

RULE_CLASS(cCreatureInst1102, cCreatureInst) {
    void Effect_ThisDeath() override { Give({{WEAKENED, 1}, {POISONED, 1}}, Opposed()); }
};

// At its best when alone.
RULE_CLASS(cCreatureInst1103, cCreatureInst) {
    int Modifier_CreatureAbility(const cCreatureInst& creature, eAbilities name) const override {
        return (name == ATTACK || name == HEALTH) && IsAlive && IsMe(creature) && Count(Own()) == 1 ? 1 : 0;
    }
};

// Leaves one of the rarest spells to its side.
RULE_CLASS(cCreatureInst1107, cCreatureInst) {
    void Effect_ThisDeath() override {
        const int spell = *PickOne(std::vector{140, 158, 142, 143, 144, 145, 297, 339, 293, 338, 335, 337, 421, 420, 417, 419, 416, 418, 964,
                                               1034, 1051, 956, 988, 1065, 1080, 1090, 1106, 1200, 1242});
        AddToHand(spell, Own());
        NotifyUsedTurnEffect();
    }
};

// A bomb with a long fuse.
RULE_CLASS(cCreatureInst1109, cTimeBomb) {};

}
CLASS_TABLE(descent_creatures_1053_1109)
