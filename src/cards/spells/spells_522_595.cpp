#include "shapes.h"

namespace {

template<class Effect> bool isInForce() {
    return std::ranges::any_of(manager().CurrentBattle().Effects(), [](const cGlobalEffect* each) { return dynamic_cast<const Effect*>(each); });
}

// Two companions: played in the same turn, each makes the other do more.
RULE_CLASS(cSpellInst522, cUntargetedSpell) {
    void ExecuteSpell() override {
        HitHero(2, UNAVOIDABLE, Enemy());
        if (!isInForce<cGlobalEffectPlayedTrick>()) AddGlobalEffect(cGlobalEffectPlayedTrick(1, Own()));
    }
};
RULE_CLASS(cSpellInst523, cUntargetedSpell) {
    void ExecuteSpell() override {
        AddMana(2, Own());
        if (!isInForce<cGlobalEffectPlayedTreat>()) AddGlobalEffect(cGlobalEffectPlayedTreat(1, Own()));
    }
};

// Hits the enemy hero, and passes on to the enemy's hand.
RULE_CLASS(cSpellInst529, cUntargetedSpell) {
    cSpellInst529() { BanishWhenCast = true; }
    void ExecuteSpell() override {
        HitHero(1, MAGICAL, Enemy());
        AddToHand(DefId, Enemy());
    }
};

RULE_CLASS(cSpellInst543, cUntargetedSpell) {
    void ExecuteSpell() override {
        const int mana{Random(0, 1)};
        manager().Execute(cCommandPlayerSearchDeckForCard{Own(), {.Types = setOf({eCardType::GEAR}), .Subtypes = {"relic"}}});
        AddMana(mana, Own());
    }
};

// Something builds itself out of broken gear, if there is room.
RULE_CLASS(cSpellInst544, cTargetedSpell<GEAR>) {
    bool CanTargetGear(const cGearInst&) const override { return true; }
    void ExecuteGearTargetSpell(cGearInst& gear) override {
        const bool hasRoom = !EmptySlots(gear.Team).empty();
        if (DestroyGear(gear) && hasRoom)
            manager().Execute(cCommandSlotPutCreatureInSlot{.CreatureDefId = 479, .At = {gear.Team, -1}, .ReassembleValue = 2});
    }
};

// Turns a corpse into charges, one for each mana of its cost.
RULE_CLASS(cSpellInst545, cTargetedSpell<CORPSE>) {
    bool CanTargetCorpse(cSlotPos) const override { return true; }
    void ExecuteCorpseTargetSpell(cSlotPos at) override {
        const int cost = CorpseAt(at)->ManaCost;
        if (!RemoveCorpse(at)) return;
        for (int i = 0; i < cost; ++i) AddRandomCharge(1, Own());
    }
};

// A spell that needs a companion of some kind.
struct cTribalSpell : cUntargetedSpell {
    explicit cTribalSpell(std::string_view subtype) : mSubtype(subtype) {}
    bool Condition_CanPlayThisCard() const override { return Count(Own(), mSubtype) > 0; }
    const std::string_view mSubtype;
};

// The side's creatures hit whoever stands opposite, without an answer.
RULE_CLASS(cSpellInst546, cTribalSpell) {
    cSpellInst546() : cTribalSpell("dwarf") {}
    void ExecuteSpell() override {
        eachLiving(Own(), [&](cCreatureInst& mine) {
            cCreatureInst* const theirs = LivingAt(mine.Opposed());
            if (!theirs) return;
            HitSlots(mine.Attack(), PHYSICAL, mine.Opposed());
            manager().Execute(cCommandCreatureCheckKilledCreature{.Instigator = mine, .Target = *theirs, .CheckTarget = false});
        });
    }
};

// Tinkers with every creature of its side, more or less. Constructs also become explosive.
RULE_CLASS(cSpellInst547, cUntargetedSpell) {
    void ExecuteSpell() override {
        eachLiving(Own(), [&](const cCreatureInst& each) {
            const int health{Random(0, 1)};
            const int attack{Random(0, 1)};
            Give({{ATTACKUP, attack}, {HEALTH, health}, {VOLATILE, each.HasSubtype("construct") ? 1 : 0}}, each.Here());
        });
    }
};

// Digs some cheap gear out of a discard pile, and uses it.
RULE_CLASS(cSpellInst548, cTargetedSpell<HERO, EITHER, FRIENDLY>) {
    bool CanTargetHero(eTeam team) const override { return !Battle().Player(team).DiscardPile.empty(); }
    void ExecuteHeroTargetSpell(eTeam team) override {
        auto& pile = Battle().Player(team).DiscardPile;
        const auto place = PickOne(placesOf(pile, [](const cCardDef& card) { return card.CardType == eCardType::GEAR && card.ManaCost <= 5; }));
        if (place) manager().Execute(cCommandGearCreate{takeFrom(pile, *place), Own()});
    }
};

RULE_CLASS(cSpellInst549, cUntargetedSpell) {
    void ExecuteSpell() override { Give({{POISONED, 1}}, {ALL, eTeam::None, ALL_QUORVANS, [](const cCreatureInst& each) { return !each.HasSubtype("construct"); }}); }
};

RULE_CLASS(cSpellInst566, cTargetedSpell<CREATURE, EITHER, ENEMY>) {
    bool CanTargetCreature(cSlotPos) const override { return true; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override { HitSlots(2, PHYSICAL, at); }
};

RULE_CLASS(cSpellInst567, cTargetedSpell<CREATURE, EITHER, FRIENDLY>) {
    bool CanTargetCreature(cSlotPos) const override { return true; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        cCreatureInst& creature = *LivingAt(at);
        GiveTo(creature, {{INTIMIDATE, 1}});
        if (creature.HasSubtype("dragon")) GiveTo(creature, {{ATTACK, 1}});
    }
};

RULE_CLASS(cSpellInst568, cTargetedSpell<CREATURE>) {
    bool CanTargetCreature(cSlotPos at) const override { return LivingAt(at) && LivingAt(at)->SetToDefend; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override { HitSlots(1, DESTROY, at); }
};

// Puts a cheap creature or gear under its owner's deck.
RULE_CLASS(cSpellInst569, cTargetedSpell<CREATUREORGEAR, EITHER, ENEMY>) {
    bool CanTargetCreature(cSlotPos at) const override { return StatAt(at, MANACOST) <= 2; }
    bool CanTargetGear(const cGearInst& gear) const override { return gear.ManaCost <= 2; }
    void ExecuteGearTargetSpell(cGearInst& gear) override {
        manager().Execute(cCommandPlayerAddCardToDeck{gear.DefId, gear.Team, POSITION_BOTTOM});
        manager().Execute(cCommandGearDestroy{.Team = gear.Team, .InstId = gear.InstId, .AddToDiscardPile = false, .SelfDestroy = true});
    }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        manager().Execute(cCommandPlayerAddCardToDeck{LivingAt(at)->DefId, at.Team, POSITION_BOTTOM});
        RemoveCreature(at);
    }
};

// Batters the enemy's creatures, and brings them down to the ground.
RULE_CLASS(cSpellInst570, cTribalSpell) {
    cSpellInst570() : cTribalSpell("dragon") {}
    void ExecuteSpell() override {
        HitSlots(1, PHYSICAL, {TEAM, Enemy()});
        eachLiving(Enemy(), [&](const cCreatureInst& enemy) {
            for (eAbilities name : {FLYING, RANGED}) manager().Execute(cCommandCreatureRemoveAbilities{.Ability = name, .Targets = enemy.Here(), .Source = this});
        });
    }
};

// Sweeps away all that is cheap, on both sides.
RULE_CLASS(cSpellInst571, cUntargetedSpell) {
    void ExecuteSpell() override {
        for (eTeam team : TEAMS) {
            eachLiving(team, [&](const cCreatureInst& each) { if (each.ManaCost <= 2) HitSlots(1, DESTROY, each.Here()); });
            manager().Execute(cCommandGearDestroy{.Team = team, .InstId = -1, .DestroyAll = true, .MinMana = 0, .MaxMana = 2});
        }
    }
};

// A creature strikes whoever stands opposite, and is not answered. A dragon also scorches the enemy hero.
RULE_CLASS(cSpellInst572, cTargetedSpell<CREATURE, EITHER, FRIENDLY>) {
    bool CanTargetCreature(cSlotPos) const override { return true; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        cCreatureInst& striker = *LivingAt(at);
        cCreatureInst* const opposed = LivingAt(striker.Opposed());
        GiveTo(striker, {{ATTACKUP, 1}});
        manager().Execute(cCommandSlotDamageTarget{.Source = &striker, .Amount = striker.Attack(), .DamageType = PHYSICAL, .Targets = striker.Opposed()});
        if (opposed) manager().Execute(cCommandCreatureCheckKilledCreature{.Instigator = striker, .Target = *opposed, .CheckTarget = false});
        if (striker.HasSubtype("dragon")) manager().Execute(cCommandHeroDamage{&striker, 2, PHYSICAL, Enemy()});
        striker.NotifyUsedTurnEffect();
    }
};

// Brings a cheap discarded card back to the hand.
RULE_CLASS(cSpellInst589, cUntargetedSpell) {
    cSpellInst589() { BanishWhenCast = true; }
    void ExecuteSpell() override {
        auto& pile = Battle().Player(Own()).DiscardPile;
        const auto place = PickOne(placesOf(pile, [](const cCardDef& card) { return card.ManaCost <= 2; }));
        if (place) AddToHand(takeFrom(pile, *place), Own());
    }
};

RULE_CLASS(cSpellInst590, cTargetedSpell<CREATURE, EITHER, ENEMY>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        cCreatureInst& creature = *LivingAt(at);
        GiveTo(creature, {{WEAKENED, creature.Quorvan == ELEMENTAL ? 2 : 1}});
    }
};

RULE_CLASS(cSpellInst591, cUntargetedSpell) {
    void ExecuteSpell() override {
        Draw(1, Own());
        Draw(1, Enemy());
    }
};

// Everybody takes 1 attack from whoever stands opposite.
RULE_CLASS(cSpellInst592, cTribalSpell) {
    cSpellInst592() : cTribalSpell("fairy") {}
    void ExecuteSpell() override {
        eachLiving(Own(), [&](cCreatureInst& mine) {
            cCreatureInst* const theirs = LivingAt(mine.Opposed());
            if (!theirs || theirs->Attack() <= 0) return;
            GiveTo(*theirs, {{ATTACK, -1}});
            GiveTo(mine, {{ATTACK, 1}});
        });
    }
};

// Two opposite creatures exchange all their status effects.
RULE_CLASS(cSpellInst593, cTargetedSpell<CREATURE>) {
    bool CanTargetCreature(cSlotPos at) const override { return LivingAt({otherTeam(at.Team), at.Slot}); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        cCreatureInst& creature = *LivingAt(at);
        if (cCreatureInst* const opposed = LivingAt(creature.Opposed())) std::swap(creature.StatusEffects, opposed->StatusEffects);
    }
};

RULE_CLASS(cSpellInst594, cUntargetedSpell) {
    void ExecuteSpell() override {
        Mill(3, Enemy());
        if (Battle().Player(Enemy()).CardsLeftInDeck() <= 15) Mill(4, Enemy());
    }
};

// Strengthens a creature, and goes back into the deck.
RULE_CLASS(cSpellInst595, cTargetedSpell<CREATURE, EITHER, FRIENDLY>) {
    cSpellInst595() { BanishWhenCast = true; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        cCreatureInst& creature = *LivingAt(at);
        GiveTo(creature, {{ATTACKUP, 1}, {HEALTH, 1}});
        manager().Execute(cCommandPlayerAddCardToDeck{DefId, Own(), POSITION_RANDOM});
        if (creature.Quorvan == MYSTICAL) AddMana(1, Own());
    }
};

}
CLASS_TABLE(spells_522_595)
